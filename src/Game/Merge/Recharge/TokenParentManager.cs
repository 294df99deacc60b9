using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>Offers a recharge to a player who keeps tapping an empty generator.</summary>
public static class TokenParentManager
{
    /// <summary>When the last offer of this run was closed, in seconds of the game's clock.</summary>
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

    /// <summary>Starts listening for taps. Must come before any board listens, so that the tap for the last charge still finds that charge.</summary>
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
