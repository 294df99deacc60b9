using Engine;

namespace Velmoran.UI;

/// <summary>Shows more or less of the world on screens of one size or one shape.</summary>
public sealed class FlatCameraResolutionOverride
{
    [Stored] private int _width;
    [Stored] private int _height;
    [Stored] private bool _byAspect;
    [Stored] private float _scale = 1;

    /// <summary>The enlargement on such a screen. Above 1 everything looks larger.</summary>
    public float Scale => _scale;

    public bool Matches(ScreenResolution screen) => _byAspect
        ? MathF.Abs(_width / (float)_height - screen.Width / (float)screen.Height) < 0.01f
        : screen == new ScreenResolution(_width, _height);
}
