using System.Security.Cryptography;

namespace Engine;

/// <summary>
/// The downloaded bundles in the game's data folder. A file with the name of a bundle is complete; an unfinished one has the ending ".part".
/// </summary>
internal sealed class BundleCache : IDisposable
{
    private readonly string _folder;
    private readonly bool _lasts;

    public BundleCache(string? dataFolder)
    {
        _lasts = dataFolder is not null;
        _folder = _lasts ? Path.Combine(dataFolder!, "Bundles") : Directory.CreateTempSubdirectory("bundles").FullName;
    }

    public string PathOf(AssetBundle bundle) => Path.Combine(_folder, bundle.File);
    public string PartOf(AssetBundle bundle) => PathOf(bundle) + ".part";

    public bool Has(AssetBundle bundle) => File.Exists(PathOf(bundle));

    /// <summary>
    /// Compares the file of a bundle with the catalogue, and deletes a damaged one so that it is fetched again. Any thread may call it.
    /// </summary>
    public bool Check(AssetBundle bundle)
    {
        var path = PathOf(bundle);
        if (!File.Exists(path))
            return false;
        if (IsWhole(path, bundle))
            return true;
        File.Delete(path);
        return false;
    }

    /// <summary>
    /// Checks a finished download and gives it the name of its bundle. A file that differs from the catalogue is deleted, and the call throws.
    /// </summary>
    public void Accept(AssetBundle bundle)
    {
        var part = PartOf(bundle);
        if (!IsWhole(part, bundle))
        {
            File.Delete(part);
            throw new DownloadException(DownloadFault.Damaged, $"{bundle.File} arrived damaged");
        }
        File.Move(part, PathOf(bundle), overwrite: true);
    }

    public void Delete(AssetBundle bundle)
    {
        if (!Directory.Exists(_folder))
            return;
        File.Delete(PathOf(bundle));
        File.Delete(PartOf(bundle));
    }

    /// <summary>Deletes the files of all bundles but these, such as those of the game's last version.</summary>
    public void Keep(IEnumerable<AssetBundle> bundles)
    {
        if (!Directory.Exists(_folder))
            return;
        var known = bundles.SelectMany(b => new[] { PathOf(b), PartOf(b) }).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(_folder).Where(f => !known.Contains(f)))
        {
            try
            {
                File.Delete(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // A file that cannot be deleted only takes up space, and the next start tries again.
            }
        }
    }

    public void Dispose()
    {
        if (!_lasts)
            Directory.Delete(_folder, recursive: true);
    }

    private static bool IsWhole(string path, AssetBundle bundle)
    {
        using var stream = File.OpenRead(path);
        return stream.Length == bundle.Size && Convert.ToHexStringLower(SHA256.HashData(stream)) == bundle.Digest;
    }
}
