namespace Lumora.Online;

/// <summary>Gives the game access to its part of the remote configuration.</summary>
public static class RemoteConfigProvider
{
    /// <summary>Whether a remote configuration has arrived since the launch.</summary>
    public static bool IsInitialized => RemoteConfigManager.Instance.Initialized;

    /// <summary>Returns all fields of <see cref="PellkitGameConfig"/> as JSON. Those that the configuration does not contain are empty.</summary>
    public static string GetGameSettingsJson() => Json.Write(RemoteConfigManager.Instance.Config.GameSettings);
}
