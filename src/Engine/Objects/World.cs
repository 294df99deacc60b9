namespace Engine;

/// <summary>
/// The loaded scenes, with version numbers that cameras and touches compare with their last look, so that a standing scene costs nothing.
/// </summary>
internal sealed class World
{
    /// <summary>Rises when objects are added, removed or reordered.</summary>
    public int StructureVersion;

    /// <summary>Rises when renderers are switched on or off or change their layer.</summary>
    public int RenderersVersion;

    /// <summary>The version of each layer, which rises with every visible change on it.</summary>
    public readonly int[] LayerVersions = new int[SceneObject.LayerCount];

    public readonly List<Scene> Scenes = [];
    public Scene? ActiveScene;

    /// <summary>Lists that are reused to collect the components which a switch has changed, so that switching makes no garbage.</summary>
    public readonly Stack<List<Component>> SpareLists = [];
}
