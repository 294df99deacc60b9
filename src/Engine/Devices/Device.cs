namespace Engine;

/// <summary>The machine that the game runs on, and what it can do beside drawing and sounding.</summary>
public static class Device
{
    private static DeviceServices Services => Game.Current.Options.Device;

    public static Vibration Vibration => Services.Vibration;
    public static LocalNotifications Notifications => Services.Notifications;
    public static IStoreUpdates StoreUpdates => Services.StoreUpdates;

    public static bool IsOnline => Services.IsOnline;
    /// <summary>Whole megabytes where the game keeps its data, or -1 when the system does not tell.</summary>
    public static int FreeStorage => Services.FreeStorage;
    public static int TotalStorage => Services.TotalStorage;
    /// <summary>Language and country as in "en-US".</summary>
    public static string Locale => Services.Locale;
    public static string Model => Services.Model;
    public static string System => Services.System;
    /// <summary>Megabytes.</summary>
    public static int Memory => Services.Memory;

    /// <summary>Made when first asked for. A server knows the player by it alone, so only this user can read its file.</summary>
    public static string Id => Game.Current.Part<DeviceId>().Value;

    /// <summary>Opens a web page in the player's browser. Addresses can come from the server, so all but the web's are refused.</summary>
    public static bool OpenAddress(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp))
            return Services.Open(uri);
        Log.Warning($"Not a web address: {address}");
        return false;
    }
}
