namespace Lumora.Events;

/// <summary>Shows in a popup how much time the flower event has left, and tells the popup when the event has ended.</summary>
internal sealed class CurrencyFarmingEventCountdown
{
    private readonly CountdownLabel _label = new();
    private Action? _over;

    public void Follow(Text text, Action over)
    {
        _over = over;
        _label.Follow(CurrencyFarmingEventDataManager.Timer, text);
        CurrencyFarmingEventDataManager.EventFinished += OnOver;
    }

    public void Leave()
    {
        _label.Leave();
        CurrencyFarmingEventDataManager.EventFinished -= OnOver;
    }

    private void OnOver() => _over!();
}
