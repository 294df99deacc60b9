namespace Lumora.Events;

/// <summary>The looks of each butterfly event, by id.</summary>
public sealed class MergeCatchEventContentConfig : SingletonConfigAsset<MergeCatchEventContentConfig>
{
    [Stored] private SerializedDictionary<string, MergeCatchEventContent> _contents = [];

    public static SerializedDictionary<string, MergeCatchEventContent> Contents => Instance._contents;
}
