/*
 * Runs one or more lessons on a board that a subclass prepares, and checks that each one is saved
 * and leaves the balances as they were. Build hands the lessons and both hooks to a
 * FreeLessonStart, whose Preload takes the lessons out of the save and whose Begin calls Prepare,
 * then OpenBoard. Play expects the lessons to start in the order of the constructor's arguments.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game on its board, ready for these lessons. None of them may cost the player anything.</summary>
public abstract class FreeLessonScene(params TutorialId[] lessons) : TestScene
{
    private static readonly Currency[] Purse = [Currency.Bucks, Currency.Gems, Currency.Energy, Currency.Stars];

    public override double Limit => 200;

    private static int[] Balances => [.. Purse.Select(PlayerDataManager.GetQuantity)];

    protected override void ShowCameras() { }

    protected override void Build()
    {
        var start = new SceneObject(nameof(FreeLessonStart)).Add<FreeLessonStart>();
        (start.Lessons, start.Prepare, start.OpenBoard) = (lessons, Prepare, OpenBoard);
    }

    /// <summary>Prepares the game. The managers are ready, and the board opens next.</summary>
    protected abstract void Prepare();
    protected virtual void OpenBoard() => TransitionManager.OpenPage<MergePage>();

    public override async Task Play(Player player)
    {
        foreach (var lesson in lessons)
        {
            await Wait.Until(() => TutorialController.CurrentTutorialId == lesson, Game.Running);
            // Read once the lesson is current, so that what Prepare or an earlier lesson did to
            // the balances does not count.
            var before = Balances;
            while (TutorialController.CurrentTutorialId == lesson)
            {
                if (TrialLessons.FindGesture(player) is { } gesture)
                    await gesture();
                await Wait.Seconds(0.2, Game.Running);
            }
            Expect(TutorialController.IsStepCompleted(lesson), $"{lesson} in the save");
            // Quantities are compared in the order of Purse, and a gain fails the check just as a
            // loss does.
            Expect(Balances.SequenceEqual(before), $"{lesson} to cost nothing");
        }
    }
}

public sealed class FreeLessonStart : ShortStart
{
    public IReadOnlyList<TutorialId> Lessons { get; set; } = [];
    public Action Prepare { get; set; } = static () => { };
    public Action OpenBoard { get; set; } = static () => { };

    protected override void Begin()
    {
        Prepare();
        OpenBoard();
    }

    protected override async Task Preload()
    {
        foreach (var lesson in Lessons)
            TutorialDataManager.RemoveTutorialStep(lesson);
        await base.Preload();
    }
}
