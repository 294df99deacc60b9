namespace Lumora.Localization;

/// <summary>
/// Entries with their texts in several languages, for lookups by id. The game's own texts come from the publisher's
/// SDK and need none. Every entry holds the same languages in the same order, and no key or id stands twice.
/// </summary>
public sealed class Asset : SettingsAsset
{
    public const string DefaultName = "GroupName/KeyName", FileExtension = "l10n";
    public const int Version = 1;

    public int CurrentVersion;
    /// <summary>Its text stands in for those that are missing or empty.</summary>
    public SystemLanguage DefaultLanguage = SystemLanguage.English_en;
    public List<Entry> Entries = [];

    public static Asset? Instance { get; private set; }

    public List<SystemLanguage> Languages => Entries is [var first, ..] ? [.. first.Languages] : [];
    public List<string> Groups => [.. Grouped.Select(e => e.GroupName!).Distinct()];

    public Dictionary<string, List<int>> GroupsDictionary =>
        Grouped.GroupBy(e => e.GroupName!, e => e.Id).ToDictionary(g => g.Key, g => g.ToList());

    /// <summary>Only the entries that have a filter.</summary>
    public Dictionary<string, List<Entry>> GroupsEntryDictionary =>
        Grouped.Where(e => e.Filter != Filter.None).GroupBy(e => e.GroupName!).ToDictionary(g => g.Key, g => g.ToList());

    private static Asset Registered => Instance ?? throw new InvalidOperationException("No localization asset is registered");
    private IEnumerable<Entry> Grouped => Entries.Where(e => !string.IsNullOrEmpty(e.GroupName));

    /// <summary>For lookups by id, do it before <see cref="TextLocalization.RuntimeInitialization"/>.</summary>
    public void Register() => Instance = this;

    public Entry? GetEntry(int id) => Entries.Find(e => e.Id == id);
    public Entry? GetEntry(string key) => Entries.Find(e => e.Key == key);

    /// <summary>The one lookup that ignores letter case.</summary>
    public List<Entry> GroupEntry(string groupName) => [.. Grouped.Where(e => string.Equals(e.GroupName, groupName, StringComparison.OrdinalIgnoreCase))];

    public void AddLanguage(SystemLanguage language) => Entries.ForEach(e => e.Add(language));

    /// <summary>Makes an entry with this asset's languages and puts it into the registered one.</summary>
    /// <param name="index">Outside the list it means the end.</param>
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

    /// <summary>The list never stays empty.</summary>
    public static void Remove(Entry entry)
    {
        if (!Registered.Entries.Remove(entry))
            Log.Error("Attempt to remove the element which is not in the list");
        if (Registered.Entries is [])
            AddDefaultEntry();
    }

    /// <param name="indexes">In ascending order.</param>
    /// <param name="newIndex">Counts in the list without the moved entries.</param>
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
