/*
 * Unlocks a phone by drawing its pattern, then waits until the story is marked as finished once.
 * Play leaves the game to UnlockPhone, which passes the goal panel first and then drags across the
 * dots.
 */
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Nola's phone, whose pattern she has forgotten.</summary>
public sealed class ForgottenPatternScene : HouseStoryScene
{
    protected override string Story => "EpisodeStory_Home_2";

    public override async Task Play(Player player)
    {
        await player.UnlockPhone();
        await Wait.Until(static () => EpisodeStorage.FindConfig("EpisodeStory_Home_2")!.IsFinishedOnce, Game.Running);
    }
}

public static class PatternPlay
{
    /// <summary>Goes past the goal panel and draws the pattern.</summary>
    public static async Task UnlockPhone(this Player player)
    {
        await Wait.Until(static () => Scene.FindFirst<UnlockPhoneMiniGame>() is { GoalPanel.IsWaiting: true }, Game.Running);
        await player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        var game = Scene.FindFirst<UnlockPhoneMiniGame>()!;
        // The drag begins at the first dot, so it must wait until that dot is active and no
        // Blocker is left.
        await Wait.Until(() => game.CorrectSequence[0].Object.Active && Scene.FindFirst<Blocker>() == null, Game.Running);
        await player.Drag(0.6, [.. game.CorrectSequence.Select(static dot => Player.PlaceOf(dot.Object))]);
    }
}
