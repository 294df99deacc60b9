using Engine;
using Velmoran.DesignPatterns;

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
}
