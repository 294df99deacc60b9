namespace Lumora.Merge;

/// <summary>
/// Keeps orders, board and buttons together as they are laid out for a 9:16 screen. On a lower screen they shrink to fit below the top bar. On a
/// taller one they stay within reach of the thumb, and more of the room shows.
/// </summary>
public sealed class MergeStage : SafeAreaFit
{
    public readonly record struct Place(float Scale, float Middle)
    {
        /// <summary>Converts a height in the stage to the height on the page.</summary>
        public float At(float y) => Middle + Scale * y;
    }

    private const float Height = 256 / 9f;
    /// <summary>The share of the spare height that is left below the stage.</summary>
    private const float ShareBelow = 0.35f;

    public static float ScaleIn(Rect area) => Math.Clamp((area.Height - TopBarHeight) / (Height - TopBarHeight), 0.1f, 1);

    public static Place PlaceIn(Rect area)
    {
        var (room, needed) = (area.Height - TopBarHeight, Height - TopBarHeight);
        var scale = ScaleIn(area);
        var bottom = area.Y + ShareBelow * Math.Max(0, room - needed);
        return new(scale, bottom + scale * Height / 2);
    }

    protected override void Fit(Rect area)
    {
        var place = PlaceIn(area);
        Transform.LocalScale = new(place.Scale, place.Scale, 1);
        Transform.LocalPosition = Transform.LocalPosition with { Y = place.Middle };
    }
}
