namespace Lumora.Merge;

/// <summary>The price of sorting the board. Without a currency it is free.</summary>
public sealed class SortingConfig
{
    [Stored] private Currency _currency;
    [Stored] private int _price;

    public Currency Currency => _currency;
    public int Price => _price;

    /// <summary>Returns the currency of the price on this board. An event's board takes its own energy.</summary>
    public Currency CurrencyOn(GameContainer board) => _currency == Currency.Energy && !board.IsMain ? Currency.EventEnergy : _currency;
}
