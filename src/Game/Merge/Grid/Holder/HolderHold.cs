namespace Lumora.Merge;

/// <summary>Holds a token out of reach of touches and searches until it is disposed. A holder that has gone back to its pool is left alone.</summary>
public sealed class HolderHold : IDisposable
{
    private readonly TokenWrapper _holder;
    private readonly TokenData _data;
    private readonly CancellationToken _use;

    public HolderHold(TokenWrapper holder)
    {
        (_holder, _data, _use) = (holder, holder.TokenData, holder.Alive);
        holder.Hold();
    }

    /// <summary>Whether the held token is still on the board. Other tokens can be merged onto it meanwhile, as onto one in a web.</summary>
    public bool IsIntact => IsLent && _holder.TokenData == _data && _holder.GameController.Grid.CellOf(_holder).TokenWrapper == _holder;

    private bool IsLent => !_use.IsCancellationRequested && _holder != null;

    public void Dispose()
    {
        if (IsLent)
            _holder.Free();
    }
}
