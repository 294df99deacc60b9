namespace Lumora.Events;

/// <summary>The look of the event's entry in the order strip, with its time left.</summary>
public class BaseAdditionalGridEventTaskElementContent : Component
{
    [Stored] private Text _timerText = null!;

    public void Init()
    {
        OnTimerTicked(AdditionalGridEventDataManager.TimeLeft);
        AdditionalGridEventDataManager.TimerTicked += OnTimerTicked;
    }

    public void OnReleased() => AdditionalGridEventDataManager.TimerTicked -= OnTimerTicked;

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();
}
