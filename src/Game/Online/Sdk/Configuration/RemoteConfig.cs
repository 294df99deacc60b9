using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>The remote configuration. Its file uses names like "ads_places", and names that are unknown here are ignored.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RemoteConfig
{
    /// <summary>The placements and groups of ads. Null in a file that does not mention them.</summary>
    public RCAdsPlaceDTO[]? AdsPlaces;
    public RCAdsGroupDTO[]? AdsGroups;
    public RCAdsSettingsDTO AdsSettings = new();
    public RCRuntimeDTO Runtime = new();
    public PellkitGameConfig GameSettings = new();

    /// <exception cref="JsonException">The text is not a valid configuration.</exception>
    public static RemoteConfig Parse(string text)
    {
        if (!text.StartsWith('{'))
            throw new JsonException("It does not begin with '{'.");
        var config = JsonConvert.DeserializeObject<RemoteConfig>(text, new JsonSerializerSettings
        {
            NullValueHandling = NullValueHandling.Ignore,
            DateParseHandling = DateParseHandling.None,
        })!;
        if (config.AdsPlaces?.Any(place => place is null) == true || config.AdsGroups?.Any(group => group is null) == true)
            throw new JsonException("A place or a group of ads is null.");
        return config;
    }
}

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RCAdsPlaceDTO
{
    public string Place = "", Group = "", Status = "", Type = "";

    [JsonIgnore] public bool IsOff => Status == "off";
}

/// <summary>The pauses and limits for a group of placements of ads, in seconds. 0 means no pause and no limit.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RCAdsGroupDTO
{
    public string Group = "";
    public int SkipAfterStart, SkipAfterFirstAppStart, SkipAfterInterstitial, SkipAfterRewarded;
    /// <summary>The length of the period to which <see cref="SkipPeriodLimit"/> applies, in seconds.</summary>
    public int SkipPeriodDuration;
    /// <summary>The largest number of ads within any period of <see cref="SkipPeriodDuration"/> seconds.</summary>
    public int SkipPeriodLimit;
    public int ForceImpressionEvery;
}

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RCAdsSettingsDTO
{
    public int MaxsdkEnabled, BannerDisabled, BannerBgPadding;
    public string MaxsdkInterstitialId = "", MaxsdkRewardedId = "";
    public int PkInterstitialPopupEnabled, PkInterstitialPopupDelay;
    public string InplayId = "";
    public int InplayAdsCount, InplayRefreshTimeout;
    /// <summary>The address of the publisher's list of other games. The game ships without one, and then requests nothing.</summary>
    public string CrossPromoAddress = "";
}

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RCRuntimeDTO
{
    public int Timestamp, Segment;
    public string Country = "", Hash = "";
    /// <summary>Whether the publisher's SDK writes a log of its own: 1 or more switches it on.</summary>
    public int Debug;
    public int FpsTagMinRate, FpsTagMinSpikes, FpsTagEnabled, FpsOptimisationEnable;
    public int DisableRcV2, DisableNewInterstitialAds, DisableLiveRequest, DisableLocalNotifications;
    public int PkPerformanceServiceEnabled, PkAgeVerificationEnabled;
}
