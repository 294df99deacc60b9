namespace Lumora.Heroine;

/// <summary>Parts that are given and put on together.</summary>
public sealed class SkinSetData : SettingsAsset
{
    [Stored] private List<BaseSkinItemData> _items = [];

    public IReadOnlyList<BaseSkinItemData> Items => _items;
}
