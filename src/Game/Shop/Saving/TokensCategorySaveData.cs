using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>The token sale of one board, which changes at fixed times of the day.</summary>
[ProtoContract]
public sealed class TokensCategorySaveData
{
    /// <summary>The local time at which the sale next changes by itself.</summary>
    [ProtoMember(1)] public DateTime RefreshTime;
    /// <summary>How often the player has changed the sale for gems since it last changed by itself.</summary>
    [ProtoMember(2)] public int RefreshedTimes;
    [ProtoMember(3)] public List<TokenSlotData> SlotDatas = [];
    /// <summary>All tokens that the sale has offered since it last changed by itself.</summary>
    [ProtoMember(4)] public List<TokenSlotData> SlotsCache = [];

    public bool ContainsCached(TokensSaleConfig.TokenInfo token) => SlotsCache.Exists(slot => slot.Equals(token.TokenType, token.Level));
}

[ProtoContract]
public sealed class TokenSlotData
{
    [ProtoMember(1)] public int Index;
    [ProtoMember(2)] public TokenType TokenType;
    [ProtoMember(3)] public int TokenLevel;
    [ProtoMember(4)] public Currency CurrencyType;
    [ProtoMember(5)] public int Price;
    [ProtoMember(6)] public bool IsSold;
    [ProtoMember(7)] public int PurchasedCount;

    /// <summary>Whether no token fitted the slot's prices. Such a slot counts as sold out.</summary>
    public bool IsEmpty => TokenLevel < 1;

    public bool Equals(TokenType type, int level) => TokenType == type && TokenLevel == level;
}
