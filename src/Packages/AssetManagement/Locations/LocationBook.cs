/*
 * Answers from the caller's dictionary first. Only an address can then be looked up in the
 * locator, and a hit is written back into that dictionary; a reference must already be listed
 * there.
 */
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Looks up locations without a wait. Both location caches use it with their own entries.</summary>
internal static class LocationBook
{
    public static ResourceLocation? Get(Dictionary<object, ResourceLocation> known, ResourceLocator? locator, string assetKey)
    {
        if (known.TryGetValue(assetKey, out var location))
            return location;
        // The last location wins, so of three found it is index 2. A miss is not stored, and the
        // next call asks again.
        if (locator?.Locate(assetKey) is { Count: > 0 } found)
            return known[assetKey] = found[^1];
        Log.Error($"Wasn't able to find ResourceLocation for {assetKey}. Please check that it is in the content's catalogue.");
        return null;
    }

    public static ResourceLocation? Get(Dictionary<object, ResourceLocation> known, AssetReference assetReference)
    {
        if (!assetReference.IsValid)
            return null;
        if (known.TryGetValue(assetReference, out var location))
            return location;
        var message = $"Existing resource location for {assetReference.Id} not found. You have to preload it first to use GetResourceLocationAsync.";
        Log.Error(message);
        throw new NotImplementedException(message);
    }
}
