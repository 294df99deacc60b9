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

    /// <summary>The other bundles whose assets this one mentions, directly or through further bundles.</summary>
    internal IReadOnlyList<AssetBundle> Needs { get; set; } = [];

    /// <summary>The number of bytes of the bundle that have been downloaded in this run or were left by an earlier try.</summary>
    internal long Arrived { get; set; }

    /// <summary>Whether the whole bundle lies in the cache. Its digest is compared once a run, and a damaged file is deleted.</summary>
    internal bool IsCached
    {
        get
        {
            CheckAhead();
            return _check!.GetAwaiter().GetResult() && _cache.Has(this);
        }
    }

    /// <summary>The store for the assets in this bundle. They can mention assets of the bundles it needs and of the program.</summary>
    internal AssetStore Assets => _assets ??= new([this], [.. Needs.Select(b => b.Assets), Resources.Store]);

    public IEnumerable<string> Names => Archive.Entries.Select(e => e.FullName);
    private ZipArchive Archive => _archive ??= ZipFile.OpenRead(_cache.PathOf(this));

    public byte[]? Read(string name)
    {
        if (Archive.GetEntry(name) is not { } entry)
            return null;
        // The size in the archive is only a claim, which a damaged bundle can make as large as it likes.
        if (entry.Length is < 0 or > LargestFile)
            throw new InvalidDataException($"{name} in {File} claims {entry.Length} bytes");
        var bytes = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>
    /// Starts to check the cached file on another thread, so that the first use of the bundle need not wait for it. A missing file is noted at once,
    /// because all other threads may be busy drawing pictures.
    /// </summary>
    internal void CheckAhead()
    {
        // A check that failed is repeated: the file may have been locked for a moment, for example by a virus scanner.
        if (_check is null or { IsFaulted: true })
            _check = _cache.Has(this) ? Task.Run(() => _cache.Check(this)) : Task.FromResult(false);
    }

    internal void Claim() => _claims++;

    /// <summary>
    /// Gives up one claim on the bundle. After the last one its file is closed and the next load reads it anew, while assets on the screen last as
    /// long as they are shown.
    /// </summary>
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

    /// <summary>Deletes the downloaded file, unless it is in use or being downloaded.</summary>
    internal void ClearCache()
    {
        if (_claims > 0 || _download is { IsOver: false })
            return;
        _cache.Delete(this);
        _check = Task.FromResult(false);
    }

    /// <summary>Downloads the bundle. Several callers can wait for one download, which stops when the last of them has cancelled.</summary>
    internal async Task Fetch(ContentSource source, string id, CancellationToken token)
    {
        // A download that is being stopped still has to close its file.
        while (_download is { IsOver: false, IsStopping: true } leaving)
            await leaving.Over.WaitAsync(token);
        if (_download is not { IsOver: false })
            _download = new(this, _cache, source, id);
        await _download.Join(token);
        _check = Task.FromResult(true);
    }
}
