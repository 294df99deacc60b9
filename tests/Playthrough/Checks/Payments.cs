using Lumora.Data;

namespace Lumora.Playthrough;

/// <summary>Checks that one press pays once: after a payment, another press on the same place must not pay within half a second.</summary>
public sealed class Payments
{
    private const double Pause = 0.5;
    /// <summary>The distance within which two presses are on the same place, as a share of the screen's width.</summary>
    private const float OnePlace = 0.03f;

    private (int Press, double Time, Vector2 Place, string What)? _last;
    private string? _fault;
    private int _presses;
    private Vector2 _place;

    public Payments()
    {
        InputManager.Down += press => (_presses, _place) = (_presses + 1, press.Point.Position);
        PlayerDataManager.CurrencySpent += Note;
    }

    /// <summary>Fails if a double tap has paid twice. Called after each frame.</summary>
    public void Check()
    {
        if (_fault is not null)
            throw new Finding(_fault);
    }

    private void Note(CurrencyTransactionInfo spend)
    {
        var what = $"{spend.Amount} {spend.Currency} for {spend.GamePlacement}";
        if (_last is { } last && _presses != last.Press && Clock.RealTime - last.Time < Pause && Vector2.Distance(_place, last.Place) < Screen.Width * OnePlace)
            _fault ??= $"A double tap at {_place:0} has paid twice: {last.What}, and {Clock.RealTime - last.Time:0.00} s later {what}";
        _last = (_presses, Clock.RealTime, _place, what);
    }
}
