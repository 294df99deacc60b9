using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>The skins that are on their way to one figure. It stands on the figure's object, and ends its loads with it.</summary>
public sealed class DataLoaderCache : Component
{
    private CancellationTokenSource _loads = new();

    /// <summary>Ends when a newer look is asked for, or the figure is destroyed.</summary>
    public CancellationToken Token => _loads.Token;

    public static DataLoaderCache Of(SkeletonAnimation figure) => figure.Get<DataLoaderCache>() ?? figure.Object.Add<DataLoaderCache>();

    public void CancelAll()
    {
        // Those who wait go on inside the call, and may start loads of their own.
        var pending = _loads;
        _loads = new();
        pending.Cancel();
    }

    /// <summary>From the figure's skeleton data, into which it is loaded first if need be. None when it cannot be had, or is no longer wanted.</summary>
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
                // She moves on in her old look while the new pictures are drawn.
                await skin.Drawn(wanted);
                return skin;
            }
            Log.Error($"The skeleton {figure.Skeleton.Data.Name} does not have the skin {name}", figure);
        }
        catch (OperationCanceledException) when (Game.IsRunning)
        {
            // Overtaken, which is no fault.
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
