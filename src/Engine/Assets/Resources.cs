namespace Engine;

/// <summary>Data without a place in the scene, filled from a file of its name.</summary>
public abstract class SettingsAsset : EngineObject
{
    /// <summary>Runs after the fields have been read, at loading and after each overwrite.</summary>
    protected internal virtual void OnRead() { }
}

/// <summary>What ships with the program, by path without ending. The same path gives the same object for the whole run.</summary>
public static class Resources
{
    /// <summary>
    /// Settings assets, object templates (as <see cref="SceneObject"/>, or as a component on its root), sprites,
    /// sounds, fonts, materials, shaders, skeletons. Null when it is missing or of another type.
    /// </summary>
    public static T? Load<T>(string path) where T : EngineObject => throw new NotImplementedException();
    public static EngineObject? Load(string path, Type type) => throw new NotImplementedException();
}

/// <summary>One text format for shipped settings and for what overwrites them.</summary>
public static class Json
{
    /// <summary>
    /// Changes the stored fields that the text names: lists and dictionaries whole, nested records in place. A text
    /// that is not valid changes nothing at all and throws.
    /// </summary>
    public static void Overwrite(object target, string text) => throw new NotImplementedException();
    public static string Write(object source) => throw new NotImplementedException();
}
