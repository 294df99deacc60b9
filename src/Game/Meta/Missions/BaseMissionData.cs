using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>One of the player's missions, which is bought first and then completed.</summary>
[ProtoContract]
public sealed class BaseMissionData
{
    [ProtoMember(1)] public string MissionId = "";
    /// <summary>The id of the mission's episode, room task or trend ticket. It is empty when nothing was left to play.</summary>
    [ProtoMember(2)] public string MissionDataId = "";
    [ProtoMember(3)] public MissionPriceData Price = new();
    [ProtoMember(4)] public MissionRewardData Reward = new();
    [ProtoMember(5)] public MissionType MissionType;
    [ProtoMember(6)] public bool IsCompleted;
    [ProtoMember(7)] public bool IsPurchased;
    [ProtoMember(8)] public Room MissionRoom;

    /// <summary>How much of the price the player has, at most all of it. Tokens count when they lie free on the main board.</summary>
    public (int Have, int Need) GetProgressData()
    {
        var (resource, token) = (Price.GameResource, Price.Token);
        if (resource.Currency != Currency.Unknown)
            return (Math.Min(PlayerDataManager.GetQuantity(resource.Currency), resource.Amount), resource.Amount);
        if (token.TokenType == TokenType.Unavailable)
            return (0, 0);
        var free = GameService.MainGameContainer.MergeDataManager.FindAll(token.TokenType, token.Level).Count(static found => found.Modifier is not LockedTokenModifier);
        return (Math.Min(free, token.Amount), token.Amount);
    }
}
