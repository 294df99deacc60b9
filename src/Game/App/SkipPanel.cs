namespace Lumora;

/// <summary>Lets the player skip a scene of a story. The button appears when the player taps anywhere but on the scene's own buttons. After a skip,
/// whoever showed the panel hides it.</summary>
public sealed class SkipPanel : Element
{
    private static SkipPanel? _instance;

    [Stored] private BaseButton _skipButton = null!;
    [Stored] private FadeGroupAnimation _skipButtonAnimation = null!;
    [Stored] private AnimationsSet _slideAnimation = null!;

    private bool _isSkipShowed;
    private float _showTime;
    private IControl[] _excludingControls = [];
    private SceneObject? _includingControlsParent;

    /// <summary>Raised when the player skips the scene. <see cref="Hide"/> removes all handlers.</summary>
    public static event Action? Skipped;

    /// <summary>How long the panel has been shown, in seconds of game time. It must be read before the panel is hidden.</summary>
    public static float ShowingTime => _instance != null ? Clock.Time - _instance._showTime : 0;

    /// <param name="includingControlsParent">The object whose buttons the player can tap without revealing the skip button. If it is null, that holds
    /// for all buttons.</param>
    /// <param name="excludingControls">Controls that reveal the skip button even though they are buttons, such as the area that is tapped for the
    /// next line.</param>
    public static void Show(Action? onSkippedAction, SceneObject? includingControlsParent = null, params IControl[] excludingControls)
    {
        if (_instance == null)
            _instance = UIPool.Get<SkipPanel>("Skip");
        Skipped += onSkippedAction;
        if (_instance != null)
            _instance.ShowInternal(LayerManager.MessageBox, includingControlsParent, excludingControls);
    }

    public static void Hide()
    {
        if (_instance != null)
            UIPool.Release(_instance);
        _instance = null;
        Skipped = null;
    }

    protected override void OnWake() => _skipButton.Click += OnSkipButtonClick;

    // This event comes for every press, even where no control is.
    protected override void OnEnable() => InputManager.InputDetected += OnInput;
    protected override void OnDisable() => InputManager.InputDetected -= OnInput;

    private static void OnSkipButtonClick() => Skipped.Raise();

    private void ShowInternal(int layer, SceneObject? includingControlsParent, IControl[] excludingControls)
    {
        (_showTime, _includingControlsParent, _excludingControls) = (Clock.Time, includingControlsParent, excludingControls);
        Object.SetLayer(layer, withChildren: true);
        // The panel stands nearer to the camera than an input blocker of the same layer.
        if (CameraManager.GetCamera(layer, true) is { } camera)
            Position = camera.Transform.Position + new System.Numerics.Vector3(0, 0, camera.Near + 0.4f);

        _isSkipShowed = false;
        _skipButton.BoxCollider!.Enabled = false;
        _slideAnimation.Hide();
        _skipButtonAnimation.Hide();
        _skipButtonAnimation.DoShow(0).Forget();
    }

    private void OnInput(RawInputData data)
    {
        if (data.Point.HasPointState(TouchState.Down) && !_isSkipShowed && !Array.Exists(data.Controls, KeepsAway))
            Reveal();
    }

    private bool KeepsAway(IControl control) =>
        control is BaseButton && !_excludingControls.Contains(control)
        && (_includingControlsParent == null || _includingControlsParent.AllBelow<IControl>(inactive: false).Contains(control));

    private void Reveal()
    {
        _isSkipShowed = true;
        _skipButton.BoxCollider!.Enabled = true;
        _slideAnimation.DoShow(0).Forget();
    }
}
