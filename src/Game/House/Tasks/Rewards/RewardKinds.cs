/*
 * Defines the kinds of reward a room can pay. RoomRewards tells them apart by type and reads their
 * fields to pay them, while Name and RewardId only describe them.
 */
using Lumora.Merge;

namespace Lumora.House;

/// <summary>
/// The loot id doubles as RewardId, unless a kind overrides it because other fields say better what
/// is given.
/// </summary>
public abstract class RewardWithId : BaseReward
{
    [Stored] private string _lootId = "";

    public string LootId { get => _lootId; set => _lootId = value; }
    public override string RewardId => LootId;
}

/// <summary>A ticket for the trend game.</summary>
public sealed class TikTokReward : RewardWithId
{
    public override string Name => "tiktok";
}

/// <summary>The box that a room pays. The room is completed only when the box has been paid.</summary>
public sealed class RoomReward : RewardWithId
{
    public override string Name => "roombox";
}

public sealed class MiniGameReward : RewardWithId
{
    public override string Name => "minigame";
}

public sealed class TokenReward : RewardWithId
{
    [Stored] private TokenType _type;
    [Stored] private int _level;

    public TokenType Type => _type;
    public int Level => _level;
    public override string Name => "token";
    /// <summary>
    /// Level 3 gives the type's name followed by "_3". The loot id is left out here, but still goes
    /// along when the token is paid.
    /// </summary>
    public override string RewardId => $"{_type}_{_level}";
}

public sealed class CurrencyReward : RewardWithId
{
    [Stored] private Currency _currency;
    [Stored] private int _amount;

    public Currency Currency => _currency;
    public int Amount => _amount;
    public override string Name => "currency";
    /// <summary>
    /// An amount of 50 gives the currency's name followed by "_50".
    /// </summary>
    public override string RewardId => $"{_currency}_{_amount}";
}
