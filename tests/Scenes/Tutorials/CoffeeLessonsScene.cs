/*
 * Plays the two coffee lessons one after the other in the running game. Build adds CoffeeLessons,
 * whose Preload takes both lessons out of the save and whose Begin lays out the board and opens
 * its page. Play then taps through the first lesson, spawns the beans for the second, and leaves
 * by the home button.
 */
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game on its board, on which Eric's espresso machine has just been placed. The next lesson is about its beans.</summary>
public sealed class CoffeeLessonsScene : TestScene
{
    public override double Limit => 150;

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(CoffeeLessons)).Add<CoffeeLessons>();

    public override async Task Play(Player player)
    {
        await Finish(TutorialId.CoffeeMachine);
        var board = GameService.CurrentGameContainer.GameController!;
        board.Grid.Spawn(2, 5, TokensConfig.GetConfig(TokenType.CoffeeBeans, 1), showAnimation: true);
        await Finish(TutorialId.CoffeeBeans);
        await player.Tap("HomeButton");
        await player.See("Play");

        async Task Finish(TutorialId lesson)
        {
            await Wait.Until(() => TutorialController.CurrentTutorialId == lesson, Game.Running);
            // A lesson takes two taps at mid-screen, each sent only when the top message box
            // reports that it is opened.
            for (var i = 0; i < 2; i++)
            {
                await Wait.Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened }, Game.Running);
                await player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
            }
            await Wait.Until(() => !TutorialController.IsRunning && TutorialController.IsStepCompleted(lesson), Game.Running);
        }
    }
}

public sealed class CoffeeLessons : ShortStart
{
    protected override void Begin()
    {
        TrialBoard.Save("c1 . . c3 (p2) . [c2]", "M4 c2 . . . [p1] [c1]", ". p1 . EspressoMachine3 . c2 .", ". . c4 . p2 . .");
        TransitionManager.OpenPage<MergePage>();
    }

    protected override async Task Preload()
    {
        // With a step still in the save, IsStepCompleted in Finish would prove nothing about this
        // run.
        TutorialDataManager.RemoveTutorialStep(TutorialId.CoffeeMachine);
        TutorialDataManager.RemoveTutorialStep(TutorialId.CoffeeBeans);
        await base.Preload();
    }
}
