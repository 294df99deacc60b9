using System.Buffers;
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>The publisher's answer: which games to show.</summary>
public sealed class CrossPromoResponse
{
    [JsonProperty("lines")] public CrossPromoResponseLine?[] Lines = [];

    /// <exception cref="JsonException">It is no answer.</exception>
    public static CrossPromoResponse Parse(string text) =>
        JsonConvert.DeserializeObject<CrossPromoResponse>(text, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore, DateParseHandling = DateParseHandling.None }) ?? new();
}

/// <summary>One campaign for another game.</summary>
public sealed class CrossPromoResponseLine
{
    /// <summary>The name of every clip in the data folder begins so.</summary>
    public const string FilePrefix = "crosspromo_";
    public const string VideoEnding = ".mp4";

    /// <summary>On any system. Besides, nothing may lead out of the folder.</summary>
    private static readonly SearchValues<char> NotInFileNames = SearchValues.Create([.. "\\/:*?\"<>|", .. Enumerable.Range(0, 32).Select(static code => (char)code)]);

    [JsonProperty("external_id")] public string? ExternalId;
    [JsonProperty("app_title")] public string? AppTitle;
    [JsonProperty("app_store_id")] public string? AppStoreId;
    /// <summary>By this the game is known to be installed already.</summary>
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

    /// <summary>The id names a file.</summary>
    [JsonIgnore] public bool IsUsable => !string.IsNullOrEmpty(ExternalId) && !ExternalId.AsSpan().ContainsAny(NotInFileNames);
    [JsonIgnore] public bool CanBeShown => WasLoaded && !WasInstalled;

    /// <summary>Of its clip in the data folder.</summary>
    public string GetLocalName() => _localName ??= FilePrefix + ExternalId + (CreativeType == "video" ? VideoEnding : "");
}
