namespace Lumora;

/// <summary>Keeps a label up to date with the time that a timer has left.</summary>
public sealed class CountdownLabel
{
    private Timer? _timer;
    private Text _text = null!;
    private ShownTime _shownTime;

    /// <summary>Follows this timer only, until <see cref="Leave"/> is called. If the timer is null, the label does not change.</summary>
    public void Follow(Timer? timer, Text text)
    {
        Leave();
        if (timer is null)
            return;
        (_timer, _text, _shownTime) = (timer, text, default);
        timer.Tick += Show;
        Show(timer.TimeLeft);
    }

    public void Leave()
    {
        _timer?.Tick -= Show;
        _timer = null;
    }

    private void Show(TimeSpan left)
    {
        if (_shownTime.Changes(left))
            _text.Value = left.ToTimerText();
    }
}
