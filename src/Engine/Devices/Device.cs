namespace Engine;

/// <summary>The machine that the game runs on, and the services of its system.</summary>
public static class Device
{
    private static DeviceServices Services => Game.Current.Options.Device;

    public static Vibration Vibration => Services.Vibration;
    public static LocalNotifications Notifications => Services.Notifications;
    public static IStoreUpdates StoreUpdates => Services.StoreUpdates;

    public static bool IsOnline => Services.IsOnline;
    /// <summary>The free space where the game keeps its data, in whole megabytes. -1 when the system does not tell.</summary>
    public static int FreeStorage => Services.FreeStorage;
    /// <summary>The whole space where the game keeps its data, in whole megabytes. -1 when the system does not tell.</summary>
    public static int TotalStorage => Services.TotalStorage;
    /// <summary>The player's language and country, as in "en-US".</summary>
    public static string Locale => Services.Locale;
    public static string Model => Services.Model;
    public static string System => Services.System;
    /// <summary>The machine's memory in megabytes.</summary>
    public static int Memory => Services.Memory;

    /// <summary>
    /// The id by which a server recognises the player. Whoever knows it can log in as the player, so only this user can read its file. It is made
    /// when first asked for.
    /// </summary>
    public static string Id => Game.Current.Part<DeviceId>().Value;

    /// <summary>Opens a web page in the player's browser. Addresses can come from the server, so those of any other kind are refused.</summary>
    public static bool OpenAddress(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp))
            return Services.Open(uri);
        Log.Warning($"Not a web address: {address}");
        return false;
    }
}
