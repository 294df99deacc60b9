using Lumora.Data;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>A base for tests that play episodes in the whole game, at three times their speed.</summary>
public abstract class EpisodeTest : PlayedGameTest
{
    /// <param name="slices">The number of stages in each slice.</param>
    protected static async Task<EpisodeConfig> Prepare(string stages, params int[] slices)
    {
        await ReachHome();
        var cuts = slices.Select(static length => $$"""{ "Stages": {{length}} }""");
        EpisodeConfigs.Instance.FromJson($$"""{ "_configs": { "_dictionary": [["Trial", { "_slices": [{{string.Join(", ", cuts)}}] }]] } }""");
        return TrialStory.FunRun(stages);
    }

    protected static async Task ReachHome()
    {
        await Reach<MainPage>();
        GameConfig.GameSettings.EpisodeTimeScale = 3;
    }

    protected static void Earn(int bucks) => PlayerDataManager.Receive(bucks, Currency.Bucks, GamePlacement.ChoiceSkinPage, CurrencyBarUpdateType.ApplyInstantly);
    protected static Task Until(Func<bool> condition) => Wait.Until(condition, Game.Running);

    protected static async Task Start(EpisodeConfig story, int slice = -1)
    {
        var before = story.SceneLoader;
        StoryManager.RunStory(story, slice);
        await Until(() => story.SceneLoader != before);
    }

    /// <summary>Leaves a story once it has ended or a popup is open over it, and is done when the phone or the main page is open.</summary>
    protected static async Task Leave()
    {
        await Until(static () => !StoryManager.IsRunning || BasePopup.Top is { ViewState: ViewState.Open or ViewState.Opened });
        if (StoryManager.IsRunning)
            StoryManager.TransitionToMainMenu(byUser: false);
        await Until(static () => BasePage.TopPage is PhonePage or MainPage && Fade.Progress is null && !BasePage.OpenInProgress);
        Assert.That(CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!.Transform.LocalPosition, Is.EqualTo(Vector3.Zero), "the house is in sight");
    }

    /// <summary>Picks a wrong option, tries again, and is done when the replay asks for a choice.</summary>
    protected async Task Fail(int position)
    {
        await Player.Pick(position);
        await Player.TryAgain();
        await Until(static () => TrialChoices.IsAsking);
    }
}
