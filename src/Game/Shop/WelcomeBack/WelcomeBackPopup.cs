/*
 * Fills a popup from the gift that WelcomeBackManager has chosen and pays that gift on the way
 * out. OnOpenStart takes one pooled view per slot, and the show and hide animations run over the
 * same list. BackPressed does not close at once: it starts Collect, which marks the gift as
 * collected, waits for the flights and only then calls the base BackPressed. OnCloseComplete hands
 * the views back to the pool.
 */
namespace Lumora.Shop;

/// <summary>Shows the gift for coming back, and collects it whichever way the player closes the popup.</summary>
public sealed class WelcomeBackPopup : Popup
{
    private const string SlotKey = "BundleItemSlotView [WelcomeBack]";

    [Stored] private GridLayout _rewardsLayout = null!;
    [Stored] private ShinyButton _collectButton = null!;
    [Stored] private ParticleSystem _vfx = null!;

    /// <summary>The views of the gift's contents, currencies before tokens.</summary>
    private readonly List<BundleItemSlotView> _slots = [];
    /// <summary>
    /// Stays true from the first accepted press until the next opening, so a second press during
    /// the flights cannot start Collect again.
    /// </summary>
    private bool _isPaying;

    public override void BackPressed()
    {
        if (ViewState == ViewState.Opened && !_isPaying)
            Collect().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _isPaying = false;
        _collectButton.StartPunch(3);
        _vfx.Play();
        foreach (var slot in WelcomeBackManager.CurrentGift?.GetSlots() ?? [])
        {
            var view = ShopPool.Get<BundleItemSlotView>(SlotKey)!;
            view.SetData(slot);
            _rewardsLayout.Add(view);
            _slots.Add(view);
            view.PlayVFX();
        }
    }

    protected override Task DoShow() => Task.WhenAll([base.DoShow(), .. _slots.Select(static view => view.DoShow(0.1f))]);

    protected override Task DoHide()
    {
        _collectButton.StopPunch();
        return Task.WhenAll([base.DoHide(), .. _slots.Select(static view => view.DoHide())]);
    }

    protected override void OnCloseComplete()
    {
        _slots.ForEach(static view => view.StopVFX(alsoClear: true));
        _slots.Clear();
        _rewardsLayout.Clear(ShopPool.Release);
        base.OnCloseComplete();
    }

    private async Task Collect()
    {
        _isPaying = true;
        _vfx.Stop();
        // The popup comes back without a gift if another one took its place during the flights.
        if (WelcomeBackManager.IsGiftWaiting && WelcomeBackManager.CurrentGift is { } gift)
        {
            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            Sounds.UI.prize_flies_out.PlaySound();
            // Must stay in the same frame as the payment below, so put no await between them.
            WelcomeBackManager.CollectGift();
            // Currency views come first in the list: with 2 currencies and 3 tokens, the first 2
            // of 5 views give the start points.
            Vector3[] icons = [.. _slots.Take(gift.CurrencySlots.Count).Select(static view => view.IconPosition)];
            await BundleProduct.ApplyWithEffects(gift.CurrencySlots, gift.Slots, icons, GamePlacement.WelcomeBackPopup, hideBarAfterPurchase: true).WaitAsync(Alive);
        }
        base.BackPressed();
    }
}
