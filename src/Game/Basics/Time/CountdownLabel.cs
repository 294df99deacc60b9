namespace Lumora;

/// <summary>Keeps a label at what a timer has left.</summary>
public sealed class CountdownLabel
{
    private Timer? _timer;
    private Text _text = null!;
    private ShownTime _shownTime;

    /// <summary>This one alone, until <see cref="Leave"/>. Without a timer the label stays as it is.</summary>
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
