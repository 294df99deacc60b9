/*
 * Drives a StageController through wins, losses and restarts and compares what its stages note
 * with the order expected. Begin turns a string into stages, starts the first and routes the
 * controller's Complete and Fail into the shared _heard list, which it empties first. The tests
 * then win or lose the current stage by hand.
 */
using Lumora.Story;

namespace Lumora.Tests;

public class StageControllerTests : GameTest
{
    private readonly List<string> _heard = [];

    // In the list a letter is a stage and a bar a checkpoint. The last stage fails.
    [TestCase("ab|cde", "e back, d back, c back, c prepare False, c restart False")]
    [TestCase("a|b|c", "c back, c prepare False, c restart False")]
    [TestCase("abc", "c back, b back, a prepare False, a restart False")]
    [TestCase("|ab", "b back, a back, a prepare False, a restart False")]
    public void FallingBackStopsBehindTheLastCheckpoint(string list, string expected)
    {
        var controller = Begin(list);
        while (!controller.IsLastStage)
            Current(controller).Win();
        Current(controller).Lose();
        Assert.That(_heard[^1], Is.EqualTo("fail"));

        _heard.Clear();
        // In "ab|cde" e, d and c are taken back, and c, the first behind the bar, is prepared and
        // restarted. With no bar, as in "abc", a is restarted without being taken back.
        controller.PreRestartAll();
        controller.Restart(save: false);
        Assert.That(string.Join(", ", _heard), Is.EqualTo(expected));

        while (_heard[^1] != "complete")
            Current(controller).Win();
    }

    [Test]
    public void OnlyTheRunningStageIsHeard()
    {
        var controller = Begin("|a|bc");
        var first = Current(controller);
        first.Win();
        // By now a has handed over to b, so its second win and its loss change nothing.
        first.Win();
        first.Lose();
        controller.UnloadAll(byUser: false);
        Current(controller).Win();
        Assert.That(_heard, Is.EqualTo(["a start", "b start"]));

        Begin("");
        Assert.That(_heard, Is.EqualTo(["complete"]));
    }

    private static NotedStage Current(StageController controller) => (NotedStage)controller.CurrentStage;

    private StageController Begin(string list)
    {
        var (controller, episode) = (new StageController(), new EpisodeConfig());
        _heard.Clear();
        controller.Complete += () => _heard.Add("complete");
        controller.Fail += () => _heard.Add("fail");
        controller.Init([.. list.Select(IStage (name) => name == '|' ? new CheckPointStage(episode) : new NotedStage(episode, $"{name}", _heard))]);
        // An empty list completes inside this call, so the handlers must be attached before it.
        controller.NextStage();
        return controller;
    }
}
