using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>The remote configuration. In its file the members are written as in "ads_places"; unknown ones are passed over.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RemoteConfig
{
    /// <summary>These two are missing in a file that says nothing of ads.</summary>
    public RCAdsPlaceDTO[]? AdsPlaces;
    public RCAdsGroupDTO[]? AdsGroups;
    public RCAdsSettingsDTO AdsSettings = new();
    public RCRuntimeDTO Runtime = new();
    public PellkitGameConfig GameSettings = new();

    /// <exception cref="JsonException">It is no configuration.</exception>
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

/// <summary>How long the places of one group stay without an ad, in seconds. 0 is no pause and no limit.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RCAdsGroupDTO
{
    public string Group = "";
    public int SkipAfterStart, SkipAfterFirstAppStart, SkipAfterInterstitial, SkipAfterRewarded;
    /// <summary>No more than the limit within any stretch of this duration.</summary>
    public int SkipPeriodDuration, SkipPeriodLimit;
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
    /// <summary>Where the publisher lists its other games. The game ships none, and then asks nobody.</summary>
    public string CrossPromoAddress = "";
}

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class RCRuntimeDTO
{
    public int Timestamp, Segment;
    public string Country = "", Hash = "";
    /// <summary>From 1 on the SDK writes its own log.</summary>
    public int Debug;
    public int FpsTagMinRate, FpsTagMinSpikes, FpsTagEnabled, FpsOptimisationEnable;
    public int DisableRcV2, DisableNewInterstitialAds, DisableLiveRequest, DisableLocalNotifications;
    public int PkPerformanceServiceEnabled, PkAgeVerificationEnabled;
}
