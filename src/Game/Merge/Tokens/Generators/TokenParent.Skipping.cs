using Lumora.Data;
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Merge;

// What the info panel offers while it cannot produce: a skip for gems, for a video, or for a free recharge.
public sealed partial class TokenParent
{
    private const RewardAdsPlacement SkipVideo = RewardAdsPlacement.merge_parent_timer_skip;

    private bool _isAdsInProgress;

    public GamePlacement Placement => GamePlacement.Merge_ParentTimerSkip;

    public bool IsAdsRefillAvailable =>
        IsRechargeTaught && ForThisSkip(ParentConfig.AdsSkips) && SkipVideo.IsAvailable() && DataManager.IsParentAdRechargeAvailable;

    /// <summary>The last skip is so long ago that prices start from the lowest again.</summary>
    private bool ResetSkipRechargeEnabled => Clock.Now - Modifier.LastSkipPriceTime >= TimeSpan.FromSeconds(ConstantsConfig.ParentSkipRechargePriceCooldown);

    public TimeSpan TimeLeft => (IsPausing ? Modifier.LocalRechargeTime : Modifier.RechargeTime) - Clock.UtcNow;

    /// <summary>It falls with the time left, as of the last tick.</summary>
    public int SkipPrice()
    {
        if (DataManager.ParentFreeRechargeCount > 0)
            return 0;
        if (_timer.IsStarted)
            return PriceOf(_timer.TimeLeft, Cooldown, ForThisSkip(ParentConfig.GlobalSkipPrices));
        if (_localTimer.IsStarted)
            return PriceOf(_localTimer.TimeLeft, LocalCooldown, ParentConfig.LocalSkipPrice);
        return HasCharges ? 1 : ForThisSkip(ParentConfig.GlobalSkipPrices);

        static int PriceOf(TimeSpan left, TimeSpan whole, int wholePrice) => (int)Math.Ceiling((double)Math.Clamp(left.Ticks, 0, whole.Ticks) * wholePrice / whole.Ticks);
    }

    /// <summary>An empty generator gets one batch, not all its charges. One that only pauses keeps what it has.</summary>
    public void SkipTimer(bool fromAds)
    {
        BreakTimers();
        if (IsRechargeTaught)
            Modifier.SkipRechargeCount++;
        (Modifier.LocalRechargeTime, Modifier.LastSkipPriceTime) = (NoPause, Clock.Now);
        if (Modifier.ChargesLeft <= 0)
            AddBatch();
        else
            StartSilentCountdown();
        UpdateIndicator(true).Forget();
        UpdateInfo();
        StateChanged.Raise();
    }

    public override ButtonsFlowParams? GetInfoPanelParams()
    {
        if (HasCharges)
            return base.GetInfoPanelParams();

        var price = SkipPrice();
        var buttons = new ButtonsFlowParams
        {
            MainButtonParams = new()
            {
                Title = IsRechargeTaught ? TimeLeft.ToTimerText() : Texts.Common.MinuteSecond(1, 0),
                ButtonText = price == 0 ? Texts.Common.Free : $"{price}",
                IconSpriteKey = "Currency/Gems",
                IsTimer = true,
                ClickCallback = SkipForGems,
            },
        };
        if (IsAdsRefillAvailable)
        {
            Analytics.TrackRewardedOffer(SkipVideo);
            buttons.AdsButtonParams = new(Texts.Common.Skip, () => AdsUnlock().Forget());
        }
        else if (ConstantsConfig.IsLinearFlow && CanBeDiscarded)
        {
            buttons.AdditionalButtonParams = SellButton(ParentConfig);
            buttons.CanBeRemoved = ParentConfig.SellingPrice == 0;
        }
        return buttons;
    }

    /// <summary>The last entry holds for all further skips.</summary>
    private T? ForThisSkip<T>(T[] bySkipCount) => bySkipCount.AtIndex(Math.Min(Modifier.SkipRechargeCount, bySkipCount.Length - 1));

    public void SkipForGems()
    {
        // The price is asked for inside the call, and is 0 only while the free recharge is still held.
        var isFree = DataManager.ParentFreeRechargeCount > 0;
        CallSkip(this, byAds: false);
        if (isFree)
            DataManager.SpendFreeParentCharge();
    }

    private async Task AdsUnlock()
    {
        bool isRewarded;
        _isAdsInProgress = true;
        _timer.Pause();
        try
        {
            isRewarded = await WatchVideo(SkipVideo);
        }
        finally
        {
            _isAdsInProgress = false;
        }
        if (isRewarded)
            CallSkip(this, byAds: true);
        else
            ResetTimer();
    }
}
