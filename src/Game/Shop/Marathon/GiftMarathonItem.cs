/*
 * Shows one gift of the chain on a card that is taken from a pool and reused. Init fills the card
 * in its locked state, and Activate later opens the lock and lets the button work. A tap then buys
 * or simply takes the gift, lets GiftMarathonDataManager count and pay it, and plays the
 * collecting animation. After that the card offers itself again if the gift has takes left, and
 * raises Purchased in either case. IsActivated guards this cycle: it is true only while the card
 * waits for a tap.
 */
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>A card of the gift marathon. It is locked at first, and can then be taken as often as its counter says.</summary>
public sealed class GiftMarathonItem : ListElement, Velmoran.ObjectPool.ICreatable, Velmoran.ObjectPool.IReleasable
{
    /// <summary>
    /// RewardsApart is the number of seconds between the starts of two rewards' collecting
    /// animations.
    /// </summary>
    private const float SmallScale = 0.3f, RewardsApart = 0.25f;

    public sealed class ButtonLook
    {
        public Sprite Button = null!;
        public Color Outline;
    }

    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private Transform _container = null!;
    [Stored] private Image _cover = null!;
    [Stored] private HorizontalLayout _rewardsLayout = null!;
    /// <summary>The width of the row of rewards, in units of the world. A longer row shrinks.</summary>
    [Stored] private float _rowWidth;
    [Stored] private Text _availableCountText = null!, _availableTitleText = null!, _purchaseText = null!;
    [Stored] private BaseUiButton _purchaseButton = null!;
    [Stored] private Image _buttonImage = null!;
    [Stored] private ButtonLook _openLook = new(), _lockedLook = new();
    [Stored] private SkeletonAnimation _lockAnimation = null!;
    [Stored] private ParticleSystem _lockSparks = null!;
    [Stored] private BaseUiAnimation _purchasePanelAnimation = null!, _purchasedPanelAnimation = null!;
    [Stored] private ShinyImageAnimation _checkShineAnimation = null!, _buttonShine = null!;
    [Stored] private PunchScaleContainer _punchScale = null!;

    private readonly List<GiftItemSlotView> _giftItems = [];
    private PurchaseReason _purchaseReason = null!;
    private Tween? _scaleTween;
    /// <summary>
    /// The price's place and width as they were on creation. WidenPrice computes from these and not
    /// from the present values, so repeated calls do not add up.
    /// </summary>
    private float _purchaseTextDefaultLocalPosX, _purchaseTextDefaultBoundaryX;

    /// <summary>Raised when the rewards have gone, with the gift's place in the chain and how often it was taken.</summary>
    public event Action<int, int>? Purchased;

    public IGift Gift { get; private set; } = null!;
    /// <summary>Whether a tap on the button takes the gift.</summary>
    public bool IsActivated { get; private set; }
    public BaseUiButton PurchaseButton => _purchaseButton;

    public void OnCreated()
    {
        (_purchaseTextDefaultLocalPosX, _purchaseTextDefaultBoundaryX) = (_purchaseText.Transform.LocalPosition.X, _purchaseText.Boundary.X);
        _purchaseButton.Click += () => OnPurchaseButtonClick().Forget();
    }

    /// <summary>
    /// Readies the card for its next use. The popup adds a handler to Purchased each time it takes
    /// a card, so old handlers must go or one take would be handled twice. Init does not reset
    /// IsActivated, so a card released while open would otherwise come back open.
    /// </summary>
    public void OnReleased()
    {
        (Purchased, IsActivated) = (null, false);
        _giftItems.Clear();
        _rewardsLayout.Clear(release: true);
    }

    public void Init(IGift gift, PurchaseReason purchaseReason)
    {
        (Gift, _purchaseReason) = (gift, purchaseReason);
        // A reused card may have left with its purchased panel showing, so both panels are set
        // back.
        _purchasePanelAnimation.Object.SetActive(true);
        _purchasePanelAnimation.Show();
        _purchasedPanelAnimation.Object.SetActive(false);

        var config = GiftMarathonDataManager.Config;
        _cover.Sprite = config.GetCover(gift.Cover);
        _availableCountText.SetOutline(_availableTitleText.Color = config.GetColor(gift.Cover));
        // Only the current gift can be partly taken. The cards below it start with their full
        // count.
        ShowCount(gift.Number == GiftMarathonDataManager.CurrentGiftIndex ? GiftMarathonDataManager.CurrentGiftPurchasedCount : 0);
        Wear(_lockedLook);
        _lockAnimation.Object.SetActive(true);
        _lockAnimation.ClearState();
        WidenPrice(0, 0);
        _purchaseText.Value = gift is GiftProduct product ? product.Price : Texts.Common.Free;

        foreach (var slot in gift.GetSlots())
        {
            var view = Recycler.Get<GiftItemSlotView>()!;
            _giftItems.Add(view);
            _rewardsLayout.Add(view);
            // The effects must be chosen before StopVfx below, which uses them. The picture loads
            // on its own and may appear later.
            view.SetEffects(gift.Cover);
            view.SetData(slot).Forget();
        }
        // The last reward has no space after it, so one is taken off: three rewards 2 wide with a
        // space of 0.5 give 3 * 2.5 - 0.5 = 7.
        _rewardsLayout.Transform.Fit(_giftItems.Sum(view => view.Width + _rewardsLayout.Space) - _rewardsLayout.Space, _rowWidth);
        StopVfx();
    }

    /// <summary>
    /// Opens the lock, at once or with its animation. IsActivated is set last, so taps during the
    /// animation do nothing. If the card is released meanwhile, the wait is cancelled and the
    /// remaining steps are skipped.
    /// </summary>
    public async Task Activate(bool withAnimation)
    {
        // A paid gift is reported when it becomes the one on offer, not while it is still locked.
        // Offering it again after a take does not report it anew.
        if (Gift is GiftProduct product)
            Analytics.TrackIapOffer(product.Id, _purchaseReason);
        if (withAnimation)
        {
            Sounds.UI.prize_box_open.PlaySound();
            _lockSparks.Play();
            await _lockAnimation.SetAnimation(0, "LockOpen", loop: false).Completed(Alive);
            Wear(_openLook);
            PlayGlowVfx();
            // The move slows down towards its end while the width grows evenly: at t = 0.5 the
            // price has gone 1 - 0.0625 = 0.9375 of its way but has half its extra width.
            await Tween.Progress(t => WidenPrice(1 - MathF.Pow(1 - t, 4), t), 0.3).EndWith(this).Completed(Alive);
        }
        Wear(_openLook);
        WidenPrice(1, 1);
        _lockAnimation.Object.SetActive(false);
        IsActivated = true;
    }

    public void Show(float delay)
    {
        // Alpha and scale are set before the delay, so the card stays invisible until its turn.
        _fadeGroup.SetAlpha(0);
        _container.SetLocalScaleXY(SmallScale);
        ScaleTo(1, alpha: 1, 0.3f, Eases.InOutExpo).After(delay);
    }

    public Tween Hide() => ScaleTo(SmallScale, alpha: 0, 0.2f, Eases.InOutSine);

    public void PlayGlowVfx()
    {
        _giftItems.ForEach(static view => view.PlayGlowVfx());
        _buttonShine.StartShine(1);
        _punchScale.StartPunch(1);
    }

    public void StopVfx()
    {
        _giftItems.ForEach(static view => view.StopVfx());
        _buttonShine.StopShine();
        _buttonShine.Reset();
        _punchScale.StopPunch(scale: true);
    }

    private Tween ScaleTo(float scale, float alpha, float duration, Ease ease)
    {
        // Show and Hide drive the same scale and alpha, so the earlier tween must end before a new
        // one starts.
        _scaleTween?.Kill();
        return _scaleTween = new Sequence().Join(_container.DOScaleXY(scale, duration).With(ease)).Join(_fadeGroup.Fade(alpha, duration, FadeElements.All).With(ease)).EndWith(this);
    }

    private void Wear(ButtonLook look)
    {
        _buttonImage.Sprite = look.Button;
        _purchaseText.SetOutline(look.Outline);
    }

    /// <summary>
    /// Shows what is left: with 3 available and 1 taken it reads 2/3.
    /// </summary>
    private void ShowCount(int taken) => _availableCountText.Value = $"{Gift.AvailableCount - taken}/{Gift.AvailableCount}";

    /// <summary>Moves the price to the middle of the button and widens it, as the lock beside it disappears. Both values run from 0 to 1.</summary>
    private void WidenPrice(float moved, float widened)
    {
        _purchaseText.SetLocalPositionX(_purchaseTextDefaultLocalPosX * (1 - moved));
        _purchaseText.Boundary = _purchaseText.Boundary with { X = _purchaseTextDefaultBoundaryX + widened };
    }

    private async Task OnPurchaseButtonClick()
    {
        if (!IsActivated)
            return;
        // Cleared before the first wait, so a second tap cannot start another purchase of the same
        // gift.
        IsActivated = false;
        // The marathon may end while the store asks. The gift is paid all the same, but this card may then show another one.
        var (gift, alive) = (Gift, Alive);
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // A free gift counts as taken at once; a paid one only if the store reports success.
        var isTaken = gift is not GiftProduct product || (await PurchaseManager.Purchase(product, _purchaseReason)).IsSuccess;
        if (isTaken)
            GiftMarathonDataManager.Take(gift);
        if (alive.IsCancellationRequested)
            return;
        if (!isTaken)
        {
            // Nothing was taken, so the button works again.
            IsActivated = true;
            return;
        }

        Sounds.UI.prize_flies_out.PlaySound();
        SwapPanels(_purchasePanelAnimation, _purchasedPanelAnimation).Forget();
        _checkShineAnimation.StartShine(0);
        var collecting = new Sequence();
        // The first reward starts after 0.25 seconds, the second after 0.5 and so on.
        foreach (var (k, view) in _giftItems.Index())
            collecting.Insert(RewardsApart * (k + 1), view.PlayCollectAnimation());
        await collecting.EndWith(this).Completed(alive);
        OnPurchased();
    }

    /// <summary>
    /// Uses the count that Take has stored for this gift. CurrentGiftPurchasedCount would not do:
    /// after the last take the chain has moved on, and it would count for the next gift.
    /// </summary>
    private void OnPurchased()
    {
        if (GiftMarathonDataManager.LastPurchasedGiftData is not var (index, count) || index != Gift.Number)
            return;
        ShowCount(count);
        if (count < Gift.AvailableCount)
            OfferAgain().Forget();
        Purchased.Raise(index, count);
    }

    private async Task OfferAgain()
    {
        _giftItems.ForEach(static view => view.Return());
        await SwapPanels(_purchasedPanelAnimation, _purchasePanelAnimation);
        _checkShineAnimation.StopShine();
        PlayGlowVfx();
        // Set only after the panels have changed, so the gift cannot be taken again while the
        // purchase panel is still coming in.
        IsActivated = true;
    }

    private async Task SwapPanels(BaseUiAnimation leaving, BaseUiAnimation coming)
    {
        // Kept from the start, because after a wait the card may have been released and reused.
        // The checks below then stop this swap before it touches the panels of another gift.
        var alive = Alive;
        await leaving.DoHide(0);
        alive.ThrowIfCancellationRequested();
        leaving.Object.SetActive(false);
        coming.Hide();
        coming.Object.SetActive(true);
        await coming.DoShow(0);
        alive.ThrowIfCancellationRequested();
    }
}
