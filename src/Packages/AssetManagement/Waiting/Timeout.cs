using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Notices that a download has stalled: fewer than 1000 bytes since the last time that so many had come.</summary>
public sealed class Timeout
{
    private const long LeastBytes = 1000;

    private readonly OperationHandle _handle;
    private readonly TimeSpan _timeout;
    private long _totalDownloadBytes;
    // The game's real time: no change of the device's date moves it.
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
