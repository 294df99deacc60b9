/*
 * Plays the game from its launch and checks which report lines arise, and in what order, as the
 * player opens views, finishes a room and plays a story. Told filters the collected lines by their
 * beginning, and ToldReports.Forget drops those of the preparation, so that a comparison starts
 * clean. The private Play runs one story to its end, with a failed try first if asked.
 */
using Lumora.Data;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests the reports of a whole game, from its launch on.</summary>
public class PlayedReportsTests : RoomPageTest
{
    private static IEnumerable<string> Told(string beginning) => ToldReports.Lines.Where(line => line.StartsWith(beginning));

    [Test]
    public void AnOpenedViewIsToldBeforeItsOwnActionRunsAndTheOrdersOnlyAtTheFirstVisit() => Run.Play(async () =>
    {
        var told = 0;
        // IndexOf gives -1 if the screen has not been told when the action runs, so a positive
        // number shows that the report came first.
        Analytics.RegisterPopupOpenCompleteAction<SettingsPopup>(popup => told = ToldReports.Lines.IndexOf($"trackScreen {popup.Type.Name}"));
        await GoToBoard();
        // The tasks must come directly after the line of the page, with nothing between them.
        Assert.That(ToldReports.Lines.SkipWhile(static line => line != "trackScreen MergePage").ElementAt(1), Does.StartWith("""task_available {"tasks":[{"name":"""));
        BasePopup.Open<SettingsPopup>();
        await Wait.Seconds(1, Game.Running);
        Assert.That(told, Is.Positive);
        BasePopup.Top!.Close();
        await Wait.Seconds(1, Game.Running);
        await GoHome();

        ToldReports.Forget();
        await GoToBoard();
        // The second visit tells no tasks, but the level is still told as started.
        Assert.That((Told("task_available").Count(), Told("trackLevelStarted").First()), Is.EqualTo((0, "trackLevelStarted 1 merge merge")));
    });

    [Test]
    public void TheLastTaskOfARoomTellsOfItsGiftAndOfTheNextRoom() => Run.Play(async () =>
    {
        // With these six tasks marked as done, the wardrobe is the last one open, which is why
        // furnishing it finishes the room.
        MarkDone(Post, Sheets, Sofa, Curtains, Cobwebs, Counter);
        await OpenRoom();
        ToldReports.Forget();
        await Furnish(Wardrobe, 1);
        // The next room may be told some time after the furnishing, so the check has to wait for
        // it.
        await Wait.Until(static () => Told("room_unlocked").Any(), Game.Running);
        // The comparison ignores order; it only demands exactly these lines.
        Assert.That(Told("room_").Concat(Told("trackItem")), Is.EquivalentTo([
            """room_action 2 7 7 {"type":"decoration","where":"Task-2-3"} Hall:2""",
            "room_finished Hall",
            """room_milestone 2 2 {"reward":"roombox","id":"HallBox"} Hall""",
            "room_unlocked LivingRoom",
            """trackItem Furniture 1 4 {"Room":"Hall","SkinIndex":1,"Tag":"Task-6-3"}""",
        ]));
        // Only the wardrobe counts here, not the six tasks marked as done beforehand.
        Assert.That(AnalyticsDataManager.MilestoneDatas[AnalyticsDataManager.TaskMilestoneId].CompletedPinsCount, Is.EqualTo(1));
    });

    [Test]
    public void AStoryTellsEachTryAndWhetherAllOfItIsSeen() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        EpisodeConfigs.Instance.FromJson("""{ "_configs": { "_dictionary": [["Trial", {}]] } }""");
        var story = TrialStory.Of(static episode => [new NotedStage(episode, "a", [])]);
        ToldReports.Forget();
        await Play(story, fails: true);
        StoryManager.OnChoicesRewardCollected(story.Id);
        await Play(story, fails: false);
        // The story is won twice, but episode_explored comes only once, before the first
        // completion.
        Assert.That(ToldReports.Lines.Where(static line => line.Contains("Trial")), Is.EqualTo([
            "trackLevelStarted 1 chat Zudo:Trial", "trackLevelFailed 1 chat Zudo:Trial", "episode_explored Trial", "trackLevelCompleted 1 1 chat Zudo:Trial",
            "trackLevelStarted 1 1 chat Zudo:Trial", "trackLevelCompleted 1 chat Zudo:Trial",
        ]));
    });

    /// <summary>
    /// Ends only when PhonePage is reached, so that a following call does not start while this
    /// story is still closing. The stage is read again after a retry instead of being kept from
    /// before it.
    /// </summary>
    private async Task Play(EpisodeConfig story, bool fails)
    {
        StoryManager.RunStory(story, -1);
        await Wait.Until(() => story.IsPlaying, Game.Running);
        await Fade.Hide(0);
        if (fails)
        {
            ((NotedStage)story.StageController.CurrentStage).Lose();
            await Player.TryAgain();
            await Wait.Seconds(2, Game.Running);
        }
        ((NotedStage)story.StageController.CurrentStage).Win();
        await Reach<PhonePage>();
    }
}
