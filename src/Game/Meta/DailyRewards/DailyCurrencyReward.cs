namespace Lumora.Meta;

/// <summary>An amount of one currency, for a day's visit or challenge. Settings may write it as ["Gems", 5].</summary>
public sealed class DailyCurrencyReward : ICurrency
{
    public Currency Type;
    public int Amount;

    int ICurrency.Amount => Amount;
    public Currency Currency => Type;
}
