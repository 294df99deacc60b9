namespace Lumora.Online;

/// <summary>Keeps the remote configuration that has arrived last.</summary>
public sealed class RemoteConfigManager
{
    private static RemoteConfigManager? _instance;

    public static RemoteConfigManager Instance => _instance ??= new();

    public bool Initialized { get; private set; }
    public RemoteConfig Config { get; private set; } = new();

    /// <summary>Replaces the remote configuration by a new one, given as JSON. If the text cannot be read, the present one stays.</summary>
    public void ConfigInitialized(string? text)
    {
        if (text is not ['{', ..])
        {
            PKUtils.HandleError($"[RemoteConfigManager] No data: {text}");
            return;
        }
        Config = RemoteConfig.Parse(text);
        if (Initialized)
            Pellkit.config.remoteConfigUpdated.Raise();
        Initialized = true;
        if (Config.Runtime.Debug >= 1)
            PellkitDebug.SwitchOn();
    }
}
