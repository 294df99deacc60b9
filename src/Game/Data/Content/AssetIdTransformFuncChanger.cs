namespace Lumora.Data;

/// <summary>Bundles that were packed on Windows can have backslashes in their web addresses, which servers do not know.</summary>
public static class AssetIdTransformFuncChanger
{
    private static readonly Type ResourceType = typeof(AssetBundle);

    /// <summary>Runs once, right after the first scene.</summary>
    public static void SetInternalIdTransform() => Addressables.InternalIdTransform = CustomTransform;

    public static string CustomTransform(ResourceLocation location) =>
        location.ResourceType == ResourceType && location.InternalId.StartsWith("http", StringComparison.Ordinal)
            ? location.InternalId.Replace('\\', '/')
            : location.InternalId;
}
