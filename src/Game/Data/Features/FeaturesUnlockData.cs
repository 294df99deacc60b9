using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class FeaturesUnlockData
{
    /// <summary>The features that wait for the next day.</summary>
    [ProtoMember(1)] public List<NextDaySessionTriggersData> Datas = [];
    [ProtoMember(2)] public HashSet<string> UnlockedFeatures = [];
}

[ProtoContract]
public sealed class NextDaySessionTriggersData
{
    [ProtoMember(1)] public string FeatureName = "";
    /// <summary>The time at which the feature's other conditions were met, in Unix seconds.</summary>
    [ProtoMember(2)] public long StartTime;
}
