namespace Lumora.Events;

/// <summary>The pictures and templates of each butterfly event, by the event's id.</summary>
public sealed class MergeCatchEventContentConfig : SingletonConfigAsset<MergeCatchEventContentConfig>
{
    [Stored] private SerializedDictionary<string, MergeCatchEventContent> _contents = [];

    public static SerializedDictionary<string, MergeCatchEventContent> Contents => Instance._contents;
}
