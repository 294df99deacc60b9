using System.Buffers;
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>The server's answer that lists the publisher's other games to show.</summary>
public sealed class CrossPromoResponse
{
    [JsonProperty("lines")] public CrossPromoResponseLine?[] Lines = [];

    /// <exception cref="JsonException">The text is not a valid answer.</exception>
    public static CrossPromoResponse Parse(string text) =>
        JsonConvert.DeserializeObject<CrossPromoResponse>(text, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore, DateParseHandling = DateParseHandling.None }) ?? new();
}

/// <summary>One of the publisher's other games in the list, with its film.</summary>
public sealed class CrossPromoResponseLine
{
    /// <summary>The beginning of the name of every file in the data folder that contains such a film.</summary>
    public const string FilePrefix = "crosspromo_";
    public const string VideoEnding = ".mp4";

    /// <summary>The characters that a file name must not contain on any system. They include those that would lead to another folder.</summary>
    private static readonly SearchValues<char> NotInFileNames = SearchValues.Create([.. "\\/:*?\"<>|", .. Enumerable.Range(0, 32).Select(static code => (char)code)]);

    [JsonProperty("external_id")] public string? ExternalId;
    [JsonProperty("app_title")] public string? AppTitle;
    [JsonProperty("app_store_id")] public string? AppStoreId;
    /// <summary>The scheme of addresses that open the other game, by which a phone can tell whether it is installed.</summary>
    [JsonProperty("app_scheme")] public string? AppScheme;
    [JsonProperty("click_url")] public string? ClickUrl;
    [JsonProperty("impression_url")] public string? ImpressionUrl;
    [JsonProperty("result_url")] public string? ResultUrl;
    [JsonProperty("creative_type")] public string? CreativeType;
    [JsonProperty("creative_url")] public string? CreativeUrl;
    [JsonProperty("hasCatalog")] public bool HasCatalog;
    [JsonProperty("catalogParams")] public string? CatalogParams;

    private string? _localName;

    [JsonIgnore] public bool WasLoaded { get; set; }
    [JsonIgnore] public bool WasInstalled { get; set; }

    /// <summary>Whether the entry's id can be used as part of a file name.</summary>
    [JsonIgnore] public bool IsUsable => !string.IsNullOrEmpty(ExternalId) && !ExternalId.AsSpan().ContainsAny(NotInFileNames);
    [JsonIgnore] public bool CanBeShown => WasLoaded && !WasInstalled;

    /// <summary>Returns the name of the file in the data folder that contains the film.</summary>
    public string GetLocalName() => _localName ??= FilePrefix + ExternalId + (CreativeType == "video" ? VideoEnding : "");
}
