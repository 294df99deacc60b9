namespace Lumora.Online;

/// <summary>
/// A screen of the desktop layer. It brings its own camera, above all of the game's, and has the pointer and the back key
/// to itself. It moves in real time, because the game's clock may stand still behind it.
/// </summary>
public abstract class SdkScreen : Component
{
    private const float AppearSeconds = 0.3f, AppearScale = 0.85f;
    /// <summary>A frame that took longer was not watched: the window was dragged, or the machine slept.</summary>
    private const float LongestFrame = 0.25f;

    [Stored] private Transform _container = null!;
    [Stored] private List<BaseButton> _closeButtons = [];

    private static int _open;

    private Action<bool>? _closed;

    public static bool IsAnyOpen => _open > 0;

    /// <summary>Seconds in which the player could see it.</summary>
    protected float Age { get; private set; }

    /// <summary>What the callback is told: a video was watched to its end, a question was answered with yes.</summary>
    protected virtual bool Outcome => false;

    /// <summary>None when it cannot be loaded. Otherwise the callback comes once, however the screen goes.</summary>
    public static SdkScreen? Open(string address, Action<bool> closed)
    {
        if (Resources.Load<SdkScreen>(address) is not { } template)
        {
            Log.Error($"[Pellkit] There is no screen {address}");
            return null;
        }
        var screen = template.Object.Copy().Get<SdkScreen>()!;
        screen.Object.KeepAcrossScenes();
        screen._closed = closed;
        return screen;
    }

    protected void Close() => Object.Destroy();

    protected override void OnWake()
    {
        _open++;
        foreach (var button in _closeButtons)
            button.Click += Close;
        _container.SetLocalScaleXY(AppearScale);
        InputManager.Capture(Close);
    }

    protected override void OnUpdate()
    {
        if (Application.IsPaused)
            return;
        var wasAppearing = Age < AppearSeconds;
        Age += MathF.Min(Clock.RealDelta, LongestFrame);
        if (wasAppearing)
            _container.SetLocalScaleXY(float.Lerp(AppearScale, 1, Eases.OutBack(MathF.Min(Age / AppearSeconds, 1))));
    }

    protected override void OnDestroy()
    {
        _open--;
        InputManager.EndCapture();
        if (Game.IsRunning)
            _closed?.Invoke(Outcome);
    }
}
