using Engine;

namespace Velmoran.UI;

/// <summary>The settings of all views of one kind, a line for each class.</summary>
public sealed class ViewConfigTable : SettingsAsset
{
    [Stored] private List<ViewConfig> _views = [];

    public IReadOnlyList<ViewConfig> Views => _views;

    public ViewConfig? Find(Type view) => _views.Find(v => v.Name == view.Name);
}
