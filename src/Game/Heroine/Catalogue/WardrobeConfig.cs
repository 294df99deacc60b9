namespace Lumora.Heroine;

public enum SuitType { Casual = 0, Party = 1, Sport = 2, Special = 3 }

/// <summary>The outfits by their kinds, as the wardrobe sorts them.</summary>
public sealed class WardrobeConfig : SettingsAsset
{
    [Stored] private List<BaseSkinItemData> _casualItems = [];
    [Stored] private List<BaseSkinItemData> _sportItems = [];
    [Stored] private List<BaseSkinItemData> _partyItems = [];
    [Stored] private List<BaseSkinItemData> _specialItems = [];

    private Dictionary<string, SuitType>? _cache;

    public IReadOnlyList<BaseSkinItemData> CasualItems => _casualItems;
    public IReadOnlyList<BaseSkinItemData> SportItems => _sportItems;
    public IReadOnlyList<BaseSkinItemData> PartyItems => _partyItems;
    public IReadOnlyList<BaseSkinItemData> SpecialItems => _specialItems;

    public IReadOnlyList<BaseSkinItemData>? GetSuitTypeItems(SuitType type) => type switch
    {
        SuitType.Casual => CasualItems,
        SuitType.Sport => SportItems,
        SuitType.Party => PartyItems,
        SuitType.Special => SpecialItems,
        _ => null,
    };

    /// <summary>The kind of an outfit. Casual for an outfit that no list has.</summary>
    public SuitType GetSuitCategory(string id) => (_cache ??= FileOutfits()).GetValueOrDefault(id, SuitType.Casual);

    private Dictionary<string, SuitType> FileOutfits()
    {
        var kinds = new Dictionary<string, SuitType>();
        // An outfit belongs to the first list that has it. Sport comes before party.
        foreach (var type in (SuitType[])[SuitType.Casual, SuitType.Sport, SuitType.Party, SuitType.Special])
            foreach (var item in GetSuitTypeItems(type)!)
                kinds.TryAdd(item.Skin, type);
        return kinds;
    }
}
