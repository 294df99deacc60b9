using System.Globalization;

namespace Lumora;

/// <summary>Shows testers the frame rate in a corner of the screen. A Master build never shows it.</summary>
public sealed class FpsMeter : SingletonComponent<FpsMeter>
{
    private const string ShowKey = "DebugConfig.ShowFps";

    public Color FontColor = new(1, 0, 0);

    // The smoothed duration of a frame in seconds. It is kept while the meter is off, and goes on from there.
    private float _deltaTime;

    public static bool Show
    {
        get => !Version.IsMaster && Preferences.GetInt(ShowKey) > 0;
        set => Preferences.SetInt(ShowKey, value ? 1 : 0);
    }

    /// <summary>Creates the meter. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        if (!Version.IsMaster)
            _ = Instance;
    }

    protected override void OnEnable() => Overlay.Drawing += OnOverlay;
    protected override void OnDisable() => Overlay.Drawing -= OnOverlay;

    protected override void OnUpdate()
    {
        if (Show)
            _deltaTime += (Clock.RealDelta - _deltaTime) * 0.1f;
    }

    private void OnOverlay()
    {
        if (!Show || _deltaTime <= 0)
            return;
        var fps = (int)(1 / _deltaTime);
        Overlay.Label(new(20, 20, Screen.Width, Screen.Height * 0.02f), fps.ToString(CultureInfo.InvariantCulture), Screen.Height * 3 / 100, FontColor);
    }
}
