/*
 * Plays the opening through its real scenes and compares the tutorial steps that were told with
 * the steps expected. Told picks those steps out of all report lines, and NumberOf cuts the number
 * out of one. The first test plays both films and the episodes between them, then clears the
 * reports and plays a later episode that must tell nothing. The second leaves an episode midway
 * and checks that the next one adds no steps.
 */
using Lumora.Data;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Story;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>Tests the reports of how far new players get in the opening.</summary>
public class FunnelTests : EpisodeTest
{
    /// <summary>
    /// The filter runs afresh at each use, so Last() and Is.Empty see what has been told up to that
    /// moment. What is left of a line has the form "story number:step".
    /// </summary>
    private static IEnumerable<string> Told => ToldReports.Lines.Where(static line => line.StartsWith("trackTutorialStep FTUE_")).Select(static line => line["trackTutorialStep FTUE_".Length..]);

    [Test]
    public void TheOpeningIsToldInTheOrderOfPlayAndNeverAgain()
    {
        TrialLessons.Unlearn(Intro, Greeting, IntroCartoonStory1, EpisodeStory_0_2, EpisodeStory_0_1, IntroCartoonStory2);
        Run.Play(async () =>
        {
            await SkipFilm(EpisodeStorage.IntroCartoonStory1!);
            GameConfig.GameSettings.EpisodeTimeScale = 3;
            // A failed first try must not double any step: the list for episode_1 below holds
            // choice_1 once, although Fail(0) comes before the win.
            await Fail(0);
            await Player.WinEpisode();
            await Until(static () => StoryManager.CurrentStory == EpisodeStorage.Episode_0_1);
            var game = await Player.BeginDressing();
            foreach (var look in (int[])[1, 2, 1])
                await Player.PickLook(game, look);
            await Player.Tap("Done");
            await Player.WinEpisode();
            await SkipFilm(EpisodeStorage.IntroCartoonStory2!);
            await Reach<MainPage>();
            var (first, steps) = (int.Parse(NumberOf(Told.First())), Told.ToList());
            // Numbers rise by ten across all four stories without starting again. If the first
            // step is 0010, the fourth must be 0040. The first number itself is left open.
            Assert.That(steps.Select(NumberOf), Is.EqualTo(steps.Select((_, i) => $"{first + 10 * i:0000}")));
            // GroupBy keeps stories in the order they first appear and steps in the order they
            // were told, so this compares both orders.
            Assert.That(steps.GroupBy(static step => step.Split(' ')[0], static step => step.Split(':')[1]).Select(static story => $"{story.Key}: {string.Join(' ', story)}"), Is.EqualTo([
                "opening_1: loading_started loading_completed completed",
                "episode_1: loading_started loading_completed choice_1_transition_started choice_1_transition_completed choice_1 choice_1_complete choice_2 choice_2_complete completed",
                "episode_2: loading_started loading_completed intro_started intro_completed pickoutfit_click_play "
                    + "pickoutfit_selected_hair pickoutfit_selected_lumora pickoutfit_selected_dress pickoutfit_click_confirm "
                    + "choice_1_transition_started choice_1_transition_completed choice_1 choice_1_complete "
                    + "choice_2_transition_started choice_2_transition_completed choice_2 choice_2_complete "
                    + "choice_3_transition_started choice_3_transition_completed choice_3 choice_3_complete completed",
                "opening_2: loading_started loading_completed completed",
            ]));

            // Without this the steps of the opening would still be in Told and the last check
            // would fail.
            ToldReports.Forget();
            await Start(EpisodeStorage.Episode_0_2!);
            await Player.WinEpisode();
            await Leave();
            Assert.That(Told, Is.Empty);
        }, limit: 600);
    }

    [Test]
    public void WhoLeavesAStoryIsNotFollowedIntoTheNext() => Run.Play(async () =>
    {
        await ReachHome();
        // The object is thrown away, so only what its constructor sets in motion counts. It has to
        // exist before the episode starts.
        _ = new FTUE_episode_2_Analytics(EpisodeStorage.Episode_0_1!, withComplete: true);
        await Start(EpisodeStorage.Episode_0_1!);
        await Player.BeginDressing();
        StoryManager.TransitionToMainMenu(byUser: true);
        await Leave();
        // Leaving during the dressing adds no further step, in particular no "completed".
        Assert.That(Told.Last(), Does.EndWith("pickoutfit_click_play"));

        ToldReports.Forget();
        await Start(EpisodeStorage.Episode_0_2!);
        await Player.WinEpisode();
        await Leave();
        Assert.That(Told, Is.Empty);
    }, limit: 300);

    /// <summary>
    /// For "episode_1 0040:completed" this gives "0040".
    /// </summary>
    private static string NumberOf(string step) => step.Split(' ', ':')[1];

    private static async Task SkipFilm(EpisodeConfig story)
    {
        await Until(() => StoryManager.Story == story && Scene.FindFirst<IntroCartoonVideo>() is { IsShowing: true });
        // The film is looked up again on each pass, so the loop ends once none is showing. The
        // wait gives the game time to act on a click before the next one.
        while (Scene.FindFirst<IntroCartoonVideo>() is { IsShowing: true } film)
        {
            film.OnSkipClicked();
            await Wait.Seconds(0.6, Game.Running);
        }
    }
}
