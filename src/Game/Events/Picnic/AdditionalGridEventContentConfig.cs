namespace Lumora.Events;

/// <summary>The pictures and templates of each event with its own board, by the event's id.</summary>
public sealed class AdditionalGridEventContentConfig : SingletonConfigAsset<AdditionalGridEventContentConfig>
{
    [Stored] private SerializedDictionary<string, AdditionalGridEventContent> _contents = [];

    public static SerializedDictionary<string, AdditionalGridEventContent> Contents => Instance._contents;
}
