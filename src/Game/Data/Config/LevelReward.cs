/*
 * Holds what a level gives the player, as currency entries and token entries in two separate
 * arrays. Both kinds of entry take their text colours from TokenHelper.
 */
using Lumora.Merge;

namespace Lumora.Data;

public sealed class LevelReward
{
    public LevelCurrencyReward[] CurrencyReward = [];
    public LevelTokenReward[] Tokens = [];

    /// <summary>
    /// The set is built anew on each read. Two entries of one currency give one element here, but
    /// count as two in ItemsCount.
    /// </summary>
    public HashSet<Currency> Currencies => [.. CurrencyReward.Select(static reward => reward.Type)];
    public int ItemsCount => Tokens.Length + CurrencyReward.Length;
}

public sealed class LevelCurrencyReward : ICurrency
{
    public Currency Type;
    public int Amount;

    Currency ICurrency.Currency => Type;
    int ICurrency.Amount => Amount;

    public (Color32 color, Color32 outline) GetTextColor() => Type switch
    {
        Currency.Bucks => TokenHelper.BucksColor,
        Currency.Gems => TokenHelper.GemsColor,
        Currency.Stars => TokenHelper.StarsColor,
        Currency.Energy or Currency.EventEnergy or Currency.EventExp => TokenHelper.EnergyColor,
        _ => TokenHelper.RegularColor,
    };
}

public sealed class LevelTokenReward
{
    public TokenType Type;
    public int Level;
    public string? CustomData;
    public int Amount;

    public string IconKey => $"Tokens/{Type}_{Level}";

    /// <summary>
    /// Only type and level are set, so Amount stays 0 and CustomData null until they are assigned.
    /// </summary>
    public static implicit operator LevelTokenReward((TokenType Type, int Level) token) => new() { Type = token.Type, Level = token.Level };

    public (Color32 color, Color32 outline) GetTextColor() => TokenHelper.GetTextColors(Type);
}
