using Velmoran.Services;

namespace Lumora.Online;

/// <summary>Makes the publisher's SDK the provider of all ads.</summary>
public static class PellkitAdsService
{
    public static void Init()
    {
        Advertisements.Interstitial.Providers.Add(new PellkitInterstitial(PellkitApp.AD_INTERSTITIAL));
        Advertisements.RewardedVideo.Providers.Add(new PellkitRewardedVideo(PellkitApp.AD_REWARDED));
        Advertisements.Banner.Providers.Add(new PellkitBanner());
    }
}
