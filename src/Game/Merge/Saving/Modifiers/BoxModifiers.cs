using ProtoBuf;

namespace Lumora.Merge;

public enum LootBoxTokenState { Default = 0, Opening = 1, Opened = 2, Recharging = 3 }

[ProtoContract]
public sealed class LootBoxTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public LootBoxTokenState State;
    /// <summary>When the chest will have opened, in UTC.</summary>
    [ProtoMember(2)] public DateTime OpenTime;
    [ProtoMember(3)] public BaseTokenData[] TokensToSpawn = [];
    [ProtoMember(4)] public int CurrentSpawnIndex;
    /// <summary>How many times the empty chest has been refilled.</summary>
    [ProtoMember(5)] public int RechargeTimes;
    /// <summary>When the refilling of the empty chest ends, in UTC.</summary>
    [ProtoMember(6)] public DateTime RechargedTime;
}

[ProtoContract]
public sealed class PowerupBoxTokenModifier : BaseTokenModifier, IBoosterModifier
{
    [ProtoMember(1)] public int ChargesLeft;
}

[ProtoContract]
public sealed class PickTokenBoxModifier : BaseTokenModifier
{
    /// <summary>The level of the tokens that the pick box offers.</summary>
    [ProtoMember(1)] public int Property;
    /// <summary>The tokens that the pick box offers. They are saved once drawn, so that closing and opening the box does not change them.</summary>
    [ProtoMember(2)] public List<BaseTokenData> PickingItems = [];
}
