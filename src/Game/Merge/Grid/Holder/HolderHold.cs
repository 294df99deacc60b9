namespace Lumora.Merge;

/// <summary>Holds a thing until it is disposed. One that has gone back to the pool meanwhile is left alone.</summary>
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

    /// <summary>The token is still on the board. A held one can be merged onto, as one in a web can.</summary>
    public bool IsIntact => IsLent && _holder.TokenData == _data && _holder.GameController.Grid.CellOf(_holder).TokenWrapper == _holder;

    private bool IsLent => !_use.IsCancellationRequested && _holder != null;

    public void Dispose()
    {
        if (IsLent)
            _holder.Free();
    }
}
