namespace Lumora.Events;

/// <summary>Shows in a popup how long the flower event still runs, and tells the popup when it is over.</summary>
internal sealed class CurrencyFarmingEventCountdown
{
    private Timer? _timer;
    private Text? _text;
    private Action? _over;

    public void Follow(Text text, Action over)
    {
        (_timer, _text, _over) = (CurrencyFarmingEventDataManager.Timer, text, over);
        OnTick(CurrencyFarmingEventDataManager.TimeLeft);
        if (_timer != null)
            _timer.Tick += OnTick;
        CurrencyFarmingEventDataManager.EventFinished += OnOver;
    }

    public void Leave()
    {
        if (_timer != null)
            _timer.Tick -= OnTick;
        CurrencyFarmingEventDataManager.EventFinished -= OnOver;
        (_timer, _text, _over) = (null, null, null);
    }

    private void OnTick(TimeSpan timeLeft) => _text!.Value = timeLeft.ToTimerText();
    private void OnOver() => _over!();
}
