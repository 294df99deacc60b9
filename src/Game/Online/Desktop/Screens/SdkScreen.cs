namespace Lumora.Online;

/// <summary>
/// The base of the screens that a desktop shows in place of those of the publisher's SDK, such as ads. Each has its own camera in front of the game
/// and receives all input. It moves in real time, because the game's clock may be stopped.
/// </summary>
public abstract class SdkScreen : Component
{
    private const float AppearSeconds = 0.3f, AppearScale = 0.85f;
    /// <summary>
    /// The longest time between two frames that counts as watched, in seconds. A longer one was not watched, for example because the computer was
    /// asleep.
    /// </summary>
    private const float LongestFrame = 0.25f;

    [Stored] private Transform _container = null!;
    [Stored] private List<BaseButton> _closeButtons = [];

    private static int _open;

    private Action<bool>? _closed;

    public static bool IsAnyOpen => _open > 0;

    /// <summary>How long the screen has been visible to the player, in seconds.</summary>
    protected float Age { get; private set; }

    /// <summary>
    /// The result that the screen reports when it closes: true if a video was watched to its end, or if a question was answered with yes.
    /// </summary>
    protected virtual bool Outcome => false;

    /// <summary>Opens a screen. The callback is called once when it closes, in whatever way. Null when the screen cannot be loaded.</summary>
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
