namespace Lumora.Heroine;

/// <summary>The sets of looks that can be found by their ids, and the default set.</summary>
public sealed class SkinSetStorage : SettingsAsset
{
    [Stored] private List<SkinSetData> _items = [];
    [Stored] private SkinSetData _default = new();

    public IReadOnlyList<SkinSetData> Items => _items;
    public SkinSetData Default => _default;
}
