using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game as a new player finds it behind the opening: Zudo leads her to the board, and home again.</summary>
public sealed class FirstMergesScene : TestScene
{
    public override double Limit => 150;

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(FirstMerges)).Add<FirstMerges>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Merge, Game.Running);
        while (TutorialController.IsRunning)
        {
            if (TrialLessons.FindGesture(player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.2, Game.Running);
        }
        await player.See("Play");
        Expect(TutorialController.IsStepCompleted(TutorialId.Merge), "the lesson in the save");
    }
}

public sealed class FirstMerges : ShortStart
{
    protected override void Begin() => TransitionManager.OpenPage<MainPage>();

    protected override async Task Preload()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Merge);
        await base.Preload();
    }
}
