/*
 * Plays a mission's story to its end and checks that its reward is paid and the chapter moves on.
 * The test sets two configs before the game reaches its main page, then hands the current
 * mission's story to Win, which returns once the story counts as completed.
 */
using Lumora.Data;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests of what missions and the special order make of a story that is really played.</summary>
public class PlayedOffersTests : PlayedGameTest
{
    [Test]
    public void TheStoryPaysItsMissionsRewardAndLeavesNone() => Run.Play(async () =>
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        // Chapter 1 gets a single mission worth 9 gems, so one win must finish it and lead to
        // chapter 2.
        MissionsConfig.Instance.FromJson("""
            { "_episodes": ["EpisodeDialogue_1_3"], "_chapters": { "_dictionary": [[1, { "_missions": [{ "_id": "1", "_reward": { "_gameResource": [9, "Gems"] } }] }]] } }
            """);
        await Reach<MainPage>();
        await Win(EpisodeStorage.FindConfig(MissionsDataManager.GetCurrentMission()!.MissionDataId)!);
        Assert.That((PlayerDataManager.Gems, MissionsDataManager.CurrentChapter!.ChapterId, MissionsDataManager.UncollectedReward is null), Is.EqualTo((9, 2, true)));
    }, limit: 600);

    private async Task Win(EpisodeConfig story)
    {
        StoryManager.RunStory(story, -1);
        // The chat is awaited and won just for a story that has data references.
        if (story.DataReferences.Count > 0)
        {
            await Reach<ChatPage>();
            await Player.WinChat();
        }
        await Wait.Until(story.IsStoryCompleted, Game.Running);
        await Wait.Seconds(2, Game.Running);
    }
}
