namespace Lumora.Tutorials;

/// <summary>
/// The hints of one view. When the player has done nothing for a while, she is shown the first one that applies; whatever
/// she does takes it away. There is one object for all openings of the view.
/// </summary>
public abstract class BaseSoftTutorial
{
    /// <summary>From the middle of a button to below its label.</summary>
    protected const float BelowLabel = 0.4f;

    private readonly Alarm _delay;
    private BaseSoftTutorialAction? _tutorialAction;
    private bool _isStarted;

    protected BaseSoftTutorial() => _delay = new(ShowHint);

    /// <summary>Asked when the view has come to the front.</summary>
    public virtual bool CanStart => true;

    /// <summary>The most useful one first. Each is asked anew every time, and gives nothing while it does not apply.</summary>
    protected abstract Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    /// <summary>Any touch takes the hint away, and letting go starts the time again.</summary>
    protected bool RestartOnInputDown { get; init; }
    /// <summary>So does a click on any button.</summary>
    protected bool RestartOnButtonClick { get; init; }
    /// <summary>The time runs from the start on.</summary>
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

    /// <summary>Takes the hint away, and starts the time again.</summary>
    public void Restart()
    {
        Pause();
        Continue();
    }

    /// <summary>Takes the hint away. None comes until the time is started again.</summary>
    public void Pause()
    {
        if (_isStarted)
            StopAction();
    }

    /// <summary>Starts the time again. A hint on show stays.</summary>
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
        // A tap would reach nothing, or a finger is down already.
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

    /// <summary>None when it is not to be seen.</summary>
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

    // Wherever the touch is: one that ends beside everything must not leave her without hints.
    private void OnInput(RawInputData input)
    {
        if (input.Point.HasPointState(TouchState.Down))
            Pause();
        if (input.Point.HasPointState(TouchState.Up))
            Continue();
    }

    private void OnButtonClick(BaseButton button) => Restart();
}
