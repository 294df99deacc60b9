using Lumora.Data;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Merge;

// What the info panel offers while the generator cannot produce: a skip for gems, for a video, or for a free recharge.
public abstract partial class RechargingGenerator
{
    public GamePlacement Placement => GamePlacement.Merge_ParentTimerSkip;

    public bool IsAdsRefillAvailable => IsRechargeTaught && ForThisSkip(AdsSkips) && SkipVideo.IsAvailable() && DataManager.IsParentAdRechargeAvailable;

    protected static bool IsRechargeTaught => TutorialController.IsStepCompleted(TutorialId.Parent);

    protected abstract RewardAdsPlacement SkipVideo { get; }
    protected abstract int[] SkipPrices { get; }
    protected abstract bool[] AdsSkips { get; }
    /// <summary>The price in gems for skipping the wait while the generator shows no countdown.</summary>
    protected virtual int RestingSkipPrice => HasCharges ? 1 : ForThisSkip(SkipPrices);

    /// <summary>
    /// Whether the last skip is so long ago that the next one costs the first price again. A date equally far in the future, from a wrong clock,
    /// counts as well.
    /// </summary>
    private bool ResetSkipRechargeEnabled => (Clock.Now - State.LastSkipPriceTime).Duration() >= TimeSpan.FromSeconds(ConstantsConfig.ParentSkipRechargePriceCooldown);

    /// <summary>Returns the price in gems for skipping the generator's wait. It falls with the time that is left.</summary>
    public int SkipPrice() =>
        DataManager.ParentFreeRechargeCount > 0 ? 0 : _timer.IsStarted ? Countdown.Price(_timer.TimeLeft, Cooldown, ForThisSkip(SkipPrices)) : RestingSkipPrice;

    public abstract void SkipTimer(bool fromAds);

    public override ButtonsFlowParams? GetInfoPanelParams()
    {
        if (HasCharges)
            return base.GetInfoPanelParams();

        var price = SkipPrice();
        var buttons = new ButtonsFlowParams
        {
            MainButtonParams = new()
            {
                Title = CanRecharge ? TimeLeft.ToTimerText() : Texts.Common.MinuteSecond(1, 0),
                ButtonText = price == 0 ? Texts.Common.Free : $"{price}",
                IconSpriteKey = "Currency/Gems",
                IsTimer = true,
                ClickCallback = SkipForGems,
            },
        };
        if (IsAdsRefillAvailable)
            buttons.AdsButtonParams = VideoSkipButton(Texts.Common.Skip, SkipVideo, _timer, ResetTimer);
        else if (TokenConfig!.CanBeSold && CanBeDiscarded)
        {
            buttons.AdditionalButtonParams = SellButton(TokenConfig);
            buttons.CanBeRemoved = TokenConfig.SellingPrice == 0;
        }
        return buttons;
    }

    public void SkipForGems()
    {
        // This is read before the call, because the price asked for inside it is 0 only while the free recharge is still held.
        var isFree = DataManager.ParentFreeRechargeCount > 0;
        CallSkip(this, byAds: false);
        if (isFree)
            DataManager.SpendFreeParentCharge();
    }

    /// <summary>Ends the generator's countdown and counts the skip, which makes the next one more expensive.</summary>
    protected void CountSkip()
    {
        BreakTimers();
        if (IsRechargeTaught)
            State.SkipRechargeCount++;
        State.LastSkipPriceTime = Clock.Now;
    }

    /// <summary>
    /// Returns the entry that applies to the next skip, from a list by the number of earlier skips. The last entry applies to all further ones.
    /// </summary>
    private T? ForThisSkip<T>(T[] bySkipCount) => bySkipCount.AtIndex(Math.Min(State.SkipRechargeCount, bySkipCount.Length - 1));
}
