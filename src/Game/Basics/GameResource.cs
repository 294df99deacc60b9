namespace Lumora;

/// <summary>An amount of one currency. In settings it can be written as [30, "Gems"].</summary>
public struct GameResource(int amount, Currency currency) : ICurrency
{
    [Stored] private int _amount = amount;
    [Stored] private Currency _currency = currency;

    public readonly int Amount => _amount;
    public readonly Currency Currency => _currency;
    public readonly CurrencyCategory CurrencyCategory => _currency.GetCategory();
}
