using Engine;

namespace Velmoran.UI;

/// <summary>A component that is told of a resolution set with <see cref="ScreenUtility.Set"/>.</summary>
public interface IScreenResolutionListener
{
    void OnResolutionChanged(ScreenResolution resolution);
}

/// <summary>The screen as the layout knows it. It is read once a frame, right before drawing.</summary>
public static class ScreenUtility
{
    private static Rect _safeArea;
    private static ScreenResolution _resolution;

    /// <summary>Raised with the first drawn frame, and then whenever the width or the height changes.</summary>
    public static event Action<ScreenResolution>? ResolutionChanged;

    public static ScreenResolution Resolution => new(Screen.Width, Screen.Height);

    /// <summary>The safe area in pixels from the lower left, as it was when the resolution last changed.</summary>
    public static Rect SafeArea => _safeArea;

    /// <summary>The lower left and the upper right of the safe area, as shares of the screen.</summary>
    public static Corners SafeAreaCorners
    {
        get
        {
            var (width, height) = ((float)Screen.Width, (float)Screen.Height);
            return new()
            {
                BottomLeft = new(_safeArea.X / width, _safeArea.Y / height, 0),
                UpperRight = new(_safeArea.MaxX / width, _safeArea.MaxY / height, 0),
            };
        }
    }

    /// <summary>The safe area that <see cref="Set"/> was given last. The layout itself keeps to <see cref="SafeArea"/>.</summary>
    public static Rect? CustomSafeArea { get; private set; }

    /// <summary>Begins to watch the resolution. Called once, right after the first scene.</summary>
    public static void Init()
    {
        _safeArea = new(0, 0, Screen.Width, Screen.Height);
        Graphics.BeforeRender += Look;
    }

    public static Rect GetSafeAreaRect() => Screen.SafeArea;

    /// <summary>Announces a resolution that the screen does not have, to try a layout.</summary>
    public static void Set(ScreenResolution resolution, Rect safeArea)
    {
        (_resolution, CustomSafeArea) = (resolution, safeArea);
        ResolutionChanged.Raise(resolution);
        foreach (var listener in Scene.FindAll<IScreenResolutionListener>())
            listener.OnResolutionChanged(resolution);
    }

    private static void Look()
    {
        var resolution = Resolution;
        if (resolution == _resolution)
            return;
        (_resolution, _safeArea) = (resolution, Screen.SafeArea);
        ResolutionChanged.Raise(resolution);
    }
}
