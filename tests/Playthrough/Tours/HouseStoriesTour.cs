/*
 * Runs the house stories one after another and takes pictures of the goal and the game, and of the
 * washing where the game is a shower. Each story is left and seen to end before the next one
 * begins. Current looks the game up afresh each time, so the waits follow whichever game is
 * active.
 */
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Takes pictures of the stories in the house: what each is about, and how its game begins.</summary>
public static class HouseStoriesTour
{
    /// <summary>
    /// A house story is an episode without a valid scene of its own that still refers to some data.
    /// An episode lacking both is left out.
    /// </summary>
    public static IEnumerable<EpisodeConfig> Stories => EpisodeStorage.EpisodeList.Where(static story => story is { IsEpisode: true, SceneReference.IsValid: false, DataReferences.Count: > 0 });

    /// <summary>
    /// Null when no game is active, which makes the patterns below simply fail and the waits go on.
    /// </summary>
    private static BaseMiniGame? Current => Scene.FindAll<BaseMiniGame>().Find(static game => game.Object.Active);

    public static async Task Show(Tour tour)
    {
        foreach (var story in Stories)
        {
            StoryManager.RunStory(story, -1);
            await SensiblePlayer.Await($"{story.Id} does not begin", static () => Current is { GoalPanel.IsWaiting: true });
            await tour.Take($"{story.Id}-goal");
            await SensiblePlayer.TapTheMiddle();
            // A started game may still be held up, so both are awaited before the picture.
            await SensiblePlayer.Await($"{story.Id} cannot be played", static () => Current is { IsStarted: true } && !SensiblePlayer.IsHeldUp);
            await Wait.Seconds(1, Game.Running);
            await tour.Take($"{story.Id}-game");
            if (Current is ShowerMiniGame)
                await ShowWashing(tour, story);
            StoryManager.ExitFromEpisode();
            // The way back ends at the phone, where the next story begins.
            await SensiblePlayer.Await($"{story.Id} stays", static () => !StoryManager.IsRunning && SensiblePlayer.Facing is PhonePage or MainPage);
            await Wait.Seconds(1, Game.Running);
        }
    }

    // The sponge is chosen first.
    private static async Task ShowWashing(Tour tour, EpisodeConfig story)
    {
        // A drag made before the brush can move would wash nothing, so the player plays on until
        // it can.
        await tour.She.PlayUntil(static () => Current is ShowerMiniGame { Brush.CanMove: true });
        await tour.She.Hand.Drag(3, [.. HouseGamePlay.Grips]);
        await tour.Take($"{story.Id}-washing");
    }
}
