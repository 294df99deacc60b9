namespace Lumora;

/// <summary>The base of components that exist once. An instance in a scene is used and destroyed with it. If there is none, one is created that
/// survives a change of scenes. While the game is closing, there is none.</summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>
{
    private static T? _instance;

    public static T? Instance
    {
        get => !Game.IsRunning ? null : _instance != null ? _instance : _instance = FindOrCreate();
        set => _instance = value;
    }

    private static T FindOrCreate()
    {
        var name = typeof(T).Name;
        var found = Scene.FindAll<T>();
        if (found.Count == 1)
        {
            found[0].Object.Name = $"[SingletonComponent] {name}";
            return found[0];
        }
        if (found.Count > 1)
            Log.Error($"[SingletonComponent] You have more than one {name} in the scene. You only need 1, it's a singleton!");
        foreach (var one in found)
            one.Object.Destroy();

        var o = new SceneObject($"[SingletonComponent] {name}");
        o.KeepAcrossScenes();
        return (T)o.Add(typeof(T));
    }
}
