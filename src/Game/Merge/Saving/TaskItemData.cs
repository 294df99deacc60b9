using Lumora.House;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>A token that an order asks for.</summary>
[ProtoContract]
public sealed class TaskItemData
{
    [ProtoMember(1)] public TokenType TokenType;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public string? CustomData;
    [ProtoMember(4)] public bool IsForceCompleted;

    public TaskItemData() { }

    public TaskItemData(TaskItemData other) =>
        (TokenType, Level, CustomData, IsForceCompleted) = (other.TokenType, other.Level, other.CustomData, other.IsForceCompleted);

    public bool Equals(TaskItemData? other) => other is not null && TokenType == other.TokenType && Level == other.Level;

    public static implicit operator TaskItemData(TokenReward reward) => new() { TokenType = reward.Type, Level = reward.Level, CustomData = reward.LootId };
    public static implicit operator TaskItemData(TokenInfo token) => new() { TokenType = token.Type, Level = token.Level };
}
