/*
 * Sells the season's ticket in a popup, with a second offer beside it when
 * BattlePassConfig.ParentEnabled is set. Opening fills in the texts and layout from the config and
 * subscribes to price and season events; closing and destruction both unsubscribe through
 * StopListening. The two buy buttons share one purchase routine, which closes the box only if the
 * purchase reports success. The end of the season closes it too.
 */
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Sells the gold ticket, alone or with the lantern stall.</summary>
public sealed class BattlePassPurchaseMessageBox : MessageBox<PurchaseViewParam>
{
    /// <summary>
    /// The energy keeps this position only beside the quests' part; with PremiumTasksEnabled off it
    /// moves to 0.
    /// </summary>
    private const float DefaultEnergyPositionX = -3.75f, DefaultTicketPositionX = -3.78f;
    /// <summary>The ticket's position when the one with the stall is not offered.</summary>
    private const float LoneTicketPositionX = 0.23f;
    private const float PunchDelay = 3;

    [Stored] private Text _titleText = null!;
    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private Transform _energyIconTransform = null!, _energyTransform = null!;
    [Stored] private Text _energyText = null!;
    /// <summary>The part that promises the gold quests.</summary>
    [Stored] private SceneObject _taskObject = null!;
    [Stored] private List<ParticleSystem> _particleSystems = [];

    [Stored] private Transform _ticketTransform = null!;
    [Stored] private ShinyButton _buyTicketButton = null!;
    [Stored] private Text _ticketPriceText = null!;

    /// <summary>Holds the offer of the ticket with the lantern stall.</summary>
    [Stored] private SceneObject _coolTicketObject = null!;
    [Stored] private ShinyButton _buyCoolTicketButton = null!;
    [Stored] private Text _coolTicketPriceText = null!;

    [Stored] private BaseButton _tooltipButton = null!;
    [Stored] private BaseUiAnimation _tooltipAnimation = null!;

    private bool _closeInProgress;

    public static BattlePassTokenProduct? TicketProduct => BattlePassDataManager.TicketProduct;
    public static BattlePassTokenProduct? CoolTicketProduct => BattlePassDataManager.CoolTicketProduct;

    /// <summary>The icon from which the ticket's energy flies to its counter.</summary>
    public Transform EnergyIconTransform => _energyIconTransform;
    public ShinyButton BuyTicketButton => _buyTicketButton;
    public ShinyButton BuyCoolTicketButton => _buyCoolTicketButton;

    protected override bool BlurPopup => true;
    protected override bool BlurOutlastsBox => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        _buyTicketButton.Click += OnBuyTicketButtonClicked;
        _buyCoolTicketButton.Click += OnBuyCoolTicketClicked;
        _tooltipButton.Click += () => TooltipButtonOnClick().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // DoHide leaves this true, so a box that is opened again must reset it, or "loop" would
        // not follow "appear".
        _closeInProgress = false;
        _tooltipAnimation.Hide();
        _titleText.Value = BattlePassConfig.Title;
        _energyText.Value = $"+{BattlePassConfig.EnergyRefillAmount}";
        _taskObject.SetActive(BattlePassConfig.PremiumTasksEnabled);
        _energyTransform.SetLocalPositionX(BattlePassConfig.PremiumTasksEnabled ? DefaultEnergyPositionX : 0);
        _coolTicketObject.SetActive(BattlePassConfig.ParentEnabled);
        _ticketTransform.SetLocalPositionX(BattlePassConfig.ParentEnabled ? DefaultTicketPositionX : LoneTicketPositionX);
        ShowPrices();
        // ShowPrices has just run with what is known; prices that arrive while the box is open
        // replace the empty labels through this event.
        PurchaseManager.PricesKnown += ShowPrices;
        BattlePassDataManager.Finished += OnFinished;
        // With ParentEnabled off the second entry is null, so at most one offer is tracked.
        foreach (var product in (BattlePassTokenProduct?[])[TicketProduct, BattlePassConfig.ParentEnabled ? CoolTicketProduct : null])
            if (product is not null)
                Analytics.TrackIapOffer(product.Id, ViewParam.Reason);

        // "appear" may complete after hiding has begun; without the check, "loop" would then
        // replace "hide" on track 0.
        _animation.SetAnimation(0, "appear", loop: false).CompleteOnce += _ =>
        {
            if (!_closeInProgress)
                _animation.SetAnimation(0, "loop", loop: true);
        };
        _particleSystems.ForEach(static particles => particles.Play());
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _buyTicketButton.StartPunch(PunchDelay);
        _buyCoolTicketButton.StartPunch(PunchDelay);
    }

    protected override Task DoHide()
    {
        _closeInProgress = true;
        _animation.SetAnimation(0, "hide", loop: false);
        return base.DoHide();
    }

    protected override void OnCloseStart()
    {
        // Emission stops as closing starts, but the particles are cleared only in OnCloseComplete,
        // so those in flight do not vanish at once.
        _particleSystems.ForEach(static particles => particles.Stop());
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        StopListening();
        _particleSystems.ForEach(static particles => particles.Clear());
        _buyTicketButton.StopPunch();
        _buyCoolTicketButton.StopPunch();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopListening();
    }

    /// <summary>
    /// Runs on close and again on destruction, which also covers a box destroyed while open.
    /// Removing a handler that is not subscribed does nothing, so repeated calls are harmless.
    /// </summary>
    private void StopListening()
    {
        PurchaseManager.PricesKnown -= ShowPrices;
        BattlePassDataManager.Finished -= OnFinished;
        InputManager.Up -= HideTooltip;
    }

    private void ShowPrices()
    {
        // A missing product or price gives an empty label.
        _ticketPriceText.Value = TicketProduct?.Price ?? "";
        _coolTicketPriceText.Value = CoolTicketProduct?.Price ?? "";
    }

    private void OnFinished() => this.CloseOnceOpen().Forget();
    private void OnBuyTicketButtonClicked() => OnBuyButtonClicked(isCool: false).Forget();
    private void OnBuyCoolTicketClicked() => OnBuyButtonClicked(isCool: true).Forget();

    private async Task OnBuyButtonClicked(bool isCool)
    {
        // Ignores taps while the box is opening or closing, and when the ticket is already owned.
        if (ViewState != ViewState.Opened || BattlePassDataManager.IsTicketPurchased)
            return;
        // Held until the method ends, so it spans the whole purchase and is released even if that
        // throws.
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        if (await BattlePassDataManager.PurchaseTicket(isCool, ViewParam.Reason, _energyIconTransform))
            Close();
    }

    private async Task TooltipButtonOnClick()
    {
        // If the box dies during the wait, the await is cancelled and the subscription below is
        // not reached.
        await _tooltipAnimation.DoShow(0).WaitAsync(Alive);
        // Removing first keeps a single subscription: two taps on the button would otherwise add
        // the handler twice.
        InputManager.Up -= HideTooltip;
        InputManager.Up += HideTooltip;
    }

    private void HideTooltip(RawInputData input)
    {
        // Works once per showing; the next tap on the tooltip button subscribes again.
        InputManager.Up -= HideTooltip;
        _tooltipAnimation.DoHide(0).Forget();
    }
}
