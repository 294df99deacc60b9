/*
 * Lets the player pay for the one offer passed in as the view parameter, then hands over the
 * goods. Both buying buttons run through Take, each with its own payment function: gems are spent
 * at once, while a video is awaited. Only a payment that yields true leads to the reward and then
 * to closing. OnOpenStart fills the view before it is seen, and OnOpenComplete starts the button
 * punches that DoHide stops again.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Sells a dynamic offer for gems, and a cheap one also for a video. It stays open when the offer's time ends.</summary>
public sealed class DynamicOffersPopup : Popup<DynamicOffersPopup.Param>
{
    public new sealed class Param : ViewParam
    {
        public BaseDynamicOffer Offer { get; init; } = null!;
    }

    private const float PunchDelay = 3;

    [Stored] private PopupHeroine _heroine = null!;
    /// <summary>Zudo, who has chosen the goods.</summary>
    [Stored] private PopupFigure _zudo = null!;
    [Stored] private DynamicOfferRewardView _reward = null!;
    [Stored] private Text _priceText = null!;
    [Stored] private ShinyAnimatedButton _buyButton = null!, _adButton = null!;
    [Stored] private BaseButton _noThanksButton = null!;
    /// <summary>The place of the buy button when it stands alone.</summary>
    [Stored] private Transform _oneButtonAnchor = null!;
    /// <summary>The place of the buy button when it stands beside the button for a video.</summary>
    [Stored] private Transform _twoButtonsAnchor = null!;

    /// <summary>
    /// True from an accepted tap until payment and reward have ended. Meanwhile a second purchase
    /// and the way back are both refused.
    /// </summary>
    private bool _isTaking;

    public BaseDynamicOffer Offer => ViewParam.Offer;

    public override void BackPressed()
    {
        if (!_isTaking)
            base.BackPressed();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _buyButton.Click += () => Take(PayGems).Forget();
        _adButton.Click += () => Take(offer => AdsManager.ShowRewardWithMessage(offer.AdsPlacement, Transform)).Forget();
        _noThanksButton.Click += BackPressed;
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => _heroine.Dress();

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Both conditions must hold: a price within the limit for videos and an available
        // placement. With a limit of 20, an offer for 25 gems shows only the buy button, at the
        // single anchor.
        var hasVideo = Offer.IsAdAvailable && Offer.AdsPlacement.IsAvailable();
        _adButton.Object.SetActive(hasVideo);
        _buyButton.Transform.LocalPosition = (hasVideo ? _twoButtonsAnchor : _oneButtonAnchor).LocalPosition;
        if (hasVideo)
            Analytics.TrackRewardedOffer(Offer.AdsPlacement);
        _priceText.ShowPrice(Offer.GemsPrice, Currency.Gems);
        _reward.Show(Offer);
        _heroine.Appear();
        _zudo.Appear();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _buyButton.StartPunch(PunchDelay);
        _adButton.StartPunch(PunchDelay);
    }

    protected override Task DoHide()
    {
        _reward.Cancel();
        _buyButton.StopPunch();
        _adButton.StopPunch();
        _heroine.Hide();
        _zudo.Hide();
        return base.DoHide();
    }

    private static Task<bool> PayGems(BaseDynamicOffer offer)
    {
        DataFolder.WriteTogether();
        var isPaid = PlayerDataManager.TrySpend(offer.GemsPrice, Currency.Gems, offer.GamePlacement, CurrencyBarUpdateType.Apply);
        // The false result makes Take stop without a reward, so this popup stays open for another
        // try.
        if (!isPaid)
            PlayerDataManager.OpenNotEnoughPopup(offer.GemsPrice, Currency.Gems);
        return Task.FromResult(isPaid);
    }

    private async Task Take(Func<BaseDynamicOffer, Task<bool>> pay)
    {
        if (_isTaking || ViewState != ViewState.Opened)
            return;
        _isTaking = true;
        try
        {
            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            // Read once before the waits, so the offer that is paid for is also the one handed
            // over.
            var offer = Offer;
            if (!await pay(offer))
                return;
            await DynamicOffersManager.ApplyOfferReward(offer, _reward.Picture);
            // The popup may have left the opened state during the waits, and then it is not closed
            // a second time.
            if (ViewState == ViewState.Opened)
                Close();
        }
        finally
        {
            // Reached after a refused payment or an exception too; otherwise the buttons and the
            // way back would stay dead.
            _isTaking = false;
        }
    }
}
