using Engine;

namespace Velmoran.UI;

/// <summary>The layers that pages, popups and message boxes are drawn on.</summary>
public sealed class LayerManager : SettingsAsset
{
    private static LayerManager? _instance;

    [Stored] private int _page;
    [Stored] private int _popup;
    [Stored] private int _messageBox;

    public static LayerManager Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<LayerManager>("Config/");

    public static int Page => Instance._page;
    public static int Popup => Instance._popup;
    public static int MessageBox => Instance._messageBox;

    /// <summary>Returns the layer of a kind of view, or -1 for everything else.</summary>
    public static int GetLayer(Type? type) =>
        typeof(BasePage).IsAssignableFrom(type) ? Page
        : typeof(BasePopup).IsAssignableFrom(type) ? Popup
        : typeof(BaseMessageBox).IsAssignableFrom(type) ? MessageBox
        : -1;

    public static int GetLayer<T>() => GetLayer(typeof(T));
}
