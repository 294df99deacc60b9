using Newtonsoft.Json;

namespace Engine;

/// <summary>The catalogue that the packing step writes: every asset of one content folder, and the bundles that hold the remote ones.</summary>
internal sealed record CatalogueFile(IReadOnlyList<CatalogueFile.Asset> Shipped, IReadOnlyList<CatalogueFile.Bundle> Remote)
{
    public const string Name = "catalogue.json";

    /// <param name="File">The path below "Resources" or "Remote", with its ending.</param>
    public sealed record Asset(string File, IReadOnlyList<string>? Labels);

    /// <param name="Needs">The names of all other bundles whose assets this one mentions, directly or through further bundles.</param>
    public sealed record Bundle(string Name, string File, long Size, string Digest, IReadOnlyList<string>? Needs, IReadOnlyList<Asset> Assets);

    public string Write() =>
        JsonConvert.SerializeObject(this, Formatting.Indented, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });

    public static CatalogueFile Parse(string text)
    {
        try
        {
            if (JsonConvert.DeserializeObject<CatalogueFile>(text) is { Shipped: not null, Remote: not null } file)
                return file;
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{Name} cannot be read: {e.Message}", e);
        }
        throw new InvalidDataException($"{Name} is not complete");
    }
}
