using Engine;

namespace Velmoran.AssetManagement;

/// <summary>
/// Loads the asset of one item on screen from a catalogue, and keeps trying until it has come. When the item goes, cancel and unload; the next item
/// takes a new loader.
/// </summary>
public class BaseAssetLoader<T>(BaseAssetManager manager) where T : EngineObject
{
    public BaseAssetManager Manager => manager;
    public CancellationTokenSource CancellationTokenSource { get; set; } = new();
    /// <summary>The answer of the last load that was not cancelled.</summary>
    public AssetResponse<T> Response { get; set; }

    /// <summary>Loads the asset. Cancelled during an attempt it returns the empty answer, and between two attempts it ends as cancelled.</summary>
    public virtual async Task<AssetResponse<T>> Load(AssetRequest request, ILoadingErrorResolver? resolver = null)
    {
        var token = CancellationTokenSource.Token;
        while (!token.IsCancellationRequested)
        {
            try
            {
                var response = await Manager.Load<T>(request, token);
                return token.IsCancellationRequested ? default : Response = response;
            }
            catch (OperationCanceledException) when (Game.IsRunning)
            {
                break;
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                await Wait.NextFrame(token);
                if (resolver is not null && await resolver.GetResolve() == LoadingErrorResolve.Cancel)
                    break;
            }
        }
        return default;
    }

    public void Cancel() => CancellationTokenSource.Cancel();

    public virtual void Unload() => Manager.Unload(Response);
}
