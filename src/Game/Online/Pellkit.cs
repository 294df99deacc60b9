/// <summary>The publisher's services: remote configuration, advertisements, analytics and support.</summary>
public static class Pellkit
{
    /// <summary>The version that belongs to the remote configuration. Empty until one has come.</summary>
    public static string BuildVersion { get; set; } = "";
}
