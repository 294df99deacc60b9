namespace Engine;

/// <summary>A set of root objects that comes and goes together. One scene is the active one: new objects appear there.</summary>
public sealed class Scene : EngineObject
{
    internal readonly List<SceneObject> RootList = [];

    private Scene(string name)
    {
        Name = name;
        World.Scenes.Add(this);
    }

    public IReadOnlyList<SceneObject> Roots => RootList;
    public bool IsLoaded => !IsDestroyed;

    public static IReadOnlyList<Scene> All => World.Scenes;

    public static Scene Active
    {
        get => World.ActiveScene ??= World.Scenes.FirstOrDefault(s => s.Name != LastingName) ?? new("Main");
        set => World.ActiveScene = value == null ? throw new ArgumentException("The active scene must be loaded", nameof(value)) : value;
    }

    /// <summary>What outlives the unloading of the others lies here.</summary>
    public static Scene Lasting => Find(LastingName) ?? new(LastingName);

    internal const string LastingName = "Lasting";
    private static World World => Game.Current.World;

    public static Scene Create(string name) => new(name);
    public static Scene? Find(string name) => World.Scenes.Find(s => s.Name == name);

    /// <summary>
    /// Loads a scene beside those that are there. Its data is a template whose children become the scene's roots.
    /// Nothing when there is no such scene.
    /// </summary>
    /// <param name="activate">It is the active scene before its first object wakes.</param>
    public static Scene? Load(string path, bool activate = false)
    {
        if (Resources.Load<SceneObject>(path) is not { } template)
            return null;
        var scene = new Scene(path[(path.LastIndexOf('/') + 1)..]);
        if (activate)
            Active = scene;
        var roots = TreeCopy.Make(template.Children, null, false);
        SceneObject.WakeTogether(roots, scene);
        return scene;
    }

    /// <summary>Destroys everything in the scene.</summary>
    public void Unload() => Destroy();

    /// <summary>All active components of a class or interface in the loaded scenes.</summary>
    public static List<T> FindAll<T>() where T : class
    {
        var found = new List<T>();
        foreach (var scene in World.Scenes)
            foreach (var root in scene.RootList)
                root.CollectBelow(found, inactive: false);
        return found;
    }

    public static T? FindFirst<T>() where T : class
    {
        foreach (var scene in World.Scenes)
            foreach (var root in scene.RootList)
                if (root.GetBelow<T>(inactive: false) is { } found)
                    return found;
        return null;
    }

    internal void Add(SceneObject root) => RootList.Add(root);

    private protected override void DestroyNow()
    {
        // Gone from the list first: what is made while it ends belongs to another scene.
        World.Scenes.Remove(this);
        if (ReferenceEquals(World.ActiveScene, this))
            World.ActiveScene = null;
        foreach (var root in RootList.ToArray())
            if (ReferenceEquals(root.Scene, this))
                root.Destroy();
        base.DestroyNow();
    }
}
