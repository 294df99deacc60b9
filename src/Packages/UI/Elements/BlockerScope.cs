namespace Velmoran.UI;

/// <summary>Keeps touches from everything below a layer until it is disposed: <c>using var input = new BlockerScope(13, true);</c></summary>
public readonly struct BlockerScope : IDisposable
{
    private readonly Blocker? _blocker;

    public BlockerScope(int layer, bool useObjectLayer)
    {
        _blocker = Recycler.Get<Blocker>();
        _blocker?.Show(layer, useObjectLayer);
    }

    public void Dispose()
    {
        if (_blocker != null)
            _blocker.Hide();
    }
}
