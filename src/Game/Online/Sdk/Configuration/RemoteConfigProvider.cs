namespace Lumora.Online;

/// <summary>The game's share of the remote configuration.</summary>
public static class RemoteConfigProvider
{
    /// <summary>The first configuration of this run has come.</summary>
    public static bool IsInitialized => RemoteConfigManager.Instance.Initialized;

    /// <summary>All members of <see cref="PellkitGameConfig"/>; those that the configuration does not fill are empty.</summary>
    public static string GetGameSettingsJson() => Json.Write(RemoteConfigManager.Instance.Config.GameSettings);
}
