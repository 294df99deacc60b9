using Lumora.Merge;

namespace Lumora.Data;

/// <summary>What reaching a level pays.</summary>
public sealed class LevelReward
{
    public LevelCurrencyReward[] CurrencyReward = [];
    public LevelTokenReward[] Tokens = [];

    public HashSet<Currency> Currencies => [.. CurrencyReward.Select(static reward => reward.Type)];
    public int ItemsCount => Tokens.Length + CurrencyReward.Length;
}

public sealed class LevelCurrencyReward : ICurrency
{
    public Currency Type;
    public int Amount;

    Currency ICurrency.Currency => Type;
    int ICurrency.Amount => Amount;
}

public sealed class LevelTokenReward
{
    public TokenType Type;
    public int Level;
    public string? CustomData;
    public int Amount;

    public string IconKey => $"Tokens/{Type}_{Level}";

    public static implicit operator LevelTokenReward((TokenType Type, int Level) token) => new() { Type = token.Type, Level = token.Level };
}
