namespace Lumora.Online;

/// <summary>Holds the remote configuration that came last.</summary>
public sealed class RemoteConfigManager
{
    private static RemoteConfigManager? _instance;

    public static RemoteConfigManager Instance => _instance ??= new();

    public bool Initialized { get; private set; }
    public RemoteConfig Config { get; private set; } = new();

    /// <summary>A text that cannot be read leaves the present record in place.</summary>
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
