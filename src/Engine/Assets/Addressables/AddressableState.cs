/*
 * Keeps what one run knows of addressable content: the merged catalogue, the bundle cache and the
 * source of downloads. A key goes through the locator to locations, these name their bundles, and
 * bundles that are not cached are fetched before the asset is read from its store. The first
 * look-up reads the catalogue if nothing has done so before. Loading claims the bundles, and
 * releasing the handle gives the claims back.
 */
using System.Text;

namespace Engine;

/// <summary>The state of the addressable system during one run of the game.</summary>
internal sealed class AddressableState : IDisposable
{
    /// <summary>
    /// With neither folder set, the cache uses a temporary folder and deletes it on disposal.
    /// </summary>
    private readonly BundleCache _cache = new(Game.Current.Options.DataFolder ?? Game.Current.Options.DownloadsFolder);
    // In reverse, because of several folders with the same asset the last one's is used.
    private readonly string[] _remoteFolders = [.. Game.Current.Options.ContentFolders.Reverse().Select(f => Path.Combine(f, "Remote"))];
    private ContentSource? _source;
    private ResourceLocator? _locator;
    /// <summary>
    /// The texts of the catalogues merged into the locator. Empty means that none has been read,
    /// even if the locator is set.
    /// </summary>
    private string[] _catalogues = [];

    public Func<ResourceLocation, string>? InternalIdTransform { get; set; }

    public ContentSource Source
    {
        // The choice is made once, at the first use, unless a source has been set before.
        get => _source ??= Resources.Load<ContentSettings>("ContentSettings") is { WebAddress.Length: > 0 } settings
            ? new WebSource(settings.WebAddress)
            : new FolderSource(_remoteFolders);
        set => _source = value;
    }

    /// <summary>
    /// Finds assets by key. Without a catalogue it is empty: only <see cref="Addressables.Initialize"/> reports that, not every look-up.
    /// </summary>
    public ResourceLocator Locator
    {
        get
        {
            if (_locator is null)
                try
                {
                    ReadCatalogue();
                }
                catch (Exception)
                {
                    // This stops later look-ups from trying again, but the list of catalogues
                    // stays empty, so a direct call of ReadCatalogue still does.
                    _locator = new();
                }
            return _locator!;
        }
    }

    public ResourceLocator ReadCatalogue()
    {
        if (_catalogues.Length > 0)
            return _locator!;
        string[] catalogues = [.. _remoteFolders.Select(f => Path.Combine(f, CatalogueFile.Name)).Where(File.Exists).Select(File.ReadAllText)];
        if (catalogues.Length == 0)
            throw new FileNotFoundException($"There is no {CatalogueFile.Name} beside the program");

        // Filled before the fields are set, so a catalogue that cannot be parsed leaves both as
        // they were.
        var locator = new ResourceLocator();
        foreach (var catalogue in catalogues)
            locator.Add(CatalogueFile.Parse(catalogue), _cache);
        (_locator, _catalogues) = (locator, catalogues);
        // Deletes the files of bundles that no catalogue names, so all folders must be merged by
        // now.
        _cache.Keep(locator.Bundles);
        foreach (var bundle in locator.Bundles)
            if (_cache.Has(bundle))
                bundle.CheckAhead();
        return locator;
    }

    public async Task<IReadOnlyList<string>> CheckForUpdates(CancellationToken token)
    {
        ReadCatalogue();
        var offered = await FetchCatalogue(token);
        // Whole texts are compared, so any difference counts as an update.
        return _catalogues.Contains(offered) ? [] : [CatalogueFile.Name];
    }

    public async Task<IReadOnlyList<ResourceLocator>> Update(IEnumerable<string> catalogues, CancellationToken token)
    {
        if (!catalogues.Contains(CatalogueFile.Name))
            return [];
        var text = await FetchCatalogue(token);
        // Merges into the locator in use. The text is noted only afterwards, so an update that
        // fails here is offered again.
        Locator.Add(CatalogueFile.Parse(text), _cache, update: true);
        _catalogues = [.. _catalogues, text];
        return [Locator];
    }

    /// <summary>The bundles that the keys need and the device does not have.</summary>
    public AssetBundle[] Missing(IEnumerable<object?> keys) => [.. keys.SelectMany(Locate).SelectMany(l => l.Bundles).Distinct().Where(b => !b.IsCached)];

    public async Task Fetch(IReadOnlyList<AssetBundle> missing, OperationHandle handle)
    {
        handle.Missing = missing;
        foreach (var bundle in missing)
        {
            // Set before the transform runs, because that receives the location. Without a
            // transform, or when it returns null, this id is used.
            bundle.Location.InternalId = Source.IdOf(bundle.File);
            await bundle.Fetch(Source, InternalIdTransform?.Invoke(bundle.Location) ?? bundle.Location.InternalId, handle.Released);
        }
    }

    public async Task<EngineObject> Load(object? key, Type type, OperationHandle handle)
    {
        var location = Locate(key).FirstOrDefault(l => ResourceLocator.Gives(l, type)) ?? throw new InvalidKeyException($"\"{key}\" is no {type.Name}");
        var bundles = location.Bundles;
        if (bundles.Count > 0)
        {
            if (Missing([location]) is { Length: > 0 } missing)
                await Fetch(missing, handle);
            // A release during the download ends the load here, before any claim is made.
            handle.Released.ThrowIfCancellationRequested();
            foreach (var bundle in bundles)
                bundle.Claim();
            // Registered before the asset is read, so that releasing the handle returns the claims
            // even if reading throws.
            handle.OnRelease(() =>
            {
                foreach (var bundle in bundles)
                    bundle.GiveBack();
            });
        }
        // The first bundle holds the asset, the others what it mentions. No bundles means that it
        // shipped with the program.
        return (bundles.Count > 0 ? bundles[0].Assets : Resources.Store).Load(location.PrimaryKey, type)
            ?? throw new InvalidKeyException($"\"{location.PrimaryKey}\" is no {type.Name}");
    }

    public void Dispose()
    {
        // Reads the field, since the property would load a catalogue just to close it. Archives
        // close before the cache, which may delete their folder.
        foreach (var bundle in _locator?.Bundles ?? [])
            bundle.Close();
        _cache.Dispose();
        (_source as IDisposable)?.Dispose();
    }

    private IReadOnlyList<ResourceLocation> Locate(object? key) =>
        key is not null && Locator.Locate(key) is { Count: > 0 } found ? found : throw new InvalidKeyException($"Nothing has the address \"{key}\"");

    private async Task<string> FetchCatalogue(CancellationToken token)
    {
        var (source, id) = (Source, Source.IdOf(CatalogueFile.Name));
        await source.NextPiece(token);
        return await OtherThread.Run(async () =>
        {
            using var reader = new StreamReader((await source.Open(id, 0, token)).Bytes, Encoding.UTF8);
            return await reader.ReadToEndAsync(token);
        });
    }
}
