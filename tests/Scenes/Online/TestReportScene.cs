/*
 * Reports two lessons to a TrialTestRail through the game's own TestRailService. The buttons open
 * a run, add a passed and a failed result, and close the run, and each writes the id it worked
 * with to the screen for Play to check. The server lives as long as the scene and is disposed with
 * it.
 */
using Lumora.TestRail;

namespace Lumora.Scenes;

/// <summary>A tester's run of two lessons, reported to a service on this machine.</summary>
public sealed class TestReportScene : TestScene
{
    private static readonly string[] Lessons = ["Merge_2", "Merge_3"];

    private readonly TrialTestRail _server = new();
    private Text _result = null!;
    /// <summary>
    /// The id of the run opened last, empty before that. The buttons for results and for closing
    /// send it, so New run has to be tapped first.
    /// </summary>
    private string _run = "";

    protected override void Build()
    {
        var service = _server.Connect();
        _result = Show("Toolkit/Words", new(0, 5, 0)).Get<Text>()!;
        AddButton("New run", new(0, 1.5f, 0), () =>
        {
            // The server gets ids of cases, not names of lessons, so each lesson is looked up in
            // TestRailTutorialCases.
            _run = service.AddNewRun("Evening", new(Lessons.Select(TestRailTutorialCases.GetCaseId)), "By hand", TrialTestRail.Project);
            _result.Value = $"Run {_run} is open";
        });
        AddButton("Passed", new(-3, -1.5f, 0), () => Report(Lessons[0], TestRailStatuses.Passed));
        AddButton("Failed", new(3, -1.5f, 0), () => Report(Lessons[1], TestRailStatuses.Failed));
        AddButton("Close run", new(0, -4.5f, 0), () =>
        {
            // Last in Play, since the server refuses results for a closed run with status 400.
            service.CloseRun(_run);
            _result.Value = $"Run {_run} is closed";
        });

        void Report(string lesson, TestRailStatuses status)
        {
            // The server numbers results within their run, so Play sees 1 for the first lesson and
            // 2 for the second.
            var id = service.AddResultForCase(_run, TestRailTutorialCases.GetCaseId(lesson)!, status, $"{lesson} was watched");
            _result.Value = $"Result {id}: {lesson} {status}";
        }
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Do New run");
        await player.See("Run 1 is open");
        await player.Tap("Do Passed");
        await player.See("Result 1: Merge_2 Passed");
        await player.Tap("Do Failed");
        await player.See("Result 2: Merge_3 Failed");
        await player.Tap("Do Close run");
        await player.See("Run 1 is closed");
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }
}
