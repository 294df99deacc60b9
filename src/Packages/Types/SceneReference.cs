using Engine;

namespace Velmoran;

/// <summary>Names a scene in settings.</summary>
public sealed class SceneReference
{
    [Stored] private string _sceneName = "";
    [Stored] private int _buildIndex;
    [Stored] private string _assetPath = "";

    /// <summary>The scene, or null while it is not loaded.</summary>
    public Scene? Scene => Scene.Find(_sceneName);
    public bool IsLoaded => Scene != null;
    public int BuildIndex { get => _buildIndex; set => _buildIndex = value; }
    public string AssetPath { get => _assetPath; set => _assetPath = value; }

    public static implicit operator int(SceneReference reference) => reference._buildIndex;
}
