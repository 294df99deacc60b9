using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class PlayerTagsData
{
    /// <summary>The player's tags, in the order in which they were given.</summary>
    [ProtoMember(1)] public List<TagData> Tags = [];
}

/// <summary>Gives the player tags, takes them away, and saves them.</summary>
public sealed class PlayerTagsDataManager : SingletonCloudSavableDataManager<PlayerTagsDataManager, PlayerTagsData>
{
    public static event Action<TagData>? TagAdded, TagRemoved;

    /// <summary>The observers of all tags in the settings.</summary>
    public static Dictionary<TagData, PlayerTagObserver> Observers { get; } = [];

    private static List<TagData> Tags => Instance.Data.Tags;

    /// <summary>Begins to watch all tags. It runs after the managers that their conditions ask.</summary>
    public static void Init()
    {
        Observers.Clear();
        foreach (var data in PlayerTagsConfig.Datas)
        {
            var observer = new PlayerTagObserver(data);
            observer.Init(!data.TagData.ResetEachSession && IsTagReceived(data.TagData));
            Observers.Add(data.TagData, observer);
            Apply(data.TagData, observer.IsEnabled);
            observer.StateChanged += (_, isEnabled) => Apply(data.TagData, isEnabled);
        }
    }

    public static bool IsTagReceived(TagData tag) => Tags.Exists(tag.IsSame);

    private static void Apply(TagData tag, bool isEnabled)
    {
        if (isEnabled == IsTagReceived(tag))
            return;
        if (isEnabled)
            Tags.Add(tag);
        else
            Tags.RemoveAll(tag.IsSame);
        Instance.Save();
        Log.Warning(isEnabled ? $"[Player tags manager] new tag received : {tag}" : $"[Player tags manager] tag removed : {tag}");
        (isEnabled ? TagAdded : TagRemoved).Raise(tag);
    }
}
