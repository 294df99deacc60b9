namespace Lumora.Data;

/// <summary>Corrects the web addresses of bundles that were packed on Windows. They can contain backslashes, which servers do not
/// understand.</summary>
public static class AssetIdTransformFuncChanger
{
    private static readonly Type ResourceType = typeof(AssetBundle);

    /// <summary>Installs the correction. It is called once, right after the first scene has loaded.</summary>
    public static void SetInternalIdTransform() => Addressables.InternalIdTransform = CustomTransform;

    public static string CustomTransform(ResourceLocation location) =>
        location.ResourceType == ResourceType && location.InternalId.StartsWith("http", StringComparison.Ordinal)
            ? location.InternalId.Replace('\\', '/')
            : location.InternalId;
}
