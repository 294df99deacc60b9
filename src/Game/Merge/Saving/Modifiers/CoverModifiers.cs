using ProtoBuf;

namespace Lumora.Merge;

// States that lie over a token of any kind and keep it from the player.

[ProtoContract]
public sealed class HiddenTokenModifier : BaseTokenModifier;

[ProtoContract]
public sealed class BoxedTokenModifier : BaseTokenModifier;

/// <summary>The saved state of a token in a web.</summary>
[ProtoContract]
public sealed class LockedTokenModifier : BaseTokenModifier
{
    /// <summary>Whether the web can be removed without merging an equal token onto it.</summary>
    [ProtoMember(1)] public bool IsRemovable;
}

[ProtoContract]
public sealed class PlayerLevelLockTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public int Level;
}

public interface IBubbleTokenModifier
{
    DateTime PopTime { get; set; }
}

[ProtoContract]
public sealed class BubbleTokenModifier : BaseTokenModifier, IBubbleTokenModifier
{
    [ProtoMember(1, Name = "_popTime")] public DateTime PopTime { get; set; } = DateTime.MaxValue;
}

[ProtoContract]
public sealed class DustBubbleTokenModifier : BaseTokenModifier, IBubbleTokenModifier
{
    [ProtoMember(1, Name = "_popTime")] public DateTime PopTime { get; set; } = DateTime.MaxValue;
    /// <summary>The whole time from the bubble's appearance until it opens, in seconds.</summary>
    [ProtoMember(2)] public int TotalTime { get; set; }
}

[ProtoContract]
public sealed class IceCubeTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public int EnergySpentCount;
    [ProtoMember(2)] public TokenType TokenType;
    [ProtoMember(3)] public int LastLevel;
}
