using System.Diagnostics;

namespace Engine;

/// <summary>Downloads one bundle into the cache, piece by piece on other threads, for all who wait for it.</summary>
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
    /// <summary>Whether nobody waits for the download any more. It may still have to close its file.</summary>
    public bool IsStopping => _stop.IsCancellationRequested;

    public Task Over => _run.ContinueWith(static _ => { }, TaskContinuationOptions.ExecuteSynchronously);

    /// <summary>Waits for the download. It stops when the last of those who wait has cancelled.</summary>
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

    /// <summary>Writes the arriving bytes into the file of the bundle, on any thread.</summary>
    private sealed class Transfer(AssetBundle bundle, BundleCache cache, ContentSource source, string id) : IDisposable
    {
        private readonly byte[] _buffer = new byte[1 << 16];
        private FileStream? _part;
        private Stream? _from;

        public long Arrived { get; private set; }

        /// <summary>
        /// Copies up to the given number of bytes into the file, or as many as arrive within a short time. Returns true when the bundle is complete
        /// and in its place.
        /// </summary>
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

        // Continues the file that an earlier try has left. The digest tells in the end whether that was right.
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
                // The part cannot be finished, and the player's own data needs the space more.
                _part!.SetLength(0);
                throw new DownloadException(DownloadFault.DiskFull, "The disk is full", 0, e);
            }
            Arrived += bytes.Length;
        }

        private const int NoSpaceOnUnix = 28, NoSpaceOnWindows = 112;
    }
}
