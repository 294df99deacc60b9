using Lumora.Data;

namespace Lumora.Online;

/// <summary>Knows every record that goes to the cloud, by its key there.</summary>
public static class CloudDataManager
{
    private static readonly Dictionary<string, ICloudSavableData> Registry = [];

    public static IReadOnlyDictionary<string, ICloudSavableData> Instances => Registry;

    /// <summary>Of two managers with one key the later one counts.</summary>
    public static void RegisterInstance(string key, ICloudSavableData instance) => Registry[key] = instance;
}
