namespace Lumora.Events;

/// <summary>The pictures and templates of each basketball event, by the event's id.</summary>
public sealed class SpawnThrowEventContentConfig : SingletonConfigAsset<SpawnThrowEventContentConfig>
{
    [Stored] private SerializedDictionary<string, SpawnThrowEventContent> _contents = [];

    public static SerializedDictionary<string, SpawnThrowEventContent> Contents => Instance._contents;
}
