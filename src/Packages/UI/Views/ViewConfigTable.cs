using Engine;

namespace Velmoran.UI;

/// <summary>The settings of all views of one kind, an entry for each class. A view that stands in no table cannot be opened.</summary>
public sealed class ViewConfigTable : SettingsAsset
{
    [Stored] private List<ViewConfig> _views = [];

    public IReadOnlyList<ViewConfig> Views => _views;

    /// <param name="kind">"Page", "Popup" or "MessageBox".</param>
    public static ViewConfigTable? Load(string kind) => Resources.Load<ViewConfigTable>($"UI/Configs/{kind}");

    /// <summary>Returns where each class of the kind is loaded from. An entry whose class does not exist is logged and left out.</summary>
    public static Dictionary<Type, string> PathsOf<T>() where T : RegisteredView<T>, IViewKind
    {
        var (kind, paths) = (T.Kind.Name, new Dictionary<Type, string>());
        foreach (var view in Load(kind)?.Views ?? [])
            if (KnownTypes.Find(view.Name, typeof(T)) is [var type, ..])
                paths.Add(type, view.Path ?? $"UI/{kind}/{view.Name}");
            else
                Log.Error($"[{kind}] The table of views names {view.Name}, which is none");
        return paths;
    }

    public ViewConfig? Find(Type view) => _views.Find(v => v.Name == view.Name);
}
