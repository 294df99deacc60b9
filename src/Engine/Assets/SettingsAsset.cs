namespace Engine;

/// <summary>Base class of settings, which are read from a JSON file and have no place in the scene.</summary>
public abstract class SettingsAsset : EngineObject
{
    /// <summary>Called after the fields have been read, at loading and after each overwrite.</summary>
    protected internal virtual void OnRead() { }
}
