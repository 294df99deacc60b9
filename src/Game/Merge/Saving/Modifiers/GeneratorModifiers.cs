using ProtoBuf;

namespace Lumora.Merge;

/// <summary>What the tapped and the automatic generator both remember.</summary>
public interface IRechargingModifier
{
    int ChargesLeft { get; set; }
    /// <summary>UTC. The maximum date while no recharge runs.</summary>
    DateTime RechargeTime { get; set; }
    /// <summary>Comes out before anything random.</summary>
    List<BaseTokenData>? CustomDropQueue { get; set; }
    /// <summary>Selects the price of the next skip.</summary>
    int SkipRechargeCount { get; set; }
    /// <summary>Local time.</summary>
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
    /// <summary>The end of the short pause after a tap, UTC.</summary>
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
