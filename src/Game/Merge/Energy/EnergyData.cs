using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The saved energy of one board.</summary>
[ProtoContract]
public sealed class EnergyData
{
    [ProtoMember(1)] public int EnergyAmount;
    /// <summary>When the next unit comes, UTC. The maximum date while the energy is full.</summary>
    [ProtoMember(2)] public DateTime RecoverDateTime;
    [ProtoMember(3)] public int EnergyPurchaseStep;
    /// <summary>Local time.</summary>
    [ProtoMember(4)] public DateTime EnergyPurchasePriceResetTime;
    /// <summary>Today's.</summary>
    [ProtoMember(5)] public int AdsRewardsClaimed;
    /// <summary>Local time.</summary>
    [ProtoMember(6)] public DateTime NextAdsRewardsTime;
    /// <summary>Added to the maximum.</summary>
    [ProtoMember(7)] public int ScaleBonus;
    /// <summary>The share by which the period is shorter.</summary>
    [ProtoMember(8)] public float RechargeBonus;
    /// <summary>The largest int stands for no limit.</summary>
    [ProtoMember(9)] public long FreeRecharges;
    /// <summary>Counted for the obstacles, which come after so much.</summary>
    [ProtoMember(10)] public int SpentEnergyCount;
}
