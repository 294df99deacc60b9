namespace Lumora;

/// <summary>An amount of one currency, such as a price or a reward.</summary>
public interface ICurrency
{
    int Amount { get; }
    Currency Currency { get; }
    CurrencyCategory CurrencyCategory => Currency.GetCategory();
}
