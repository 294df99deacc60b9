using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>Finds places for speeches: whole on the screen, and not over what they speak of.</summary>
public static class MentorPlace
{
    /// <summary>
    /// How far a speech reaches from its place before it is scaled, in units of the world: to each side, down, up with its text and up with the
    /// person, and how far right the person reaches.
    /// </summary>
    private const float FullSide = 7.5f, FullDown = 3.5f, FullWordsUp = 0.4f, FullUp = 5.2f, FullPersonRight = -1.8f;
    private const float Distance = 5, Gap = 0.4f;
    /// <summary>How far the hand hangs below the cell that it taps, in units of the world. It must not cover the text.</summary>
    private const float HandReach = 2.9f;

    /// <summary>The scale of speeches. On low screens they are a little smaller, as the board is.</summary>
    public static float Scale => float.Lerp(1, 0.84f, LowScreen.Share);

    private static float HalfScreen => 8f * Screen.Height / Screen.Width;
    private static float Side => FullSide * Scale;
    private static float Down => FullDown * Scale;
    private static float WordsUp => FullWordsUp * Scale;
    private static float Up => FullUp * Scale;
    private static float PersonRight => FullPersonRight * Scale;

    /// <summary>A place above a token on the board, or below it where the speech would cover the orders.</summary>
    /// <param name="holder">The holder of the token.</param>
    /// <param name="isTapped">Whether the hand taps the token.</param>
    public static Vector3 Above(TokenWrapper holder, bool isTapped = false)
    {
        var grid = holder.GameController.Grid;
        var (place, scale, top) = (holder.Transform.Position, grid.Transform.WorldScale.Y, grid.ListView.BoxCollider!.Bounds.Max.Y);
        var half = grid.CellSize * scale / 2;
        var above = MathF.Min(place.Y + Distance, top - Up);
        if (above - Down >= place.Y + half)
            return new(0, above, 0);
        var below = place.Y - half - Gap - (place.X - half < PersonRight ? Up : isTapped ? WordsUp + HandReach * Scale : WordsUp);
        return new(0, MathF.Min(below, top - Up), 0);
    }

    /// <summary>A place below something that is pointed at, such as an order.</summary>
    public static Vector3 Below(Bounds thing) => new(0, thing.Min.Y - Gap - Up, 0);

    /// <summary>A place at the given height or, if the speech would cover the thing there, right above or below the thing.</summary>
    public static Vector3 Beside(Bounds thing, float height)
    {
        if (!Covers(height, thing))
            return new(0, height, 0);
        var above = thing.Max.Y + Gap + Down;
        return above + Up <= HalfScreen ? new(0, above, 0) : Below(thing);
    }

    /// <summary>The place closest to the given height at which a speech covers none of the things.</summary>
    public static Vector3 ClearOf(float height, params Bounds[] things)
    {
        var (least, most) = (Down - HalfScreen, HalfScreen - Up);
        for (var way = 0f; way < most - least; way += 0.5f)
            foreach (var y in (ReadOnlySpan<float>)[height + way, height - way])
                if (y >= least && y <= most && !Array.Exists(things, thing => Covers(y, thing)))
                    return new(0, y, 0);
        return new(0, height, 0);
    }

    /// <summary>The closest place at which the whole speech is on the screen.</summary>
    public static Vector2 MoveIn(Vector2 place, Rect screen)
    {
        return new(Clamp(place.X, screen.X + Side, screen.MaxX - Side), Clamp(place.Y, screen.Y + Down, screen.MaxY - Up));

        static float Clamp(float value, float least, float most) => least > most ? (least + most) / 2 : Math.Clamp(value, least, most);
    }

    private static bool Covers(float height, Bounds thing) => Array.Exists(Covers(new Vector2(0, height)),
        covered => covered.MaxX > thing.Min.X && covered.X < thing.Max.X && covered.MaxY > thing.Min.Y && covered.Y < thing.Max.Y);

    /// <summary>The areas that a speech at the given place covers: the text, and the person behind it.</summary>
    public static Rect[] Covers(Vector2 place) =>
    [
        new(place.X - Side, place.Y - Down, 2 * Side, Down + WordsUp),
        new(place.X - Side, place.Y - Down, Side + PersonRight, Down + Up),
    ];
}
