using Lumora.Data;
using Lumora.MiniGames;
using Lumora.Shop;
using Lumora.Story;
using Velmoran.Services;

namespace Lumora.Online;

/// <summary>
/// Requests all ads of the game. It decides whether an interstitial may be shown at all, and the publisher's SDK decides how often. A rewarded video
/// counts even if the popup or page that requested it has closed meanwhile.
/// </summary>
public static class AdsManager
{
    private static readonly HashSet<Type?> IgnorePages = [typeof(LoadingPage), typeof(MainPage), typeof(TikTokPage)];
    private static readonly HashSet<Type?> IgnoreViewsForFadeOnShow = [typeof(RetryEpisodePopup), typeof(SaveHerPopup)];

    private static bool _firstFadeAfterShowStartedSkip = true;
    private static bool _bannerShown;

    /// <summary>Raised after every request for a rewarded video, with its result.</summary>
    public static event Action<RewardedVideo.State>? RewardShowed;
    /// <summary>Raised with the result of a request for an interstitial. Not raised when this class has refused the request itself.</summary>
    public static event Action<Interstitial.State>? InterShowed;

    public static bool IsInterstitialAvailable => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.Inters);

    /// <summary>
    /// Starts showing interstitial ads when the game changes from one page to another, and when the curtain that hides a change of scene has closed.
    /// </summary>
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

    /// <summary>Shows a rewarded video. When it fails, the player gets no message.</summary>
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

    /// <summary>
    /// Shows a rewarded video and returns whether the reward was earned. Otherwise a message rises from the anchor. Input is blocked until then.
    /// </summary>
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
        // Only the first return to the main page after the feature has opened is without an ad.
        if (page == typeof(MainPage))
            IgnorePages.Remove(page);
        return Task.CompletedTask;
    }

    public static Task FadeAfterShowStarted()
    {
        // The first curtain after a launch belongs to the loading of the game.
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
