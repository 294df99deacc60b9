using ProtoBuf;

namespace Lumora.Merge;

[ProtoContract]
[ProtoInclude(601, typeof(CrazyFreezerTokenModifier))]
[ProtoInclude(602, typeof(CrazyVacuumTokenModifier))]
[ProtoInclude(603, typeof(CrazyCanTokenModifier))]
public class ObstacleTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public List<RansomTokenData> RansomTokens = [];
    /// <summary>How often the obstacle has acted today.</summary>
    [ProtoMember(2)] public int SpentCharges;
    [ProtoMember(3)] public DateTime ChargeSpentLastTime;
}

[ProtoContract]
public sealed class CrazyFreezerTokenModifier : ObstacleTokenModifier;

[ProtoContract]
public sealed class CrazyVacuumTokenModifier : ObstacleTokenModifier;

[ProtoContract]
public sealed class CrazyCanTokenModifier : ObstacleTokenModifier;

[ProtoContract]
public sealed class ObstacleWasteTokenModifier : BaseTokenModifier
{
    /// <summary>The energy that the player has spent on the waste since it last lost a level.</summary>
    [ProtoMember(1)] public int EnergySpentCount;
}

/// <summary>One of the tokens that an obstacle must be given before it leaves.</summary>
[ProtoContract]
public sealed class RansomTokenData
{
    [ProtoMember(1)] public TokenType TokenType;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public bool Completed;

    public bool Equals(TokenType type, int level) => TokenType == type && Level == level;
}
