using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>Offers a recharge to a player who keeps tapping an empty generator.</summary>
public static class TokenParentManager
{
    /// <summary>When the offer of a recharge was last closed since the launch, in seconds of the game's clock. Null if it never was.</summary>
    private static float? _lastShowTime;
    private static int _tapsCount;
    // This is the record and not the view, because views return to a pool and show other tokens.
    private static TokenData? _lastClickedParent;

    public static bool IsAvailable => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ParentADSkipCooldown);

    private static TokenParentRechargeRewardConfig Config => GameConfig.TokenParentRechargeRewardConfig;

    private static bool IsDue =>
        _tapsCount >= Config.TapsShowTrigger
        && (_lastShowTime is not { } last || Clock.Time - last >= Config.CooldownShowTrigger)
        && GameService.CurrentGameContainer.MergeDataManager.IsRechargePopupCountInLimit
        && BasePopup.IsStackEmpty
        && !TutorialController.IsRunning
        && TutorialController.IsStepCompleted(TutorialId.Parent);

    /// <summary>
    /// Starts listening for taps on generators. Must be called before any board listens, so that the tap that uses the last charge does not count as
    /// a tap on an empty generator.
    /// </summary>
    public static void Init() => TokenWrapper.Click += OnTokenClicked;

    public static async Task ShowPopup(BaseToken parent)
    {
        var board = parent.GameController;
        board.MergeDataManager.OnParentRechargePopupShowed();
        _tapsCount = 0;
        await PopupAsyncManager.OpenAndWaitClose<TokenParentRechargePopup>(new TokenParentRechargePopup.TokenParentRechargePopupParam { Token = parent.TokenData });
        _lastShowTime = Clock.Time;
        board.OnTokenInfoUpdated(parent);
    }

    private static void OnTokenClicked(TokenWrapper holder)
    {
        if (!IsAvailable || holder.Token is not IRechargingToken { IsAdsRefillAvailable: true } generator)
            return;
        var isRepeated = !generator.HasCharges && holder.TokenData == _lastClickedParent;
        (_lastClickedParent, _tapsCount) = (holder.TokenData, isRepeated ? _tapsCount + 1 : 0);
        if (isRepeated && IsDue)
            ShowPopup(holder.Token).Forget();
    }
}
