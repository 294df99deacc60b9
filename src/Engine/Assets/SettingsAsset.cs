namespace Engine;

/// <summary>Data without a place in the scene, filled from a file of its name.</summary>
public abstract class SettingsAsset : EngineObject
{
    /// <summary>Runs after the fields have been read, at loading and after each overwrite.</summary>
    protected internal virtual void OnRead() { }
}
