using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>When the pointer is looked at: with the debug labels, or with everything else at the start of the frame.</summary>
public enum UpdateMethod
{
    OnGui = 0,
    Update = 1,
}

/// <summary>
/// Follows the mouse, or one finger at a time, and tells everybody what it does: first those who only watch, then the
/// controls. Presses and releases between two frames are worked off one by one, each at its own place.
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

    /// <summary>Every sample, also one without an event.</summary>
    public static event Action<RawInputData>? Updated;
    /// <summary>Every press, hold and release, wherever it is.</summary>
    public static event Action<RawInputData>? InputDetected;
    /// <summary>These three come only where something lies under the pointer, be it without controls.</summary>
    public static event Action<RawInputData>? Down;
    public static event Action<RawInputData>? Pressed;
    public static event Action<RawInputData>? Up;

    /// <summary>The device's back key, which is Escape on a desktop. Not raised when it puts away a keyboard.</summary>
    public static event Action? BackKeyPressed;

    public static InputManager Instance { get; private set; } = null!;
    public static InputPointHandler InputPointHandler { get; } = new();
    public static InputHoverHandler InputHoverHandler { get; } = new();

    public static UpdateMethod UpdateMethod { get => Instance._updateMethod; set => Instance._updateMethod = value; }
    public static InputPoint InputPoint => Instance._inputPoint;
    public static bool IsMousePresent => Input.IsMousePresent;

    /// <summary>Switching it off drops the press in progress without a word to the controls.</summary>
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

    /// <summary>One of the steps right after the first scene.</summary>
    public static void Init()
    {
        var o = new SceneObject(nameof(InputManager));
        o.KeepAcrossScenes();
        Instance = o.Add<InputManager>();
        InputPointHandler.AddProcessor<IHoldable, HoldableHandler>();
        InputPointHandler.AddProcessor<IPressable, PressableHandler>();
        InputPointHandler.AddProcessor<IClickable, ClickableHandler>();
    }

    /// <summary>Something comes or goes on screen: the press in progress is over, and no click follows.</summary>
    public static void OnTransitionStart() => InputPointHandler.Cancel();

    /// <summary>
    /// For a screen above the whole game, such as an ad: until <see cref="EndCapture"/> only controls hear of the pointer,
    /// not those who watch it, and the back key goes to the given action alone.
    /// </summary>
    public static void Capture(Action backKeyPressed)
    {
        OnTransitionStart();
        _capturedBackKey = backKeyPressed;
    }

    public static void EndCapture() => _capturedBackKey = null;

    /// <summary>Does as if the mouse were there.</summary>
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

    /// <summary>False when nothing was pressed or released since the last frame.</summary>
    private bool FollowEvents()
    {
        var (wheel, events) = (Input.Wheel, Input.Events);
        var any = false;
        for (var i = 0; i < events.Count; i++)
        {
            var pointer = events[i];
            // Fingers are counted while nothing is heard, too.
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
            // A list is let go also when the button on it fails.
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
            // The samples that follow in this frame may hold the release.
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

    // A quick tap of the same finger may still be on its way out.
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
