using System.Reflection;
using Lumora.Online;

namespace Lumora;

/// <summary>Which build is running, and which one ran before it: that decides about migrating saves.</summary>
public static class Version
{
    public const string BuildVersionKey = "Lumora.AppVersion";
    public const string ConfigVersionKey = "Lumora.AppConfig";

    // What a first run finds. It counts as migrated, so the program's own versions begin above it.
    private const string FirstVersion = "1.0.0";

    private static readonly DateTime UnixOrigin = DateTime.UnixEpoch;

    // Debug aids ask every frame.
    private static VersionEnvironment? _environment;

    /// <summary>The build server's number for this build. Like the rest of the build's stamps it stands in the program, so that a new day compiles no game anew.</summary>
    public static string BuildNumber => Stamp("BuildNumber") ?? "0";
    public static string Commit => Stamp("Commit") ?? "UNKNOWN";
    public static string Branch => Stamp("Branch") ?? "UNKNOWN";
    public static int BuildDate => int.TryParse(Stamp("BuildDate"), out var seconds) ? seconds : 0;
    public static VersionEnvironment Environment => _environment ??= Enum.TryParse<VersionEnvironment>(Stamp("Environment"), out var stamped) ? stamped : VersionEnvironment.Dev;

    public static string BuildDateString => UnixToDateTime(BuildDate).ToShortDateString();
    public static bool IsMaster => Environment == VersionEnvironment.Master;
    public static bool IsStage => Environment == VersionEnvironment.Stage;

    public static string PreviousConfigVersion { get; set; } = FirstVersion;
    public static Velmoran.Version PreviousBuildVersion { get; set; }

    public static string CurrentConfigVersion => ConfigVersion;
    public static Velmoran.Version CurrentBuildVersion => new(Application.VersionText);

    /// <summary>The version that came with the remote configuration, else the program's own.</summary>
    public static string ConfigVersion =>
        string.IsNullOrWhiteSpace(Pellkit.BuildVersion) ? Application.VersionText : Pellkit.BuildVersion;

    /// <summary>As settings and the debug overlay show it.</summary>
    public static string VersionIdentifier =>
        $"v. {ConfigVersion}({BuildNumber})" + (IsMaster ? "" : $" {Environment} {BuildDateString}");

    public static DateTime UnixToDateTime(long seconds) => UnixOrigin.AddSeconds(seconds);

    /// <summary>One of the steps right after the first scene.</summary>
    public static void Init()
    {
        PreviousBuildVersion = new(Preferences.GetText(BuildVersionKey, FirstVersion));
        PreviousConfigVersion = Preferences.GetText(ConfigVersionKey, FirstVersion);
    }

    /// <summary>The next run will find the present versions.</summary>
    public static void Updated() => Store(CurrentBuildVersion.ToString(), CurrentConfigVersion);

    /// <summary>The next run will migrate, as after a save came back from the cloud.</summary>
    public static void ResetMigration() => Store(FirstVersion, FirstVersion);

    private static void Store(string build, string config)
    {
        Preferences.SetText(BuildVersionKey, build);
        Preferences.SetText(ConfigVersionKey, config);
    }

    private static string? Stamp(string key) =>
        Assembly.GetEntryAssembly()?.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(a => a.Key == key)?.Value;
}
