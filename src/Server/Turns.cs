using System.Net;

namespace Lumora.Server;

/// <summary>
/// Lets one change be made at a time. Waiting for a turn holds no thread, and each address waits for one turn at a time: however much it sends, the
/// others wait for one change of it at most.
/// </summary>
internal sealed class Turns
{
    private sealed class Line
    {
        public readonly SemaphoreSlim Turn = new(1);
        public int Guests;
    }

    private readonly struct Place(SemaphoreSlim turn) : IDisposable
    {
        public void Dispose() => turn.Release();
    }

    private readonly SemaphoreSlim _turn = new(1);
    private readonly Dictionary<IPAddress, Line> _lines = [];

    /// <exception cref="OperationCanceledException">The caller has gone before their turn came.</exception>
    public async Task<T> Take<T>(HttpContext caller, Func<T> work)
    {
        var home = Shares.HomeOf(caller.Connection.RemoteIpAddress);
        var line = Join(home);
        try
        {
            using var first = await Enter(line.Turn, caller.RequestAborted);
            using var next = await Enter(_turn, caller.RequestAborted);
            return work();
        }
        finally
        {
            Leave(home, line);
        }
    }

    private static async Task<Place> Enter(SemaphoreSlim turn, CancellationToken end)
    {
        await turn.WaitAsync(end);
        return new(turn);
    }

    private Line Join(IPAddress home)
    {
        lock (_lines)
        {
            if (!_lines.TryGetValue(home, out var line))
                _lines.Add(home, line = new());
            line.Guests++;
            return line;
        }
    }

    private void Leave(IPAddress home, Line line)
    {
        lock (_lines)
            if (--line.Guests == 0)
                _lines.Remove(home);
    }
}
