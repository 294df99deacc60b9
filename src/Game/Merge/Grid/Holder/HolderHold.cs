namespace Lumora.Merge;

/// <summary>
/// Keeps a token from being touched or found by searches until this object is disposed. Does nothing more if the token has left the board before.
/// </summary>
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

    /// <summary>
    /// Whether the held token is still unchanged on the board. It may not be, because other tokens can be merged onto it meanwhile.
    /// </summary>
    public bool IsIntact => IsLent && _holder.TokenData == _data && _holder.GameController.Grid.CellOf(_holder).TokenWrapper == _holder;

    private bool IsLent => !_use.IsCancellationRequested && _holder != null;

    public void Dispose()
    {
        if (IsLent)
            _holder.Free();
    }
}
