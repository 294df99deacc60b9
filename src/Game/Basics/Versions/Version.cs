using System.Reflection;
using Lumora.Online;

namespace Lumora;

/// <summary>Tells which build is running and which one ran before, which decides whether saves are migrated.</summary>
public static class Version
{
    public const string BuildVersionKey = "Lumora.AppVersion";
    public const string ConfigVersionKey = "Lumora.AppConfig";

    // The previous version as the first run finds it. It counts as migrated, so the program's own versions must be higher.
    private const string FirstVersion = "1.0.0";

    private static readonly DateTime UnixOrigin = DateTime.UnixEpoch;

    // The value is cached, because debug tools read it in every frame.
    private static VersionEnvironment? _environment;

    /// <summary>The number of this build. It is read from the program's own assembly, so that a new number does not require compiling the whole game
    /// again.</summary>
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

    /// <summary>The version that came with the remote configuration or, if there is none, the program's own.</summary>
    public static string ConfigVersion =>
        string.IsNullOrWhiteSpace(Pellkit.BuildVersion) ? Application.VersionText : Pellkit.BuildVersion;

    /// <summary>The version as the settings and the debug overlay show it.</summary>
    public static string VersionIdentifier =>
        $"v. {ConfigVersion}({BuildNumber})" + (IsMaster ? "" : $" {Environment} {BuildDateString}");

    public static DateTime UnixToDateTime(long seconds) => UnixOrigin.AddSeconds(seconds);

    /// <summary>Reads the versions of the last run. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        PreviousBuildVersion = new(Preferences.GetText(BuildVersionKey, FirstVersion));
        PreviousConfigVersion = Preferences.GetText(ConfigVersionKey, FirstVersion);
    }

    /// <summary>Stores the present versions, so that the next run does not migrate.</summary>
    public static void Updated() => Store(CurrentBuildVersion.ToString(), CurrentConfigVersion);

    /// <summary>Makes the next run migrate, such as after a save was restored from the cloud.</summary>
    public static void ResetMigration() => Store(FirstVersion, FirstVersion);

    private static void Store(string build, string config)
    {
        Preferences.SetText(BuildVersionKey, build);
        Preferences.SetText(ConfigVersionKey, config);
    }

    private static string? Stamp(string key) =>
        Assembly.GetEntryAssembly()?.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(a => a.Key == key)?.Value;
}
