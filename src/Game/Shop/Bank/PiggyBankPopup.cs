/*
 * Shows how full the piggy bank is and offers one button with two roles. OnOpenStart fills the
 * view through ShowContent; a press then either starts Buy, if the bank has reached a threshold
 * with a product, or closes the popup and leads to the board. Buy purchases, pays out, animates
 * the gems, closes and lastly announces the restart. While it runs, _isBuying blocks Back and
 * further presses.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Sells the content of the piggy bank. While that is too little to be sold, the popup's button leads to the board instead.</summary>
public sealed class PiggyBankPopup : Popup<PurchaseViewParam>
{
    private const int FlyingGems = 7;

    [Stored] private Text _resourceAmountText = null!, _descriptionText = null!, _buttonLabel = null!;
    [Stored] private PiggyBankProgressBar _progressBar = null!;
    [Stored] private ShinyButton _button = null!;
    [Stored] private Image _bank = null!;
    [Stored] private Sprite _empty = null!, _half = null!, _full = null!;
    [Stored] private ParticleSystem _burst = null!;

    private bool _isBuying;

    public BaseButton Button => _button;

    public override void BackPressed()
    {
        if (!_isBuying)
            base.BackPressed();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _button.Click += OnButtonClicked;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _button.StartPunch(3);
        // Prices may arrive while the popup is open, and ShowPrice then renews the label.
        // OnCloseComplete must remove this handler, or the event would keep the closed popup
        // alive.
        PurchaseManager.PricesKnown += ShowPrice;
        ShowContent();
        _descriptionText.Value = Texts.Popup.KittyBank.Description(PiggyBankManager.Config.Amounts.FirstOrDefault());
        if (PiggyBankManager.GetCurrentProduct() is not { } product)
            return;
        Analytics.TrackEvent("piggy_offer", $"{product.Resource.Amount}");
        Analytics.TrackIapOffer(product.Id, ViewParam.Reason);
    }

    protected override void OnCloseComplete()
    {
        PurchaseManager.PricesKnown -= ShowPrice;
        base.OnCloseComplete();
        _button.StopPunch();
        _burst.Stop(clear: true);
        _progressBar.Dispose();
    }

    private void ShowContent()
    {
        var amount = PiggyBankManager.CurrentProgress;
        _resourceAmountText.Value = $"<q=Gems>{amount}";
        // With thresholds of 100, 200 and 300, an amount of 99 shows the empty bank, 100 to 299
        // the half-full one and 300 the full one.
        _bank.Sprite = PiggyBankManager.GetCurrentThresholdData() is null ? _empty : amount < PiggyBankManager.MaxResourceAmount ? _half : _full;
        _progressBar.Init().Forget();
        ShowPrice();
    }

    /// <summary>
    /// The label falls back to Play when there is no product or its price is null.
    /// </summary>
    private void ShowPrice() => _buttonLabel.Value = PiggyBankManager.GetCurrentProduct()?.Price ?? Texts.Common.Play;

    private void OnButtonClicked()
    {
        if (ViewState != ViewState.Opened || _isBuying)
            return;
        if (PiggyBankManager.GetCurrentProduct() is { } product)
        {
            Buy(product).Forget();
            return;
        }
        Close();
        if (!BasePage.IsOpened<MergePage>() && !ConstantsConfig.IsMergelessFlow)
            TransitionManager.OpenPageBehindFade<MergePage>();
    }

    private async Task Buy(Product product)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _isBuying = true;
        try
        {
            if (!(await PurchaseManager.Purchase(product, ViewParam.Reason)).IsSuccess)
                return;
            // This must come before PayOut, which sets CurrentProgress back to zero.
            Analytics.TrackEvent("piggy_taken", $"{PiggyBankManager.CurrentProgress}");
            // The gems are booked before the animation starts, so the player has them even if the
            // flight is interrupted.
            PiggyBankManager.PayOut();
            await FlyGems();
            Close();
            PiggyBankManager.OnPurchaseSucceeded();
        }
        finally
        {
            // Also reached after a failed purchase or an exception, so that Back and the button
            // work again.
            _isBuying = false;
        }
    }

    private async Task FlyGems()
    {
        // The starting point is taken before ShowContent writes the emptied amount, which can move
        // the end of the text.
        var (bar, from) = (MainTopBar.GemsBar, _resourceAmountText.Transform.ToWorld(_resourceAmountText.GetTextEndPosition()));
        // Remembered before DoShow changes it, so that the bar can afterwards go back to the
        // page's layer or be hidden again.
        var wasShown = bar.IsShowed;
        Sounds.UI.buy.PlaySound();
        _burst.Play();
        await bar.DoShow(LayerHelper.Popup).WaitAsync(Game.Running);
        ShowContent();
        await bar.ApplyWithEffects(from, LayerHelper.Popup, FlyingGems).WaitAsync(Game.Running);
        await (wasShown ? bar.ChangeLayer(LayerHelper.Page) : bar.DoHide()).WaitAsync(Game.Running);
    }
}
