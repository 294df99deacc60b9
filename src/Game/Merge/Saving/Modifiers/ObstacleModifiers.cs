using ProtoBuf;

namespace Lumora.Merge;

[ProtoContract]
[ProtoInclude(601, typeof(CrazyFreezerTokenModifier))]
[ProtoInclude(602, typeof(CrazyVacuumTokenModifier))]
[ProtoInclude(603, typeof(CrazyCanTokenModifier))]
public class ObstacleTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public List<RansomTokenData> RansomTokens = [];
    /// <summary>Today's.</summary>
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
    /// <summary>Since it last shrank.</summary>
    [ProtoMember(1)] public int EnergySpentCount;
}

/// <summary>One of the tokens for which an obstacle leaves.</summary>
[ProtoContract]
public sealed class RansomTokenData
{
    [ProtoMember(1)] public TokenType TokenType;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public bool Completed;

    public bool Equals(TokenType type, int level) => TokenType == type && Level == level;
}
