namespace Lumora.Tutorials;

/// <summary>
/// The hints of one view. When the player has done nothing for a while, the first hint that applies is shown, and any action of the player
/// hides it. One object serves all openings of the view.
/// </summary>
public abstract class BaseSoftTutorial
{
    /// <summary>How far below the middle of a button the hand has to stand to leave the button's label readable, in units of the world.</summary>
    protected const float BelowLabel = 0.4f;

    private readonly Alarm _delay;
    private BaseSoftTutorialAction? _tutorialAction;
    private bool _isStarted;

    protected BaseSoftTutorial() => _delay = new(ShowHint);

    /// <summary>Whether hints may be shown now. It is asked when the view has come to the front.</summary>
    public virtual bool CanStart => true;

    /// <summary>The builders of all hints, the most useful first. They are asked each time, and return null while theirs does not apply.</summary>
    protected abstract Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    /// <summary>Whether any touch hides the hint. The delay then starts again when the finger is lifted.</summary>
    protected bool RestartOnInputDown { get; init; }
    /// <summary>Whether a click on any button hides the hint and starts the delay again.</summary>
    protected bool RestartOnButtonClick { get; init; }
    /// <summary>Whether the delay starts together with the hints. Otherwise <see cref="Continue"/> starts it.</summary>
    protected bool AutoStart { get; set; } = true;

    public void Start()
    {
        if (_isStarted)
            return;
        _isStarted = true;
        Subscribe();
        if (AutoStart)
            Continue();
    }

    public void Stop()
    {
        if (!_isStarted)
            return;
        _isStarted = false;
        StopAction();
        UnSubscribe();
    }

    /// <summary>Hides the hint and starts the delay again.</summary>
    public void Restart()
    {
        Pause();
        Continue();
    }

    /// <summary>Hides the hint. No other one comes until <see cref="Continue"/>.</summary>
    public void Pause()
    {
        if (_isStarted)
            StopAction();
    }

    /// <summary>Starts the delay again. A hint that is shown stays.</summary>
    public void Continue()
    {
        if (_isStarted)
            _delay.Set(SoftTutorialConfig.GetDelay(this));
    }

    protected virtual void Subscribe()
    {
        if (RestartOnInputDown)
            InputManager.InputDetected += OnInput;
        if (RestartOnButtonClick)
            BaseButton.StaticClick += OnButtonClick;
    }

    protected virtual void UnSubscribe()
    {
        InputManager.InputDetected -= OnInput;
        BaseButton.StaticClick -= OnButtonClick;
    }

    protected virtual void ShowHint()
    {
        if (_tutorialAction is not null)
            return;
        // The hint waits while input is blocked or a finger is down.
        if (!BoardTutorialRunner.IsCalm())
        {
            Continue();
            return;
        }
        foreach (var builder in ActionsList)
            if (Build(builder) is { } action)
            {
                PerformAction(action);
                return;
            }
    }

    /// <summary>A hint that points at a target, or null if the target is hidden or missing.</summary>
    protected static BaseSoftTutorialAction? PointAt(Component? target, float below = 0) =>
        target != null && target.Object.Active ? new DoPointAction(target.Transform, below) : null;

    private BaseSoftTutorialAction? Build(Func<BaseSoftTutorialAction?> builder)
    {
        try
        {
            return builder();
        }
        catch (Exception e)
        {
            Log.Exception(e, GetType().Name);
            return null;
        }
    }

    private void PerformAction(BaseSoftTutorialAction action)
    {
        _tutorialAction = action;
        action.Lost += Restart;
        action.RunAction();
    }

    private void StopAction()
    {
        _delay.Cancel();
        var action = _tutorialAction;
        _tutorialAction = null;
        action?.Stop();
    }

    // Touches count wherever they are: one that ends beside everything must start the delay again, too.
    private void OnInput(RawInputData input)
    {
        if (input.Point.HasPointState(TouchState.Down))
            Pause();
        if (input.Point.HasPointState(TouchState.Up))
            Continue();
    }

    private void OnButtonClick(BaseButton button) => Restart();
}
