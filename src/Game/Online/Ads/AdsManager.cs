using Lumora.Data;
using Lumora.MiniGames;
using Lumora.Shop;
using Lumora.Story;
using Velmoran.Services;

namespace Lumora.Online;

/// <summary>
/// Every ad of the game is asked for here. It decides whether an interstitial may come at all; how often is the SDK's
/// business. Requests belong to the whole game: a video is counted and paid also when the view that asked has closed.
/// </summary>
public static class AdsManager
{
    private static readonly HashSet<Type?> IgnorePages = [typeof(LoadingPage), typeof(MainPage), typeof(TikTokPage)];
    private static readonly HashSet<Type?> IgnoreViewsForFadeOnShow = [typeof(RetryEpisodePopup), typeof(SaveHerPopup)];

    private static bool _firstFadeAfterShowStartedSkip = true;
    private static bool _bannerShown;

    /// <summary>After every rewarded request.</summary>
    public static event Action<RewardedVideo.State>? RewardShowed;
    /// <summary>After every interstitial request that passed the gates, whatever came of it.</summary>
    public static event Action<Interstitial.State>? InterShowed;

    public static bool IsInterstitialAvailable => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.Inters);

    /// <summary>From now on page changes and curtains may bring an interstitial.</summary>
    public static void Init()
    {
        BasePage.BeforePageTransitionFunc = new InterShowBeforePageTransitionFunc();
        Fade.SetAfterShowFunc(FadeAfterShowStarted);
    }

    public static bool IsAvailablePlacement(RewardAdsPlacement placement) => placement.IsAvailable();

    public static async Task ShowInterstitial(InterstitialAdsPlacement placement)
    {
        if (!IsInterstitialAvailable || StoryManager.Story is { IsPlaying: true } || !DebugConfig.ShowInterstitial || NoAdsManager.IsPurchased)
            return;

        var name = PellkitInterstitial.AvailablePlacement = placement.GetName();
        var state = await Advertisements.Interstitial.Show(name);
        if (state == Interstitial.State.Complete)
        {
            AnalyticsDataManager.OnInterstitialShown();
            await NoAdsManager.TryShowAfterInter();
        }
        InterShowed.Raise(state);
    }

    /// <summary>Says nothing to the player when it fails.</summary>
    public static async Task<RewardedVideo.State> ShowReward(RewardAdsPlacement placement)
    {
        var state = RewardedVideo.State.Complete;
        if (DebugConfig.ShowReward)
        {
            state = await Advertisements.RewardedVideo.Show(placement.GetName());
            if (state == RewardedVideo.State.Complete)
                AnalyticsDataManager.OnAdsRewardShown();
        }
        RewardShowed.Raise(state);
        return state;
    }

    /// <summary>True when the reward is earned; otherwise a toast rises from the anchor. Input is blocked meanwhile.</summary>
    public static async Task<bool> ShowRewardWithMessage(RewardAdsPlacement placement, Transform? anchor, float rise = PopupMessage.Rise)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var state = await ShowReward(placement);
        if (state != RewardedVideo.State.Complete)
            PopupMessage.ShowVideoNotAvailable(anchor, rise);
        return state == RewardedVideo.State.Complete;
    }

    public static Task ShowInterBeforePageTransition(View? view)
    {
        if (!IsInterstitialAvailable)
            return Task.CompletedTask;
        var page = view?.GetType();
        if (!IgnorePages.Contains(page))
            return ShowInterstitial(InterstitialAdsPlacement.page_open);
        // Only the first way home after the unlocking is spared.
        if (page == typeof(MainPage))
            IgnorePages.Remove(page);
        return Task.CompletedTask;
    }

    public static Task FadeAfterShowStarted()
    {
        // The first curtain of a run belongs to the loading.
        var isSpared = _firstFadeAfterShowStartedSkip
            || IgnoreViewsForFadeOnShow.Contains(BasePopup.Top?.GetType())
            || IgnoreViewsForFadeOnShow.Contains(BasePage.TopPage?.GetType());
        _firstFadeAfterShowStartedSkip = false;
        return isSpared ? Task.CompletedTask : ShowInterstitial(InterstitialAdsPlacement.splash_shown);
    }

    public static void ShowBanner()
    {
        if (!DebugConfig.ShowBanner)
            return;
        _bannerShown = true;
        Advertisements.Banner.Show().Forget();
    }

    public static void HideBanner()
    {
        if (_bannerShown)
            Advertisements.Banner.Hide();
        _bannerShown = false;
    }

    private sealed class InterShowBeforePageTransitionFunc : IBeforePageTransitionFunc
    {
        public Task GetFunc(View? view) => ShowInterBeforePageTransition(view);
    }
}
