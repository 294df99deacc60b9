using Engine;

namespace Velmoran.AssetManagement;

/// <summary>All content of the game by address: finds it, downloads what is missing, loads it, places it in the scene and releases it.</summary>
public static partial class Assets
{
    public static readonly AsyncOperationHandles AsyncOperationHandles = new();

    public static Dictionary<ResourceLocation, List<SceneObject>> SpawnedAssets { get; } = [];
    public static Dictionary<string, List<SceneObject>> SpawnedAssetsWithLabel { get; } = [];
    public static Dictionary<ResourceLocation, OperationHandle<SceneObject>> LoadedHandles { get; } = [];
    public static Dictionary<string, Dictionary<string, OperationHandle<IReadOnlyList<SceneObject>>>> HandlesWithLabel { get; } = [];
    public static HashSet<string> RestrictedUnloadLocationPrimaryKeys { get; } = [];
    public static AssetDownloadManager DownloadManager { get; set; } = new();

    /// <summary>Reads the content's catalogue. Never throws: without one the game goes on with what is on the device, and logs why.</summary>
    public static async Task InitializeAsync(bool autoRetry = false, int? retryCount = null)
    {
        for (var left = retryCount ?? Settings.RetryCount; left != 0; left--)
        {
            try
            {
                var locator = await Addressables.Initialize().Handle().SetReleaseHandle().SetCheckInternetReachability(false).WaitAsync();
                ResourceLocations.SetResourceLocator(locator);
                ResourceLocationManager.SetResourceLocator(locator);
                return;
            }
            catch (Exception e)
            {
                Log.Error(e.Message);
                if (!autoRetry)
                    return;
            }
        }
    }

    /// <summary>Updates the content's catalogue. Never throws. With automatic repetition, only a missing network is logged.</summary>
    public static async Task CheckAndUpdateCatalogsAsync(bool autoRetry = false, int? retryCount = null)
    {
        for (var left = retryCount ?? Settings.RetryCount; left != 0; left--)
        {
            try
            {
                await UpdateCatalogs(await CheckForCatalogUpdates());
                return;
            }
            catch (Exception e) when (!autoRetry || e is InternetReachabilityException)
            {
                Log.Error(e.Message);
                return;
            }
            catch
            {
                // The next attempt follows at once.
            }
        }
    }

    public static Task<IReadOnlyList<string>> CheckForCatalogUpdates() =>
        Addressables.CheckForCatalogUpdates().Handle().SetCheckInternetReachability().SetTimeOut(Settings.Timeout).SetReleaseHandle().WaitAsync();

    public static async Task UpdateCatalogs(IReadOnlyList<string> catalogs)
    {
        if (catalogs.Count > 0)
            await Addressables.UpdateCatalogs(catalogs).Handle().SetReleaseHandle().SetCheckInternetReachability().SetTimeOut(Settings.Timeout).WaitAsync();
    }
}
