using System.IO.Compression;

namespace Engine;

/// <summary>Assets that are downloaded together: one file, fetched once, then read from the cache.</summary>
public sealed class AssetBundle : IAssetFiles
{
    private const int LargestFile = 32 << 20;

    private readonly BundleCache _cache;
    private Task<bool>? _check;
    private Download? _download;
    private ZipArchive? _archive;
    private AssetStore? _assets;
    private int _claims;

    internal AssetBundle(CatalogueFile.Bundle entry, BundleCache cache)
    {
        // Catalogues can come from a server, and this name becomes a path.
        if (entry.File is null or "" or "." or ".." || entry.File.AsSpan().IndexOfAny("/\\:") >= 0)
            throw new InvalidDataException($"\"{entry.File}\" is no name for a bundle");
        (File, Size, Digest, _cache) = (entry.File, entry.Size, entry.Digest, cache);
        Location = new(entry.Name, entry.File, typeof(AssetBundle));
    }

    internal string File { get; }
    internal long Size { get; }
    internal string Digest { get; }
    internal ResourceLocation Location { get; }

    /// <summary>Other bundles whose assets are mentioned in this one, and those that they need.</summary>
    internal IReadOnlyList<AssetBundle> Needs { get; set; } = [];

    /// <summary>Bytes that this run's download has brought or found.</summary>
    internal long Arrived { get; set; }

    /// <summary>Whether all of it lies in the cache. Its digest is compared once a run; a damaged file is deleted.</summary>
    internal bool IsCached
    {
        get
        {
            CheckAhead();
            return _check!.GetAwaiter().GetResult() && _cache.Has(this);
        }
    }

    /// <summary>What is on the device. Its pictures and texts can mention those of the bundles it needs and of the program.</summary>
    internal AssetStore Assets => _assets ??= new([this], [.. Needs.Select(b => b.Assets), Resources.Store]);

    public IEnumerable<string> Names => Archive.Entries.Select(e => e.FullName);
    private ZipArchive Archive => _archive ??= ZipFile.OpenRead(_cache.PathOf(this));

    public byte[]? Read(string name)
    {
        if (Archive.GetEntry(name) is not { } entry)
            return null;
        // The size is only what the bundle claims.
        if (entry.Length is < 0 or > LargestFile)
            throw new InvalidDataException($"{name} in {File} claims {entry.Length} bytes");
        var bytes = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>
    /// Compares the digest on another thread, so that the first who asks need not wait for it. Of what is not there nobody waits to hear:
    /// all threads may be drawing pictures.
    /// </summary>
    internal void CheckAhead()
    {
        // A file that a virus scanner held, say, can be read the next time.
        if (_check is null or { IsFaulted: true })
            _check = _cache.Has(this) ? Task.Run(() => _cache.Check(this)) : Task.FromResult(false);
    }

    internal void Claim() => _claims++;

    /// <summary>Without claims the next load reads anew. What is on screen stays: it goes with those who show it.</summary>
    internal void GiveBack()
    {
        if (--_claims > 0)
            return;
        _assets?.GiveBack();
        _assets = null;
        Close();
    }

    internal void Close()
    {
        _archive?.Dispose();
        _archive = null;
    }

    /// <summary>Leaves alone what is in use or on its way.</summary>
    internal void ClearCache()
    {
        if (_claims > 0 || _download is { IsOver: false })
            return;
        _cache.Delete(this);
        _check = Task.FromResult(false);
    }

    /// <summary>Several may wait for one download. It ends when the last of them has lost interest.</summary>
    internal async Task Fetch(ContentSource source, string id, CancellationToken token)
    {
        // One that nobody wants any more still has to let go of its file.
        while (_download is { IsOver: false, IsStopping: true } leaving)
            await leaving.Over.WaitAsync(token);
        if (_download is not { IsOver: false })
            _download = new(this, _cache, source, id);
        await _download.Join(token);
        _check = Task.FromResult(true);
    }
}
