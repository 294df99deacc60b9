namespace Lumora;

/// <summary>Settings that the remote configuration can overwrite while the game runs.</summary>
public abstract class JsonConfigAsset : SettingsAsset
{
    /// <summary>Overwrites the fields that the text names, and leaves the others as they are. If the text is not valid, it throws and changes
    /// nothing.</summary>
    public void FromJson(in string? json)
    {
        if (!Version.IsMaster)
            Log.Info($"{Name} updated!");
        Json.Overwrite(this, json);
    }

    /// <summary>Does the same as <see cref="FromJson"/> on a worker thread. Nothing else may use the asset until the task is complete.</summary>
    public Task FromJsonAsync(string json) => Task.Run(() => FromJson(json));
}
