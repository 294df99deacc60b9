namespace Lumora.Online;

/// <summary>Gives the names under which the publisher's SDK knows the placements of ads.</summary>
public static class AdsPlacementExtensions
{
    // The names are built once, because many screens ask for them while they open.
    private static readonly Dictionary<RewardAdsPlacement, string> RewardNames =
        Enum.GetValues<RewardAdsPlacement>().ToDictionary(placement => placement, Name);

    public static string GetName(this InterstitialAdsPlacement placement) => $"{PellkitApp.AD_INTERSTITIAL}_{placement}";
    public static string GetName(this RewardAdsPlacement placement) => RewardNames.GetValueOrDefault(placement) ?? Name(placement);

    /// <summary>Whether a rewarded video is available, so that a screen can show its video button.</summary>
    public static bool IsAvailable(this RewardAdsPlacement placement) => Pellkit.isRewardedAvailable(placement.GetName());

    private static string Name(RewardAdsPlacement placement) => $"{PellkitApp.AD_REWARDED}_{placement}";
}
