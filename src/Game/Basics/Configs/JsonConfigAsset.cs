namespace Lumora;

/// <summary>Settings that the remote configuration may overwrite in place.</summary>
public abstract class JsonConfigAsset : SettingsAsset
{
    /// <summary>Named fields change, the others stay. A text that is not valid throws and changes nothing.</summary>
    public void FromJson(in string? json)
    {
        if (!Version.IsMaster)
            Log.Info($"{Name} updated!");
        Json.Overwrite(this, json);
    }

    /// <summary>On a worker thread. Until it is done nobody else may touch the asset.</summary>
    public Task FromJsonAsync(string json) => Task.Run(() => FromJson(json));
}
