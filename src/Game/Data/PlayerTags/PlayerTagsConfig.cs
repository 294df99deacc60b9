using ProtoBuf;

namespace Lumora.Data;

/// <summary>What players are told apart by in the reports.</summary>
public sealed class PlayerTagsConfig : JsonSingletonConfigAsset<PlayerTagsConfig>
{
    [Stored] private List<BasePlayerTagObserverData> _datas = [];

    public static List<BasePlayerTagObserverData> Datas => Instance._datas;
}

/// <summary>A tag, what gives it, and what takes it back.</summary>
public sealed class BasePlayerTagObserverData
{
    public TagData TagData = new();
    public ObserverTriggerData EnableTriggerData = new();
    public ObserverTriggerData DisableTriggerData = new();
}

public sealed class ObserverTriggerData
{
    /// <summary>A name of <see cref="ObserverTriggerHandlersFactory"/>, or nothing.</summary>
    public string TriggerName = "";
    /// <summary>From here on it holds.</summary>
    public int Count;
    /// <summary>A currency, or a kind of order slot, or "Any" for all orders.</summary>
    public string Unit = "";
    /// <summary>She must have all of these too.</summary>
    public List<TagData> Dependencies = [];
}

/// <summary>Name and level together tell a tag from others.</summary>
[ProtoContract]
public sealed class TagData
{
    [ProtoMember(1)] public string? TagName;
    [ProtoMember(2)] public int Level;
    /// <summary>It must be earned again at each launch.</summary>
    [ProtoMember(3)] public bool ResetEachSession;

    public bool IsSame(TagData other) => TagName == other.TagName && Level == other.Level;

    public override string ToString() => $"{TagName}:{Level}";
}
