using Lumora.Data;
using Lumora.Online;

namespace Lumora.Scenes;

/// <summary>Ads for scenes and tests, in which there are none until they are switched on.</summary>
public static class TrialAds
{
    /// <summary>Makes videos available at once, and interstitials in every place and without a pause once their feature is unlocked.</summary>
    public static void SwitchOn()
    {
        PellkitAdsService.Init();
        PellkitBridge.AdsAvailable = true;
        if (RemoteConfigProvider.IsInitialized)
            DropLimits();
        else
            DropLimitsLater().Forget();

        static void DropLimits() => (PKManager.Instance.RemoteConfig.AdsPlaces, PKManager.Instance.RemoteConfig.AdsGroups) = ([], []);

        static async Task DropLimitsLater()
        {
            await Wait.Until(() => RemoteConfigProvider.IsInitialized, Game.Running);
            DropLimits();
        }
    }

    public static void SetInterstitialsUnlocked(bool isUnlocked)
    {
        if (isUnlocked)
            FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Inters, forced: true);
        else
            FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures.Remove(FeatureNames.Inters);
    }

    /// <summary>The ad or support page on screen, or null.</summary>
    public static SdkScreen? OnScreen => Scene.FindFirst<SdkScreen>();

    /// <summary>Taps the close button of the ad or support page, as an impatient player would.</summary>
    public static Task Leave(Player player) => player.Tap("Sheet/Leave");

    /// <summary>Watches a video until its reward is earned, and closes it.</summary>
    public static async Task Watch(Player player)
    {
        await player.See("Sheet/Earned");
        await Leave(player);
    }
}
