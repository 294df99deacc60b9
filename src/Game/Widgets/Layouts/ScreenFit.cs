namespace Lumora;

/// <summary>Shrinks a popup that needs the height of a 9:16 screen on lower ones, so that it fits below the top bar.</summary>
public sealed class ScreenFit : SafeAreaFit
{
    /// <summary>The upper end of the popup's content, measured from its origin.</summary>
    [Stored] private float _top;
    /// <summary>The lower end of the popup's content, measured from its origin and therefore negative.</summary>
    [Stored] private float _bottom;

    protected override void Fit(Rect area)
    {
        var scale = Math.Clamp((area.Height - TopBarHeight) / (_top - _bottom), 0.1f, 1);
        var (lowest, highest) = (area.Y - scale * _bottom, area.MaxY - TopBarHeight - scale * _top);
        Transform.SetLocalScaleXY(scale).SetLocalPositionY(Math.Min(Math.Max(0, lowest), highest));
    }
}
