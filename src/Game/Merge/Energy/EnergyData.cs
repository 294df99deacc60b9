using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The saved energy of one board.</summary>
[ProtoContract]
public sealed class EnergyData
{
    [ProtoMember(1)] public int EnergyAmount;
    /// <summary>When the next unit of energy comes, in UTC. The maximum date while the energy is full.</summary>
    [ProtoMember(2)] public DateTime RecoverDateTime;
    [ProtoMember(3)] public int EnergyPurchaseStep;
    /// <summary>When the raised price of a refill falls again, in local time.</summary>
    [ProtoMember(4)] public DateTime EnergyPurchasePriceResetTime;
    /// <summary>How many refills the player has had for videos today.</summary>
    [ProtoMember(5)] public int AdsRewardsClaimed;
    /// <summary>When the player can next watch a video for a refill, in local time.</summary>
    [ProtoMember(6)] public DateTime NextAdsRewardsTime;
    /// <summary>The bonus that is added to the maximum.</summary>
    [ProtoMember(7)] public int ScaleBonus;
    /// <summary>The share by which the recovery period is shortened, from 0 to 1.</summary>
    [ProtoMember(8)] public float RechargeBonus;
    /// <summary>How many free refills the player has. The largest int stands for no limit.</summary>
    [ProtoMember(9)] public long FreeRecharges;
    /// <summary>The energy spent since the last obstacle came or left. The next one comes after a certain amount.</summary>
    [ProtoMember(10)] public int SpentEnergyCount;
}
