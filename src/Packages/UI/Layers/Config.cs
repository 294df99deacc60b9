using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>What holds for all screens alike.</summary>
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

    /// <summary>The popups' camera draws only while a popup or an effect on its layer asks for it.</summary>
    public static bool DisableCameraWhenAllPopupsClosed => Instance._disableCameraWhenAllPopupsClosed;
    public static bool DisableCameraWhenAllMessageBoxClosed => Instance._disableCameraWhenAllMessageBoxClosed;

    /// <summary>A tap shorter than a frame still clicks.</summary>
    public static bool AllowOneFrameClick => Instance._allowOneFrameClick;

    /// <summary>In world units: what is anchored or stretched to the view goes no further. 0 is no bound.</summary>
    public static Vector2 MaxScreenSize => Instance._maxScreenSize;
}
