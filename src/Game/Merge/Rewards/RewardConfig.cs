using System.Diagnostics.CodeAnalysis;
using Lumora.Data;
using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>A reward of a currency, of tokens, or of both. It is saved with every order.</summary>
[ProtoContract]
public sealed class RewardConfig
{
    [ProtoMember(1)] public CurrencyRewardConfig? Currency;
    [ProtoMember(2)] public TokenRewardConfig? Token;

    [JsonIgnore, MemberNotNullWhen(true, nameof(Currency))] public bool HasCurrencyReward => Currency is { Amount: > 0 };
    [JsonIgnore, MemberNotNullWhen(true, nameof(Token))] public bool HasTokenReward => Token is { Amount: > 0 };

    public void Apply(GamePlacement? placement, CurrencyBarUpdateType? barUpdate)
    {
        ApplyTokenReward();
        ApplyCurrencyReward(placement, barUpdate);
    }

    /// <summary>Puts the tokens into the reward queue of the main board, whichever board is on screen.</summary>
    public void ApplyTokenReward()
    {
        if (HasTokenReward)
            GameService.MainGameContainer.MergeRewardManager.AddRewards(Token.TokenConfig, Token.Amount);
    }

    public void ApplyCurrencyReward(GamePlacement? placement, CurrencyBarUpdateType? barUpdate)
    {
        if (!HasCurrencyReward)
            return;
        if (placement is null || barUpdate is null)
        {
            Log.Warning("Invalid gamePlacement or currencyBarUpdateType!");
            return;
        }
        PlayerDataManager.Receive(Currency.Amount, Currency.Currency, placement.Value, barUpdate.Value);
        MainTopBar.CatchUp(Currency.Currency);
    }

    [ProtoContract]
    public sealed class CurrencyRewardConfig
    {
        [ProtoMember(1)] public Currency Currency;
        [ProtoMember(2)] public int Amount;
    }

    [ProtoContract]
    public sealed class TokenRewardConfig
    {
        [ProtoMember(1)] public TokenConfig TokenConfig = new();
        [ProtoMember(2)] public int Amount;
    }

    /// <summary>A token that has not been created yet. The reward queue consists of these. They are compared by value.</summary>
    [ProtoContract]
    public sealed record TokenConfig
    {
        [ProtoMember(1)] public TokenType TokenType;
        [ProtoMember(2)] public int TokenLevel;
        [ProtoMember(3)] public string? CustomData;

        public TokenConfig() { }
        public TokenConfig(TokenType type, int level, string? customData = null) => (TokenType, TokenLevel, CustomData) = (type, level, customData);
    }
}
