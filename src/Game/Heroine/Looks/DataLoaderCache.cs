using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>Loads skins for one figure. It stands on the figure's object, and cancels its loads when that is destroyed.</summary>
public sealed class DataLoaderCache : Component
{
    private CancellationTokenSource _loads = new();

    /// <summary>Cancelled when a newer look is asked for or the figure is destroyed.</summary>
    public CancellationToken Token => _loads.Token;

    public static DataLoaderCache Of(SkeletonAnimation figure) => figure.Get<DataLoaderCache>() ?? figure.Object.Add<DataLoaderCache>();

    public void CancelAll()
    {
        // Whoever waits for a load goes on inside the call, and may start new loads.
        var pending = _loads;
        _loads = new();
        pending.Cancel();
    }

    /// <summary>Finds a skin in the figure's skeleton data, or loads it first. Null when the skin cannot be had or is no longer wanted.</summary>
    public async Task<Skin?> GetSkin(SkeletonAnimation figure, string name, ILoadingErrorResolver? resolver)
    {
        if (figure.Skeleton.Data.FindSkin(name) is { } present)
            return present;
        var wanted = Token;
        try
        {
            var response = await new BaseAssetLoader<SeparatedSkinData>(SeparatedSkinAssetStorage.Instance) { CancellationTokenSource = _loads }.Load(new(name), resolver);
            wanted.ThrowIfCancellationRequested();
            response.Asset?.InjectSkin(figure);
            if (figure.Skeleton.Data.FindSkin(name) is { } skin)
            {
                // The figure moves on in its old look while the new pictures are drawn.
                await skin.Drawn(wanted);
                return skin;
            }
            Log.Error($"The skeleton {figure.Skeleton.Data.Name} does not have the skin {name}", figure);
        }
        catch (OperationCanceledException) when (Game.IsRunning)
        {
            // A newer look has replaced this one, which is no fault.
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error($"The skin {name} is faulty: {e.Message}", figure);
            await LoadingErrorResolveDialog.RetryResolver.GetResolve();
        }
        return null;
    }

    protected override void OnDestroy() => _loads.Cancel();
}
