namespace Lumora.Events;

/// <summary>The looks of each basketball event, by id.</summary>
public sealed class SpawnThrowEventContentConfig : SingletonConfigAsset<SpawnThrowEventContentConfig>
{
    [Stored] private SerializedDictionary<string, SpawnThrowEventContent> _contents = [];

    public static SerializedDictionary<string, SpawnThrowEventContent> Contents => Instance._contents;
}
