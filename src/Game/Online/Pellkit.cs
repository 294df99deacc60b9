namespace Lumora.Online;

/// <summary>The publisher's services: remote configuration, advertisements, analytics and support.</summary>
public static class Pellkit
{
    /// <summary>The version that belongs to the remote configuration. Empty until one has come.</summary>
    public static string BuildVersion { get; set; } = "";

    /// <summary>Where players are helped. Empty until the publisher's configuration has come.</summary>
    public static string SupportAddress { get; set; } = "";

    /// <param name="extra">What the helpers should know, added to the address as it is.</param>
    public static void OpenSupportPage(string extra) => Device.OpenAddress(SupportAddress + extra);
}
