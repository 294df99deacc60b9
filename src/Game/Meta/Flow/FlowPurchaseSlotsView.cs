/*
 * Runs the cards by which the flow popup gives or sells bucks: one for a video and two paid ones.
 * Init picks the packs, decides which cards are active and centres them; DoShow brings the view in
 * and starts the effects at its end; DoHide stops both. A click on a paid card leads to Sell,
 * which takes the payment and credits the pack. Sell and an earned video reward both end in
 * FlyAndClose, which updates the counter and closes the popup.
 */
using Lumora.Data;
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Offers bucks in the flow popup: for a video, as the pack that covers what is missing, and as a larger pack.</summary>
public sealed class FlowPurchaseSlotsView : Element
{
    public const string PoolKey = "FlowPurchaseSlotsView";
    /// <summary>
    /// Used when no free pack in the product list fits the current way of selling.
    /// </summary>
    private const string DefaultFreePackId = "bucks_flow";
    private const float RestingY = 7.53f;
    private const int Particles = 7;

    [Stored] private CurrencyShopItem _paidSlot = null!, _preferablePaidSlot = null!;
    [Stored] private FlowAdsBucksSlot _adsSlot = null!;
    /// <summary>The distance from the middle of one card to the next, in units of the world.</summary>
    [Stored] private float _spacing;
    [Stored] private FadeGroup _fadeGroup = null!;

    private PurchaseReason _reason = null!;
    /// <summary>
    /// Kept so that DoHide can kill them; the glare loops without end and would not stop by itself.
    /// </summary>
    private Tween? _glare, _entrance;

    private static bool SellsForGems => ConstantsConfig.ReplaceBucksForDollarsWithBucksForGems;
    private CurrencyShopItem[] PaidSlots => [_paidSlot, _preferablePaidSlot];

    /// <summary>Fills the cards, which stay invisible until <see cref="DoShow"/>.</summary>
    public void Init(int currencyLack, PurchaseReason reason)
    {
        _reason = reason;
        var settings = PurchaseConfig.FlowPopupSlotsParams;
        // Takes the first free bucks pack that has a reference price while bucks are sold for
        // gems, or one without while they are sold for money.
        settings.Id = PurchaseConfig.Products.OfType<FreePackProduct>()
            .FirstOrDefault(static pack => pack.Currency == Currency.Bucks && (pack.ReferencePrice != 0) == SellsForGems)?.Id ?? DefaultFreePackId;
        // The active state set here and in Offer also decides which cards are laid out and which
        // get effects.
        _adsSlot.Object.SetActive(FlowAdsBucksSlot.Video.IsAvailable());
        if (_adsSlot.Object.Active)
            _adsSlot.Init(settings, currencyLack);

        var (covering, larger) = ChoosePacks(currencyLack, settings.PreferablePaidLotId);
        Offer(_paidSlot, covering);
        Offer(_preferablePaidSlot, larger);

        // Only active cards take up room, and the row is centred on 0: three cards stand at -1, 0
        // and 1 times the spacing, two at -0.5 and 0.5, and a single one at 0.
        var shown = Array.FindAll<Element>([_adsSlot, .. PaidSlots], static slot => slot.Object.Active);
        foreach (var (i, slot) in shown.Index())
            slot.Transform.SetLocalPositionX((i - (shown.Length - 1) / 2f) * _spacing);
        _fadeGroup.SetAlpha(0);
    }

    public Tween DoShow()
    {
        _entrance?.Kill();
        Transform.SetLocalScaleXY(0);
        // The parent's height is subtracted so that the view rests at the same height wherever its
        // container stands: with the container at -2 it moves to 9.53. The closing interval delays
        // the end of the tween, which the popup awaits, until 0.2 s after the effects start.
        return _entrance = new Sequence()
            .Append(Transform.DOScaleXY(1.2f, 0.3f).With(Eases.InOutSine))
            .Join(Transform.MoveLocalYTo(RestingY - Parent!.LocalPosition.Y, 0.3f).With(Eases.OutSine))
            .Join(_fadeGroup.Fade(1, 0.3f, FadeElements.All))
            .Append(Transform.DOScaleXY(0.98f, 0.2f).With(Eases.InOutSine))
            .Append(Transform.DOScaleXY(1, 0.1f).With(Eases.InOutSine))
            .Call(StartVFX)
            .Interval(0.2f)
            .BindTo(this);
    }

    public void DoHide()
    {
        _glare?.Kill();
        // A killed entrance no longer reaches its call to StartVFX, which would start the effects
        // again during closing.
        _entrance?.Kill();
        foreach (var slot in PaidSlots)
            slot.StopVfx();
        _adsSlot.Leave();
        _fadeGroup.Fade(0, 0.2f, FadeElements.All);
    }

    protected override void OnWake()
    {
        // Subscribed here and not in Init, which runs again each time the pooled view is reused
        // and would add the handlers twice.
        _adsSlot.Earned += from => FlyAndClose(Currency.Bucks, from);
        foreach (var slot in PaidSlots)
            slot.Clicked += item => Sell(item).Forget();
    }

    /// <summary>Chooses the pack that covers what is missing, and a larger one. When no pack covers it, the largest is offered alone.</summary>
    private static (CurrencyPackProduct? Covering, CurrencyPackProduct? Larger) ChoosePacks(int lack, string preferableId)
    {
        var packs = CurrencyShopCategoryView.GetPackIds(Currency.Bucks).Select(PurchaseManager.GetProduct<CurrencyPackProduct>)
            .OfType<CurrencyPackProduct>().Where(static pack => pack is not IRewardSlotsParams).ToList();
        var largest = packs.MaxBy(static pack => pack.Amount);
        // Takes the first pack in shop order that is large enough. With packs of 100, 500 and 1000
        // and a lack of 300 this is 500; with a lack of 2000 it falls back to 1000.
        var covering = packs.Find(pack => pack.Amount >= lack) ?? largest;
        // A pack for gems has the id of its counterpart for money, followed by "1".
        var preferable = preferableId == "" ? null : PurchaseManager.GetProduct<CurrencyPackProduct>(SellsForGems ? preferableId + "1" : preferableId);
        // If the preferred pack gives the same amount as the covering one, the largest takes its
        // place, so that the two cards differ.
        if (preferable is not null && preferable.Amount == covering?.Amount)
            preferable = largest;
        // The comparison is false if either pack is null, so the second card appears only for a
        // pack that is really larger.
        return (covering, preferable?.Amount > covering?.Amount ? preferable : null);
    }

    private void Offer(CurrencyShopItem slot, CurrencyPackProduct? pack)
    {
        slot.Object.SetActive(pack is not null);
        if (pack is not null)
            slot.Setup(PurchaseConfig.GetShopCategoryInfo(ShopCategoryType.Bucks), pack, _reason, playVfx: false);
    }

    private void StartVFX()
    {
        if (_adsSlot.Object.Active)
            _adsSlot.Invite();
        var glare = new Sequence();
        foreach (var slot in PaidSlots.Where(static slot => slot.Object.Active))
        {
            slot.PlayItemVFX();
            glare.Call(slot.PlayGlareVfx);
        }
        // The pause is drawn once per start, so each round of this loop waits equally long.
        _glare = glare.Interval(Chance.Range(1.2f, 3f)).Loop(-1).BindTo(this);
    }

    // The popup may be closed from outside while the store has the screen. The player gets the pack all the same.
    private async Task Sell(CurrencyShopItem item)
    {
        if (item.Product is not { } pack || BasePopup.Top is not FlowPopup { ViewState: ViewState.Opened })
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // Both are read before the purchase is awaited, since the view may be closed and the card
        // refilled by the time it returns.
        var (use, from) = (Alive, item.PicturePosition);
        // Chosen before payment, so that an unsupported currency throws before anything is spent.
        var placement = pack.Currency switch
        {
            Currency.Bucks => SellsForGems ? GamePlacement.FlowPopup_GemsToBucks : GamePlacement.FlowPopup_Bucks,
            Currency.Gems => GamePlacement.FlowPopup_Gems,
            _ => throw new ArgumentException($"The flow popup does not sell {pack.Currency}", nameof(item)),
        };
        if (CurrencyPackPanel.GetGemsPrice(pack) is { } gems)
        {
            if (!ShopPopup.TrySpend(gems, Currency.Gems, placement))
            {
                PlayerDataManager.OpenNotEnoughPopup(gems, Currency.Gems);
                return;
            }
        }
        else if (!(await PurchaseManager.Purchase(pack, _reason)).IsSuccess)
        {
            return;
        }

        // While the popup is alive the counter is left alone, because FlyAndClose moves it with
        // effects. After a close nothing would do that, so it is updated at once.
        PlayerDataManager.Receive(pack.Amount, pack.Currency, placement, use.IsCancellationRequested ? CurrencyBarUpdateType.Apply : CurrencyBarUpdateType.None);
        if (!use.IsCancellationRequested)
            await FlyAndClose(pack.Currency, from);
    }

    private async Task FlyAndClose(Currency currency, Vector3 from)
    {
        // If the view ends during the flight, the wait throws and Close is not reached. Without a
        // counter for the currency, the popup closes at once.
        if (MainTopBar.Get(currency) is { } bar)
            await bar.ApplyWithEffects(from, LayerHelper.Popup, Particles, 0.8f, 0.5f).WaitAsync(Alive);
        BasePopup.Close(typeof(FlowPopup));
    }
}
