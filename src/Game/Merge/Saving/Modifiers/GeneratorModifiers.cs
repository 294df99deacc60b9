using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The saved state that tapped and automatic generators have in common.</summary>
public interface IRechargingModifier
{
    int ChargesLeft { get; set; }
    /// <summary>When the generator gets its next charges, in UTC. The latest possible date while it is not recharging.</summary>
    DateTime RechargeTime { get; set; }
    /// <summary>Products that a lesson has chosen for the generator. They come before any that are drawn by chance.</summary>
    List<BaseTokenData>? CustomDropQueue { get; set; }
    /// <summary>How many times the player has skipped the generator's wait. The price of the next skip depends on it.</summary>
    int SkipRechargeCount { get; set; }
    /// <summary>When the player last skipped the generator's wait, in local time.</summary>
    DateTime LastSkipPriceTime { get; set; }
}

public static class DropQueueExtensions
{
    extension(IRechargingModifier modifier)
    {
        public bool HasCustomDrop => modifier.CustomDropQueue is { Count: > 0 };

        public void SetCustomDropQueue(List<BaseTokenData>? queue) => modifier.CustomDropQueue = queue;

        public BaseTokenData? ConsumeNextCustom()
        {
            if (modifier.CustomDropQueue is not [var next, ..] queue)
                return null;
            queue.RemoveAt(0);
            return next;
        }
    }
}

[ProtoContract]
public sealed class ParentTokenModifier : BaseTokenModifier, IRechargingModifier
{
    [ProtoMember(1)] public int ChargesLeft { get; set; }
    [ProtoMember(2)] public DateTime RechargeTime { get; set; } = DateTime.MaxValue;
    /// <summary>When the generator's short pause after a tap ends, in UTC.</summary>
    [ProtoMember(3)] public DateTime LocalRechargeTime { get; set; }
    [ProtoMember(4)] public List<BaseTokenData>? CustomDropQueue { get; set; }
    [ProtoMember(5)] public int SkipRechargeCount { get; set; }
    [ProtoMember(6)] public DateTime LastSkipPriceTime { get; set; }
}

[ProtoContract]
public sealed class AutoParentTokenModifier : BaseTokenModifier, IRechargingModifier
{
    [ProtoMember(1)] public int ChargesLeft { get; set; }
    [ProtoMember(2)] public DateTime RechargeTime { get; set; } = DateTime.MaxValue;
    [ProtoMember(4)] public List<BaseTokenData>? CustomDropQueue { get; set; }
    [ProtoMember(5)] public int SkipRechargeCount { get; set; }
    [ProtoMember(6)] public DateTime LastSkipPriceTime { get; set; }
}

[ProtoContract]
public sealed class DisposableParentTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public int ChargesLeft;
}

[ProtoContract]
public sealed class EaterTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public int Charges;
}
