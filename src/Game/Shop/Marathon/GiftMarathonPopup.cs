/*
 * Keeps three cards of the gift chain on show, the first of them open. OnOpenStart fills the
 * layout from the current gift onwards, and each card reports its takes through Purchased. Once a
 * gift is used up, its card leaves, the next one is activated and a new card joins at the bottom.
 * The popup follows the marathon's timer while it is open and closes itself when the marathon
 * ends.
 */
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>Shows the gift that can be taken now, and below it the next two, which are locked.</summary>
public sealed class GiftMarathonPopup : Popup<PurchaseViewParam>
{
    private const int Shown = GiftMarathonDataManager.ShownGifts;

    [Stored] private Text _titleText = null!, _timerText = null!;
    [Stored] private GiftLayout _giftsLayout = null!;
    [Stored] private Image _cover = null!;
    [Stored] private PopupHeroine _nolaAnimation = null!;
    [Stored] private ParticleSystem _confettiVfx = null!;

    /// <summary>
    /// Read once per opening. While the marathon is in progress a gift's number equals its place
    /// here, so the index from Purchased can be used directly.
    /// </summary>
    private List<IGift> _gifts = [];

    public IReadOnlyList<GiftMarathonItem> Cards => _giftsLayout.Elements;
    public Transform? GiftButton => Cards is [var current, ..] ? current.PurchaseButton.Transform : null;

    private static GiftMarathonConfig Config => GiftMarathonDataManager.Config;

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => _nolaAnimation.Dress();

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Subscribed before the check below, since OnCloseComplete unsubscribes on that path too.
        GiftMarathonDataManager.EventFinished += OnFinished;
        GiftMarathonDataManager.ResetTimerTick += ShowTime;
        (_cover.Sprite, _titleText.Value) = (Config.GetCover(Config.HeaderBanner), Config.Title);
        _nolaAnimation.Appear();
        // The marathon may have ended while this popup waited behind another one.
        if (!GiftMarathonDataManager.InProgress)
        {
            OnFinished();
            return;
        }

        ShowTime(GiftMarathonDataManager.TimeLeft);
        _confettiVfx.Play();
        _gifts = Config.GetGifts();
        for (var i = 0; i < Shown; i++)
            AddCard(GiftMarathonDataManager.CurrentGiftIndex + i, delay: i * 0.1f);
        Cards[0].Activate(withAnimation: false).Forget();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        // There are no cards if the marathon had already ended on opening.
        if (Cards is [var current, ..])
            current.PlayGlowVfx();
    }

    protected override Task DoHide()
    {
        _confettiVfx.Stop();
        _nolaAnimation.Hide();
        if (Cards is [var current, ..])
            current.StopVfx();
        TooltipManager.DoHide();
        return base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        GiftMarathonDataManager.EventFinished -= OnFinished;
        GiftMarathonDataManager.ResetTimerTick -= ShowTime;
        _confettiVfx.Clear();
        // The cards go back only now, so they stay visible while the popup hides.
        _giftsLayout.Clear();
        base.OnCloseComplete();
    }

    private void ShowTime(TimeSpan left) => _timerText.Value = left.ToTimerText();

    private void OnFinished()
    {
        ShowTime(TimeSpan.Zero);
        CloseOnceOpen().Forget();
    }

    /// <summary>
    /// The end may come while the popup is still opening, so closing waits until it is fully open.
    /// </summary>
    private async Task CloseOnceOpen()
    {
        await Wait.Until(() => ViewState == ViewState.Opened, Alive);
        Close();
    }

    private void AddCard(int place, float delay)
    {
        var card = ShopPool.Get<GiftMarathonItem>(nameof(GiftMarathonItem))!;
        _giftsLayout.Add(card, delay);
        // The chain wraps around: with 5 gifts, place 5 shows gift 0 again.
        card.Init(_gifts[place % _gifts.Count], ViewParam.Reason);
        card.Purchased += (index, count) => OnGiftPurchased(index, count).Forget();
    }

    private async Task OnGiftPurchased(int index, int purchasedCount)
    {
        // Purchased is raised after each take, but the card stays until its gift is used up.
        if (purchasedCount < _gifts[index].AvailableCount)
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // The removed card leaves the list at once, so Cards[0] below is the next gift. The wait
        // lets the cards move up first.
        await _giftsLayout.Remove(Cards[0]);
        Cards[0].Activate(withAnimation: true).Forget();
        // After gift 1 the cards 2 and 3 remain, so place 1 + 3 = 4 joins them.
        AddCard(index + Shown, delay: 0);
    }
}
