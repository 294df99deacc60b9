namespace Engine;

/// <summary>What the cameras and touches compare with their last look, so that a standing scene costs nothing.</summary>
internal sealed class World
{
    /// <summary>Rises when objects come, go or change their order.</summary>
    public int StructureVersion;

    /// <summary>Rises when renderers are switched on or off or change their layer.</summary>
    public int RenderersVersion;

    /// <summary>Rises for a layer with every visible change on it.</summary>
    public readonly int[] LayerVersions = new int[SceneObject.LayerCount];

    public readonly List<Scene> Scenes = [];
    public Scene? ActiveScene;

    /// <summary>For the components that a switch has changed: a resting board switches things on and off and makes no garbage.</summary>
    public readonly Stack<List<Component>> SpareLists = [];
}
