namespace Engine;

/// <summary>A set of root objects that are loaded and unloaded together. New objects appear in the active scene.</summary>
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

    /// <summary>The scene of the objects that outlive the unloading of the others.</summary>
    public static Scene Lasting => Find(LastingName) ?? new(LastingName);

    internal const string LastingName = "Lasting";
    private static World World => Game.Current.World;

    public static Scene Create(string name) => new(name);
    public static Scene? Find(string name) => World.Scenes.Find(s => s.Name == name);

    /// <summary>
    /// Loads a scene beside those that are there, from a template whose children become the scene's roots. Null when there is no such template.
    /// </summary>
    /// <param name="activate">Whether the scene becomes the active one before its first object wakes.</param>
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

    public void Unload() => Destroy();

    /// <summary>Finds all active components of a class or interface in the loaded scenes.</summary>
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
        // The scene leaves the list first, so that an object which is made during the unloading belongs to another one.
        World.Scenes.Remove(this);
        if (ReferenceEquals(World.ActiveScene, this))
            World.ActiveScene = null;
        foreach (var root in RootList.ToArray())
            if (ReferenceEquals(root.Scene, this))
                root.Destroy();
        base.DestroyNow();
    }
}
