using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Settings that hold for all screens.</summary>
public sealed class Config : SettingsAsset
{
    public const string ResourcesPath = ConfigAssets.Folder;
    public const string FileName = "Config";

    private static Config? _instance;

    [Stored] private bool _disableCameraWhenAllPopupsClosed;
    [Stored] private bool _disableCameraWhenAllMessageBoxClosed;
    [Stored] private bool _allowOneFrameClick;
    [Stored] private Vector2 _maxScreenSize;

    public static Config Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<Config>(ResourcesPath);

    /// <summary>Whether the popups' camera draws only while a popup or an effect on its layer asks for it.</summary>
    public static bool DisableCameraWhenAllPopupsClosed => Instance._disableCameraWhenAllPopupsClosed;
    public static bool DisableCameraWhenAllMessageBoxClosed => Instance._disableCameraWhenAllMessageBoxClosed;

    /// <summary>Whether a tap that is shorter than a frame still clicks.</summary>
    public static bool AllowOneFrameClick => Instance._allowOneFrameClick;

    /// <summary>The size of the widest layout in units: what is anchored or stretched to the view goes no further. 0 sets no limit.</summary>
    public static Vector2 MaxScreenSize => Instance._maxScreenSize;
}
