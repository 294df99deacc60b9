using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>When the pointer is read: with the debug labels, or with everything else at the start of the frame.</summary>
public enum UpdateMethod
{
    OnGui = 0,
    Update = 1,
}

/// <summary>
/// Follows the mouse, or one finger at a time, and tells what it does: first to those who only watch, then to the controls. Presses and releases
/// between two frames are handled one by one, each at its own place.
/// </summary>
public sealed class InputManager : Component
{
    private const int MouseButton = 0;

    private static bool _enable = true;
    private static Action? _capturedBackKey;

    [Stored] private UpdateMethod _updateMethod = UpdateMethod.Update;
    private InputPoint _inputPoint;
    // The finger that is followed from its press to its release. Others do nothing meanwhile.
    private int? _finger;
    private bool _hadKeyboard;

    /// <summary>Raised with every sample of the pointer, even if nothing has happened.</summary>
    public static event Action<RawInputData>? Updated;
    /// <summary>Raised with every press, hold and release, wherever the pointer is.</summary>
    public static event Action<RawInputData>? InputDetected;
    /// <summary>Raised when the pointer goes down on something, with or without controls.</summary>
    public static event Action<RawInputData>? Down;
    /// <summary>Raised while the pointer is held on something, with or without controls.</summary>
    public static event Action<RawInputData>? Pressed;
    /// <summary>Raised when the pointer is lifted over something, with or without controls.</summary>
    public static event Action<RawInputData>? Up;

    /// <summary>Raised by the device's back key, which is Escape on a desktop, unless it has put away a keyboard.</summary>
    public static event Action? BackKeyPressed;

    public static InputManager Instance { get; private set; } = null!;
    public static InputPointHandler InputPointHandler { get; } = new();
    public static InputHoverHandler InputHoverHandler { get; } = new();

    public static UpdateMethod UpdateMethod { get => Instance._updateMethod; set => Instance._updateMethod = value; }
    public static InputPoint InputPoint => Instance._inputPoint;
    public static bool IsMousePresent => Input.IsMousePresent;

    /// <summary>Whether controls react to the pointer. Switching it off drops the press in progress without telling them.</summary>
    public static bool Enable
    {
        get => _enable;
        set
        {
            _enable = value;
            if (!value)
                InputPointHandler.Clear();
        }
    }

    /// <summary>Creates the manager. Called once, right after the first scene.</summary>
    public static void Init()
    {
        var o = new SceneObject(nameof(InputManager));
        o.KeepAcrossScenes();
        Instance = o.Add<InputManager>();
        InputPointHandler.AddProcessor<IHoldable, HoldableHandler>();
        InputPointHandler.AddProcessor<IPressable, PressableHandler>();
        InputPointHandler.AddProcessor<IClickable, ClickableHandler>();
    }

    /// <summary>Ends the press in progress without a click, because something comes or goes on screen.</summary>
    public static void OnTransitionStart() => InputPointHandler.Cancel();

    /// <summary>
    /// Takes over the input for a screen above the whole game, such as an ad. Until <see cref="EndCapture"/> only controls hear of the pointer, not
    /// those who watch it, and the back key calls the given action alone.
    /// </summary>
    public static void Capture(Action backKeyPressed)
    {
        OnTransitionStart();
        _capturedBackKey = backKeyPressed;
    }

    public static void EndCapture() => _capturedBackKey = null;

    /// <summary>Acts as if the mouse were at the given place in the given states.</summary>
    public static void ProcessFakeInput(Vector2 position, params ReadOnlySpan<TouchState> states)
    {
        Instance._inputPoint.Frame++;
        Instance._inputPoint.SetFakeInput(position, 0, states);
        Instance.Process(isHovering: true, default);
    }

    protected override void OnWake()
    {
        Application.FocusChanged += OnFocusChanged;
        Overlay.Drawing += OnGui;
        BasePage.CloseStart += OnTransitionStart;
        BasePopup.OpenStart += OnBoxOpening;
        BasePopup.CloseStart += OnTransitionStart;
        BaseMessageBox.OpenStart += OnBoxOpening;
        BaseMessageBox.CloseStart += OnTransitionStart;
    }

    protected override void OnDestroy()
    {
        Application.FocusChanged -= OnFocusChanged;
        Overlay.Drawing -= OnGui;
        BasePage.CloseStart -= OnTransitionStart;
        BasePopup.OpenStart -= OnBoxOpening;
        BasePopup.CloseStart -= OnTransitionStart;
        BaseMessageBox.OpenStart -= OnBoxOpening;
        BaseMessageBox.CloseStart -= OnTransitionStart;
    }

    protected override void OnUpdate()
    {
        if (_updateMethod == UpdateMethod.Update)
            Look();
    }

    private static void OnFocusChanged(bool hasFocus) => OnTransitionStart();
    private static void OnTransitionStart(View view) => OnTransitionStart();

    private static void OnBoxOpening(View box)
    {
        OnTransitionStart();
        DoubleClick.OnBoxOpening();
    }

    private void OnGui()
    {
        if (_updateMethod == UpdateMethod.OnGui)
            Look();
    }

    private void Look()
    {
        if (_enable)
            _inputPoint.Frame++;
        if (!FollowEvents() && _enable)
            FollowPointer();

        // The key that closes a keyboard closes nothing else.
        if (Input.WentDown(Key.Escape) && !_hadKeyboard)
            (_capturedBackKey ?? BackKeyPressed).Raise();
        _hadKeyboard = OnScreenKeyboard.Current is not null;
    }

    /// <summary>Handles the presses and releases since the last frame. Returns false when there were none.</summary>
    private bool FollowEvents()
    {
        var (wheel, events) = (Input.Wheel, Input.Events);
        var any = false;
        for (var i = 0; i < events.Count; i++)
        {
            var pointer = events[i];
            // IsFollowed comes before _enable, because fingers are counted even while controls do not react.
            if (pointer.Phase == PointerPhase.Moved || !IsFollowed(pointer) || !_enable)
                continue;
            if (pointer.IsTouch)
                _inputPoint.SetInput(new Touch(pointer.Finger, pointer.Position, default, PhaseOf(pointer)));
            else
                _inputPoint.SetInput(pointer);

            // The system took the pointer away; the player did not let go over a button.
            if (pointer.Phase == PointerPhase.Cancelled)
                InputPointHandler.Cancel();
            Process(Input.IsMouseInside, wheel);
            (any, wheel) = (true, default);
        }
        return any;
    }

    private bool IsFollowed(PointerEvent pointer)
    {
        if (!pointer.IsTouch)
            return _finger is null && pointer.Button == MouseButton;
        var isDown = pointer.Phase == PointerPhase.Down;
        if (isDown ? _finger is not null : _finger != pointer.Finger)
            return false;
        _finger = isDown ? pointer.Finger : null;
        return true;
    }

    private void FollowPointer()
    {
        if (_finger is { } finger)
            _inputPoint.SetInput(LatestTouch(finger));
        else if (Input.IsMousePresent)
            _inputPoint.SetInput(MouseButton);
        else
        {
            Updated.Raise(new(_inputPoint));
            return;
        }
        Process(Input.IsMouseInside, Input.Wheel);
    }

    private void Process(bool isHovering, Vector2 wheel)
    {
        // Nobody presses, and the mouse is outside or over the bars beside the game.
        var isAway = !isHovering && _inputPoint.TouchState == TouchState.None;
        var raycast = isAway ? RaycastResult.Empty : CameraManager.Raycast(_inputPoint.Position);
        _inputPoint.WorldPosition = raycast.WorldPosition;
        var raw = new RawInputData(raycast.Controls, _inputPoint);
        if (_capturedBackKey is null)
            Announce(raw, raycast.IsValid);

        try
        {
            if (_enable)
                Handle(raw);
        }
        catch (Exception e)
        {
            // A list is released even if the button on it fails.
            Log.Exception(e, this);
            InputPointHandler.Cancel();
        }
        if (raw.Point.HasPointState(TouchState.Up))
            InputPointHandler.Clear();

        try
        {
            InputHoverHandler.Process(new(isHovering ? raw.Controls : [], new(raw.Point, wheel)));
        }
        catch (Exception e)
        {
            // Not thrown, because the samples that follow in this frame may hold the release.
            Log.Exception(e, this);
        }
    }

    private static void Announce(RawInputData raw, bool isHit)
    {
        if (raw.Point.TouchState != TouchState.None)
            InputDetected.Raise(raw);
        if (isHit)
        {
            if (raw.Point.HasPointState(TouchState.Down))
                Down.Raise(raw);
            if (raw.Point.HasPointState(TouchState.Pressed))
                Pressed.Raise(raw);
            if (raw.Point.HasPointState(TouchState.Up))
                Up.Raise(raw);
        }
        Updated.Raise(raw);
    }

    private static void Handle(RawInputData raw)
    {
        if (raw.Point.HasPointState(TouchState.Down))
            InputPointHandler.DownHandling(raw);
        if (raw.Point.HasPointState(TouchState.Pressed))
            InputPointHandler.PressedHandling(raw);
        if (raw.Point.HasPointState(TouchState.Up))
            InputPointHandler.UpHandling(raw);
    }

    // Returns the latest touch of the finger. An earlier, quick tap of the same finger may still be in the list.
    private static Touch LatestTouch(int finger)
    {
        var (touches, latest) = (Input.Touches, Input.Touches.Count - 1);
        while (touches[latest].Finger != finger)
            latest--;
        return touches[latest];
    }

    private static TouchPhase PhaseOf(PointerEvent pointer) => pointer.Phase switch
    {
        PointerPhase.Down => TouchPhase.Began,
        PointerPhase.Up => TouchPhase.Ended,
        _ => TouchPhase.Cancelled,
    };
}
