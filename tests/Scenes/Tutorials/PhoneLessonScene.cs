/*
 * Follows a lesson from the main page until a story runs, and checks that it is the right one.
 * Preload unlearns the lesson, gives its episode a story and sets up the runner, all before the
 * base preload. Begin then hands out stars and opens the page.
 */
using Lumora.Data;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game for a player who comes back to it: a lesson leads from the main page through the phone into Zudo's episode.</summary>
public sealed class PhoneLessonScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        protected override void Begin()
        {
            PlayerDataManager.Receive(20, Currency.Stars, GamePlacement.Setup, CurrencyBarUpdateType.ApplyInstantly);
            TransitionManager.OpenPage<MainPage>();
        }

        protected override Task Preload()
        {
            TutorialDataManager.RemoveTutorialStep(TutorialId.EpisodeStory_0_2);
            // Play later compares the running story with this same entry, so the check holds for
            // whichever story is named here.
            Json.Overwrite(EpisodeStorage.Instance, """{ "_episode_0_2": "Stories/EpisodeStory_1_1" }""");
            GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "EpisodeStory_0_2TutorialRunner", "_person": "Zudo", "_startFromMainPage": true }] }""");
            return base.Preload();
        }
    }

    public override double Limit => 60;

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.EpisodeStory_0_2, Game.Running);
        // The loop ends with the start of the story and not with the end of the lesson, which is
        // expected to be still running then.
        while (!StoryManager.IsRunning)
        {
            if (TrialLessons.FindGesture(player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.3, Game.Running);
        }
        Expect(StoryManager.Story == EpisodeStorage.Episode_0_2, "the person's episode");
        Expect(TutorialController.IsRunning && !TutorialHighLight.IsTutorialCameraEnabled, "the lesson leaves the screen to the story");
    }
}
