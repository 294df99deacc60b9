namespace Lumora.Events;

/// <summary>The looks of each event with a board of its own, by id.</summary>
public sealed class AdditionalGridEventContentConfig : SingletonConfigAsset<AdditionalGridEventContentConfig>
{
    [Stored] private SerializedDictionary<string, AdditionalGridEventContent> _contents = [];

    public static SerializedDictionary<string, AdditionalGridEventContent> Contents => Instance._contents;
}
