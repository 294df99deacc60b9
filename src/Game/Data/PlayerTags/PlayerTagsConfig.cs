using ProtoBuf;

namespace Lumora.Data;

/// <summary>The tags that tell players apart in the reports.</summary>
public sealed class PlayerTagsConfig : JsonSingletonConfigAsset<PlayerTagsConfig>
{
    [Stored] private List<BasePlayerTagObserverData> _datas = [];

    public static List<BasePlayerTagObserverData> Datas => Instance._datas;
}

/// <summary>The settings of one tag: the condition that gives it, and the one that takes it away.</summary>
public sealed class BasePlayerTagObserverData
{
    public TagData TagData = new();
    public ObserverTriggerData EnableTriggerData = new();
    public ObserverTriggerData DisableTriggerData = new();
}

public sealed class ObserverTriggerData
{
    /// <summary>The name of a condition in <see cref="ObserverTriggerHandlersFactory"/>. If it is empty, there is none.</summary>
    public string TriggerName = "";
    /// <summary>The least number with which the condition holds.</summary>
    public int Count;
    /// <summary>The currency or the kind of order slot that is counted, or "Any" for all orders.</summary>
    public string Unit = "";
    /// <summary>Other tags that the player must have as well.</summary>
    public List<TagData> Dependencies = [];
}

/// <summary>A tag of the player. Name and level together identify it.</summary>
[ProtoContract]
public sealed class TagData
{
    [ProtoMember(1)] public string? TagName;
    [ProtoMember(2)] public int Level;
    /// <summary>Whether the player must earn the tag again at each launch.</summary>
    [ProtoMember(3)] public bool ResetEachSession;

    public bool IsSame(TagData other) => TagName == other.TagName && Level == other.Level;

    public override string ToString() => $"{TagName}:{Level}";
}
