using System.Diagnostics;

namespace Engine;

/// <summary>Brings one bundle into the cache, piece by piece on other threads, for all who wait for it.</summary>
internal sealed class Download
{
    private static readonly TimeSpan LongestPiece = TimeSpan.FromMilliseconds(50);

    private readonly CancellationTokenSource _stop = CancellationTokenSource.CreateLinkedTokenSource(Game.Running);
    private readonly AssetBundle _bundle;
    private readonly BundleCache _cache;
    private readonly Task _run;
    private int _waiting;

    public Download(AssetBundle bundle, BundleCache cache, ContentSource source, string id)
    {
        (_bundle, _cache) = (bundle, cache);
        _run = Run(source, id);
    }

    public bool IsOver => _run.IsCompleted;
    /// <summary>Nobody waits for it any more; it only has to let go of its file.</summary>
    public bool IsStopping => _stop.IsCancellationRequested;

    public Task Over => _run.ContinueWith(static _ => { }, TaskContinuationOptions.ExecuteSynchronously);

    /// <summary>The download ends when the last of those who wait has gone.</summary>
    public async Task Join(CancellationToken token)
    {
        _waiting++;
        try
        {
            await _run.WaitAsync(token);
        }
        finally
        {
            if (--_waiting == 0 && !IsOver)
                _stop.Cancel();
        }
    }

    private async Task Run(ContentSource source, string id)
    {
        using var transfer = new Transfer(_bundle, _cache, source, id);
        for (var whole = false; !whole; _bundle.Arrived = transfer.Arrived)
        {
            var piece = await source.NextPiece(_stop.Token);
            whole = await OtherThread.Run(() => transfer.Copy(piece, _stop.Token));
        }
    }

    /// <summary>The file side of a download, on whatever thread.</summary>
    private sealed class Transfer(AssetBundle bundle, BundleCache cache, ContentSource source, string id) : IDisposable
    {
        private readonly byte[] _buffer = new byte[1 << 16];
        private FileStream? _part;
        private Stream? _from;

        public long Arrived { get; private set; }

        /// <summary>Copies so many bytes, or as many as arrive in a moment. True when the bundle is whole and in its place.</summary>
        public async Task<bool> Copy(int bytes, CancellationToken token)
        {
            var began = Stopwatch.GetTimestamp();
            if (_part is null)
                await Open(token).ConfigureAwait(false);
            while (Arrived < bundle.Size && bytes > 0 && Stopwatch.GetElapsedTime(began) < LongestPiece)
            {
                var read = await Read((int)Math.Min(Math.Min(bytes, _buffer.Length), bundle.Size - Arrived), token).ConfigureAwait(false);
                Write(_buffer.AsSpan(0, read));
                bytes -= read;
            }
            if (Arrived < bundle.Size)
                return false;

            Dispose();
            cache.Accept(bundle);
            return true;
        }

        public void Dispose()
        {
            _part?.Dispose();
            _from?.Dispose();
        }

        // What an earlier try left is continued. Its digest tells in the end whether that was right.
        private async Task Open(CancellationToken token)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(cache.PartOf(bundle))!);
            _part = new(cache.PartOf(bundle), FileMode.OpenOrCreate, FileAccess.Write);
            if (_part.Length > bundle.Size)
                _part.SetLength(0);
            Arrived = _part.Length;
            if (Arrived == bundle.Size)
                return;
            var opened = await source.Open(id, Arrived, token).ConfigureAwait(false);
            _from = opened.Bytes;
            Arrived = Math.Min(Arrived, opened.From);
            _part.SetLength(Arrived);
            _part.Position = Arrived;
        }

        private async Task<int> Read(int most, CancellationToken token)
        {
            try
            {
                if (await _from!.ReadAsync(_buffer.AsMemory(0, most), token).ConfigureAwait(false) is > 0 and var read)
                    return read;
            }
            catch (IOException e)
            {
                throw new DownloadException(DownloadFault.Unreachable, $"{id} broke off: {e.Message}", 0, e);
            }
            throw new DownloadException(DownloadFault.Unreachable, $"{id} broke off after {Arrived} of {bundle.Size} bytes");
        }

        private void Write(ReadOnlySpan<byte> bytes)
        {
            try
            {
                _part!.Write(bytes);
                _part.Flush();
            }
            catch (IOException e) when ((e.HResult & 0xFFFF) is NoSpaceOnUnix or NoSpaceOnWindows)
            {
                // The player's own data needs the space more than a part that cannot be finished.
                _part!.SetLength(0);
                throw new DownloadException(DownloadFault.DiskFull, "The disk is full", 0, e);
            }
            Arrived += bytes.Length;
        }

        private const int NoSpaceOnUnix = 28, NoSpaceOnWindows = 112;
    }
}
