namespace Engine;

/// <summary>
/// Tells where one asset, or one bundle of them, is found. Each entry of the catalogue has a single location for the whole run, so locations are
/// compared and looked up by identity.
/// </summary>
public sealed class ResourceLocation
{
    public ResourceLocation(string primaryKey, string internalId, Type resourceType) =>
        (PrimaryKey, InternalId, ResourceType) = (primaryKey, internalId, resourceType);

    /// <summary>The address of the asset, or the name of the bundle.</summary>
    public string PrimaryKey { get; }
    /// <summary>The file of an asset, or the path or web address that a bundle is fetched from.</summary>
    public string InternalId { get; internal set; }
    public Type ResourceType { get; }

    /// <summary>The bundle that holds the asset, then those that it needs. Empty for an asset that ships with the program.</summary>
    internal IReadOnlyList<AssetBundle> Bundles { get; set; } = [];

    public override string ToString() => PrimaryKey;
}
