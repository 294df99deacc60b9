namespace Lumora.Online;

/// <summary>The names under which the SDK knows the placements.</summary>
public static class AdsPlacementExtensions
{
    // Screens ask for availability while they build, so these names are put together once.
    private static readonly Dictionary<RewardAdsPlacement, string> RewardNames =
        Enum.GetValues<RewardAdsPlacement>().ToDictionary(placement => placement, Name);

    public static string GetName(this InterstitialAdsPlacement placement) => $"{PellkitApp.AD_INTERSTITIAL}_{placement}";
    public static string GetName(this RewardAdsPlacement placement) => RewardNames.GetValueOrDefault(placement) ?? Name(placement);

    /// <summary>Whether a screen should show its video button.</summary>
    public static bool IsAvailable(this RewardAdsPlacement placement) => Pellkit.isRewardedAvailable(placement.GetName());

    private static string Name(RewardAdsPlacement placement) => $"{PellkitApp.AD_REWARDED}_{placement}";
}
