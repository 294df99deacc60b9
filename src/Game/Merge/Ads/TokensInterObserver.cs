/*
 * Counts down from a configured number as four mechanics report spent charges. Once the count
 * reaches zero, a charge starts the interstitial if one is available and none is in progress. The
 * count is then refilled from the number read in Subscribe, so a changed setting has no effect
 * before the next Subscribe.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>Asks for an interstitial after a number of taps that cost a charge. The shipped configuration allows none on the board.</summary>
public sealed class TokensInterObserver : BaseGameObserver
{
    private const InterstitialAdsPlacement Placement = InterstitialAdsPlacement.merge_token_tap;

    private static readonly string PlacementName = Placement.GetName();

    private int _requiredTapsAmount, _remainedTapsAmount;
    private bool _isInterInProgress;

    protected override void Subscribe()
    {
        _requiredTapsAmount = _remainedTapsAmount = GameConfig.GameSettings.InterstitialsConfig.TapsOnTokenToDisplayInter;
        GameController.GetMechanics<ParentMechanics>()?.ChargeSpent += OnChargeSpent;
        GameController.GetMechanics<AutoParentMechanics>()?.ChargeSpent += OnChargeSpent;
        GameController.GetMechanics<PowerupMechanics>()?.ChargeSpent += OnChargeSpent;
        GameController.GetMechanics<EaterMechanics>()?.ChargeSpent += OnChargeSpent;
    }

    protected override void Unsubscribe()
    {
        GameController.GetMechanics<ParentMechanics>()?.ChargeSpent -= OnChargeSpent;
        GameController.GetMechanics<AutoParentMechanics>()?.ChargeSpent -= OnChargeSpent;
        GameController.GetMechanics<PowerupMechanics>()?.ChargeSpent -= OnChargeSpent;
        GameController.GetMechanics<EaterMechanics>()?.ChargeSpent -= OnChargeSpent;
    }

    private void OnChargeSpent(TokenEater eater) => OnChargeSpent();

    // When no ad is available, the next tap asks again.
    private void OnChargeSpent()
    {
        // The count can fall below zero while no ad can start. With 10 required, the tenth charge
        // asks at 0 and the eleventh asks again at -1.
        _remainedTapsAmount--;
        if (_remainedTapsAmount <= 0 && !_isInterInProgress && Pellkit.isInterstitialAvailable(PlacementName, 0))
            Show().Forget();
    }

    private async Task Show()
    {
        // Set before the first await, so a charge spent during the ad cannot start a second one.
        _isInterInProgress = true;
        // The refill runs even if the ad call throws, and it discards charges counted meanwhile.
        try
        {
            await AdsManager.ShowInterstitial(Placement);
        }
        finally
        {
            (_isInterInProgress, _remainedTapsAmount) = (false, _requiredTapsAmount);
        }
    }
}
