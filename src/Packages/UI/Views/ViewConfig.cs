using Engine;

namespace Velmoran.UI;

/// <summary>How the views of one class are loaded, opened and kept.</summary>
public sealed class ViewConfig
{
    [Stored] private string _view = "";
    [Stored] private string? _path;
    [Stored] private ActiveBehaviour _activeBehaviour = ActiveBehaviour.ActiveOnShow;
    [Stored] private bool _unloadOnClose = true;
    [Stored] private bool _preload;
    [Stored] private OpenAbilityBehaviour? _openAbilityBehaviour;
    [Stored] private AssetReference? _assetReference;
    [Stored] private bool _showLoadingScreenTransition;

    /// <summary>The settings that have been looked up, with null for views that have none.</summary>
    public static Dictionary<Type, ViewConfig?> ConfigsMap { get; } = [];

    /// <summary>The simple name of the view's class.</summary>
    public string Name => _view;
    /// <summary>Where the template lies. Null when it lies under the view's name in the folder of its kind.</summary>
    public string? Path => _path;
    /// <summary>When the object of a page is active. Other views ignore it.</summary>
    public ActiveBehaviour ActiveBehaviour => _activeBehaviour;
    /// <summary>Whether the view is unloaded when it closes and loaded anew for its next opening.</summary>
    public bool UnloadOnClose => _unloadOnClose;
    /// <summary>Whether the kind's LoadAllAsync without a condition loads the view.</summary>
    public bool Preload => _preload;
    public bool ShowLoadingScreenTransition => _showLoadingScreenTransition;
    /// <summary>Where the view is loaded from when it does not ship with the game.</summary>
    public AssetReference? AssetReference { get => _assetReference; set => _assetReference = value; }

    public static ViewConfig? GetConfig<T>() => GetConfig(typeof(T));

    /// <summary>Returns the settings of a view, or null for a view that no table lists.</summary>
    public static ViewConfig? GetConfig(Type type)
    {
        if (ConfigsMap.TryGetValue(type, out var known))
            return known;
        var table = type.IsSubclassOf(typeof(BasePage)) ? "Page"
            : type.IsSubclassOf(typeof(BasePopup)) ? "Popup"
            : type.IsSubclassOf(typeof(BaseMessageBox)) ? "MessageBox"
            : null;
        return table is null ? null : ConfigsMap[type] = ViewConfigTable.Load(table)?.Find(type);
    }

    public Task<bool> IsDownloaded() => _openAbilityBehaviour?.IsDownloaded() ?? Task.FromResult(true);
    public Task<bool> TryDownload() => _openAbilityBehaviour?.TryDownload() ?? Task.FromResult(true);
}
