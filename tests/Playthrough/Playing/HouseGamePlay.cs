using Lumora.MiniGames;

namespace Lumora.Playthrough;

/// <summary>Plays the small games of the stories in the house.</summary>
public static class HouseGamePlay
{
    /// <summary>The places on screen that a finger can take hold of in the current game.</summary>
    public static List<Vector2> Grips => Current switch
    {
        { IsStarted: false } => [],
        CleanSkeletonMiniGame game => [.. game.Trash.Where(static thing => thing.Object.Active).Select(static thing => Player.PlaceOf(thing.Object))],
        UnlockPhoneMiniGame game => [.. game.AllBelow<UnlockPhoneDot>().Where(static dot => dot.Object.Active).Select(static dot => Player.PlaceOf(dot.Object))],
        ShowerMiniGame { Brush.CanMove: true } game => Strokes(game),
        _ => [],
    };

    private static BaseMiniGame? Current => Scene.FindAll<BaseMiniGame>().Find(static game => game.Object.Active);

    /// <summary>Plays the current game, or returns null if there is none on screen.</summary>
    public static Task? Play(SensiblePlayer she)
    {
        // The outfit game belongs to <see cref="EmptyScreen"/>.
        if (Current is not { } game || game is PickOutfitMiniGame)
            return null;
        if (game is not (CleanSkeletonMiniGame or UnlockPhoneMiniGame or ShowerMiniGame))
            throw new Finding($"The player does not know {game.GetType().Name}");
        if (game.GoalPanel is { IsWaiting: true } panel)
            return she.Do(Deeds.Button, "begin the game", 1, SensiblePlayer.TapTheMiddle, () => game == null || !panel.IsWaiting);
        // The panel may still be closing, and the house still be blurred behind it.
        if (SensiblePlayer.IsHeldUp || !game.IsStarted)
            return Wait.RealSeconds(0.3, Game.Running);
        return game switch
        {
            CleanSkeletonMiniGame hair => Clean(she, hair),
            ShowerMiniGame bath => Wash(she, bath),
            _ => Unlock(she, (UnlockPhoneMiniGame)game),
        };
    }

    /// <summary>The places of a stroke that goes from side to side down the whole figure.</summary>
    private static List<Vector2> Strokes(ShowerMiniGame game)
    {
        var (area, camera) = (game.WashArea.BoxCollider!.Bounds, game.WashArea.Camera!);
        return [.. Enumerable.Range(0, 14).Select(i => camera.WorldToScreen(new(i % 2 == 0 ? area.Min.X : area.Max.X, float.Lerp(area.Max.Y, area.Min.Y, i / 13f), 0)).AsVector2())];
    }

    // Never twice at the same speed: the washcloth washes where it is in each frame, and would always leave out the same places.
    private static Task Wash(SensiblePlayer she, ShowerMiniGame game) => game.Brush.CanMove
        ? she.Do(Deeds.Button, "rub", 0.5, () => she.Hand.Drag(3 + 2 * she.Whim, [.. Strokes(game)]), static () => true)
        : Wait.RealSeconds(0.3, Game.Running);

    private static Task Clean(SensiblePlayer she, CleanSkeletonMiniGame game)
    {
        // One thing may lie in front of another, and comes out in its place.
        var left = Left();
        return left == 0 ? Wait.RealSeconds(0.3, Game.Running)
            : she.Do(Deeds.Button, "take something out", 0.8, () => she.Tap(game.Trash.First(static thing => thing.Object.Active)), () => game == null || Left() < left);

        int Left() => game.Trash.Count(static thing => thing != null && thing.Object.Active);
    }

    private static Task Unlock(SensiblePlayer she, UnlockPhoneMiniGame game) => game.CorrectSequence[0].Object.Active
        ? she.Do(Deeds.Button, "draw the pattern", 1, () => she.Hand.Drag(0.8, [.. game.CorrectSequence.Select(static dot => Player.PlaceOf(dot.Object))]), static () => SensiblePlayer.IsHeldUp)
        : Wait.RealSeconds(0.3, Game.Running);
}
