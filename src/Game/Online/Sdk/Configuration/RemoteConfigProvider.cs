namespace Lumora.Online;

/// <summary>Gives the game that part of the remote configuration which changes the game's own settings.</summary>
public static class RemoteConfigProvider
{
    /// <summary>Whether a remote configuration has arrived since the launch.</summary>
    public static bool IsInitialized => RemoteConfigManager.Instance.Initialized;

    /// <summary>Returns all fields of <see cref="PellkitGameConfig"/> as JSON. Those that the configuration does not contain are empty.</summary>
    public static string GetGameSettingsJson() => Json.Write(RemoteConfigManager.Instance.Config.GameSettings);
}
