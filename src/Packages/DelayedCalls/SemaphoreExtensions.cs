namespace Velmoran;

public static class SemaphoreExtensions
{
    /// <summary>Waits for a slot and holds it until the result is disposed.</summary>
    public static async Task<DisposableSource> WaitAsyncModal(this SemaphoreSlim semaphore, CancellationToken token)
    {
        await semaphore.WaitAsync(token);
        return new(() => semaphore.Release());
    }

    public sealed class DisposableSource(Action disposeAction) : IDisposable
    {
        public void Dispose() => disposeAction();
    }
}
