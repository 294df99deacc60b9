/*
 * Starts the game on the phone's page and adds a grid of buttons, one for each listed story.
 * ShowList hides the grid when an episode is initialised and shows it again when one is unloaded,
 * which Play relies on: it plays one chat, waits for its button to return, then looks in the save.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The real game, with a button for every story. The list comes back when a story is over.</summary>
public sealed class StoriesScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        protected override void Begin()
        {
            TrialAds.SwitchOn();
            FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind);
            TransitionManager.OpenPage<PhonePage>();
            ShowList();
        }
    }

    private const int Rows = 11;

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>() && !BasePage.OpenInProgress, Game.Running);
        await player.Tap("Do Chat 2_2");
        await player.See("Troy");
        await player.WinChat();
        await player.See("Do Chat 2_2");
        Expect(NarrativeDataManager.IsStoryCompleted("EpisodeDialogue_2_2"), "the chat in the save");
    }

    private static void ShowList()
    {
        var list = new SceneObject("Stories");
        EpisodeConfig[] stories =
        [
            EpisodeStorage.IntroCartoonStory1!, EpisodeStorage.Episode_0_2!, EpisodeStorage.Episode_0_1!, EpisodeStorage.Episode_0_1_1!, EpisodeStorage.Episode_0_1_2!,
            EpisodeStorage.IntroCartoonStory2!, .. EpisodeStorage.EpisodeList, .. EpisodeStorage.AdditionalStories, .. DebugEpisodeStorage.Episodes,
        ];
        // The grid fills column by column: 23 stories need (23 + 10) / 11 = 3 columns, and the
        // story with index 12 stands in column 1, row 1, at x = 0 and y = 5.9.
        var columns = (stories.Length + Rows - 1) / Rows;
        foreach (var (i, story) in stories.Index())
        {
            var label = story.Id.Replace("EpisodeDialogue_", "Chat ").Replace("EpisodeStory_", "Story ").Replace("IntroCartoonStory", "Cartoon ");
            AddButton(label, new((i / Rows - (columns - 1) / 2f) * 4.4f, 7.5f - i % Rows * 1.6f, -5), () => StoryManager.RunStory(story, -1)).SetParent(list);
        }
        // Up to three columns keep their full size; four shrink to 3.3 / 4 = 0.825, so that the
        // grid grows no wider.
        list.Transform.SetLocalScaleXY(Math.Min(1, 3.3f / columns));
        EpisodeConfig.StaticInited += _ => list.SetActive(false);
        EpisodeConfig.StaticUnloaded += _ => list.SetActive(true);
    }
}
