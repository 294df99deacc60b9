namespace Lumora.Story;

/// <summary>One story: an episode or a chat on the phone.</summary>
public sealed class EpisodeConfig : SettingsAsset
{
    [Stored] private string _id = "";
    [Stored] private Person _person;

    public string Id => _id;
    public Person Person => _person;
    public EpisodeConfigEntry? Config => EpisodeConfigs.GetConfig(_id);
    public int SlicesCount => Config?.SliceCount ?? 0;

    /// <summary>The slice that is being played; -1 for the whole story.</summary>
    public int SliceIndex { get; set; } = -1;

    /// <summary>The slice to play next; 0 when all are completed.</summary>
    public int LastUncompletedSliceIndex => Enumerable.Range(0, SlicesCount).FirstOrDefault(slice => !NarrativeDataManager.IsStoryCompleted(this, slice));
}
