namespace Lumora.Localization;

/// <summary>A set of entries with their texts in several languages, for lookups by id. The game's own texts come from the publisher's SDK and do not
/// need it. All entries have the same languages in the same order, and no key or id may occur twice.</summary>
public sealed class Asset : SettingsAsset
{
    public const string DefaultName = "GroupName/KeyName", FileExtension = "l10n";
    public const int Version = 1;

    public int CurrentVersion;
    /// <summary>The language whose text replaces those that are missing or empty.</summary>
    public SystemLanguage DefaultLanguage = SystemLanguage.English_en;
    public List<Entry> Entries = [];

    public static Asset? Instance { get; private set; }

    public List<SystemLanguage> Languages => Entries is [var first, ..] ? [.. first.Languages] : [];
    public List<string> Groups => [.. Grouped.Select(e => e.GroupName!).Distinct()];

    public Dictionary<string, List<int>> GroupsDictionary =>
        Grouped.GroupBy(e => e.GroupName!, e => e.Id).ToDictionary(g => g.Key, g => g.ToList());

    /// <summary>The entries that have a filter, by their group.</summary>
    public Dictionary<string, List<Entry>> GroupsEntryDictionary =>
        Grouped.Where(e => e.Filter != Filter.None).GroupBy(e => e.GroupName!).ToDictionary(g => g.Key, g => g.ToList());

    private static Asset Registered => Instance ?? throw new InvalidOperationException("No localization asset is registered");
    private IEnumerable<Entry> Grouped => Entries.Where(e => !string.IsNullOrEmpty(e.GroupName));

    /// <summary>Makes this the asset for lookups by id. It must be called before <see cref="TextLocalization.RuntimeInitialization"/>.</summary>
    public void Register() => Instance = this;

    public Entry? GetEntry(int id) => Entries.Find(e => e.Id == id);
    public Entry? GetEntry(string key) => Entries.Find(e => e.Key == key);

    /// <summary>Returns the entries of a group. Unlike all other lookups, it ignores letter case.</summary>
    public List<Entry> GroupEntry(string groupName) => [.. Grouped.Where(e => string.Equals(e.GroupName, groupName, StringComparison.OrdinalIgnoreCase))];

    public void AddLanguage(SystemLanguage language) => Entries.ForEach(e => e.Add(language));

    /// <summary>Creates an entry with this asset's languages, and adds it to the registered asset.</summary>
    /// <param name="index">The entry's place in the list. If it lies outside, the entry is added at the end.</param>
    public Entry AddEntry(string? key, string defaultValue, int index)
    {
        var entry = new Entry { GroupName = "", Guid = Chance.NewGuid().ToString(), Version = CurrentVersion };
        entry.Name = entry.Key = key ?? $"{DefaultName}{Math.Abs((long)entry.GetHashCode())}";
        foreach (var language in Entries is [] ? [SystemLanguage.Russian_ru, SystemLanguage.English_en] : Languages)
            entry.Add(language);
        entry.SetTexts(new() { [DefaultLanguage] = defaultValue });

        var entries = Registered.Entries;
        entries.Insert(index < 0 ? entries.Count : Math.Min(index, entries.Count), entry);
        return entry;
    }

    public static void AddDefaultEntry() => Registered.AddEntry(DefaultName, "", -1);

    /// <summary>Removes an entry from the registered asset. If it was the last one, a default entry is added.</summary>
    public static void Remove(Entry entry)
    {
        if (!Registered.Entries.Remove(entry))
            Log.Error("Attempt to remove the element which is not in the list");
        if (Registered.Entries is [])
            AddDefaultEntry();
    }

    /// <param name="indexes">The places of the entries to move, in ascending order.</param>
    /// <param name="newIndex">The new place of the first one, counted without the moved entries.</param>
    public static void SetEntriesIndexes(List<int> indexes, int newIndex)
    {
        if (newIndex < 0)
            return;

        var entries = Registered.Entries;
        var moved = new List<Entry>();
        foreach (var index in Enumerable.Reverse(indexes).Where(i => i >= 0 && i < entries.Count))
        {
            moved.Insert(0, entries[index]);
            entries.RemoveAt(index);
        }
        entries.InsertRange(Math.Min(newIndex, entries.Count), moved);
    }

    protected override void Release() => Entries.Clear();
}
