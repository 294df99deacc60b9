using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Notices that a download has stalled: fewer than 1000 bytes have arrived for as long as the time limit says.</summary>
public sealed class Timeout
{
    private const long LeastBytes = 1000;

    private readonly OperationHandle _handle;
    private readonly TimeSpan _timeout;
    private long _totalDownloadBytes;
    // In the game's real time, which does not move with the device's date.
    private double? _startedAt;

    public Timeout(OperationHandle handle, TimeSpan timeout) =>
        (_handle, _timeout, _totalDownloadBytes) = (handle, timeout, handle.DownloadedBytes);

    public long DownloadedBytes => _handle.DownloadedBytes;

    public bool IsTimeout()
    {
        if (DownloadedBytes - _totalDownloadBytes < LeastBytes)
        {
            StartTimer();
        }
        else
        {
            StopTimer();
            _totalDownloadBytes = DownloadedBytes;
        }

        if (_startedAt is not { } start || Clock.RealTime - start < _timeout.TotalSeconds)
            return false;
        StopTimer();
        return true;
    }

    public void StartTimer() => _startedAt ??= Clock.RealTime;
    public void StopTimer() => _startedAt = null;
}
