/*
 * Builds one row per level before the popup opens, then shows the ticket offer, the current
 * level's progress and its rewards. OnBeforeOpenStartAsync must come first, because it sets
 * _ticket and loads the rows that OnOpenStart scrolls. Progress and ticket ownership are read from
 * MergeCatchEventManager each time, so a purchase only has to refresh the views, which
 * OnGoldenTicketBought does. The handlers are removed when closing starts, and the rows when it is
 * complete.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>Lists the levels of the trophy road, with a progress bar for the current one and the golden ticket for the second rewards.</summary>
public sealed class MergeCatchEventTrophyRoadPopupContent : MergeCatchEventPopupContent
{
    private const float PunchDelay = 3, MostFill = 0.9f;

    [Stored] private Image _progressImage = null!;
    [Stored] private Text _progressText = null!;
    [Stored] private TokenSpriteElement _freeRewardSpriteElement = null!, _paidRewardSpriteElement = null!;
    [Stored] private Button _freeRewardButton = null!, _paidRewardButton = null!;
    /// <summary>The second reward of the current level, which only players with the golden ticket get.</summary>
    [Stored] private SceneObject _paidReward = null!;
    /// <summary>The mark that is shown in place of the rewards when all levels are completed.</summary>
    [Stored] private SceneObject _doneMark = null!;
    [Stored] private HorizontalListView _listView = null!;
    [Stored] private AnimationsSet _animationsSet = null!;
    [Stored] private ShinyButton _playButton = null!, _buyTicketButton = null!;
    [Stored] private Text _buyTicketButtonText = null!;
    [Stored] private SceneObject _ticketActiveBlock = null!, _ticketNonActiveBlock = null!;
    /// <summary>
    /// The background of the row with the second rewards. It is hidden for an event without a golden ticket, and everything else then moves closer
    /// together.
    /// </summary>
    [Stored] private SceneObject _leftBlock = null!;
    [Stored] private Transform _title = null!, _butterfliesCollection = null!, _progressbarTransform = null!;
    [Stored] private Vector2 _titleTextNoTicketPosition, _animationNoTicketPosition, _butterfliesCollectionNoTicketPosition;
    [Stored] private Vector2 _progressbarNoTicketPosition, _playButtonNoTicketPosition, _listViewNoTicketPosition;

    private PurchaseReason _purchaseReason = new();
    /// <summary>The product that sells the golden ticket. Null when the event has none.</summary>
    private Product? _ticket;

    public event Action? PlayButtonClicked;

    public ShinyButton PlayButton => _playButton;
    /// <summary>
    /// Reads the state of the block that ShowTicket switches, so it is only reliable after
    /// ShowTicket has run.
    /// </summary>
    public ShinyButton? BuyTicketButton => _ticketNonActiveBlock.ActiveSelf ? _buyTicketButton : null;

    private static MergeCatchEventConfig.MergeCatchConfig Config => MergeCatchEventManager.CurrentConfig!;
    /// <summary>
    /// Null when the config has no entry for the current level, which is how the code recognises
    /// that all levels are completed.
    /// </summary>
    private static MergeCatchEventConfig.TrophyRoadLevelConfig? CurrentLevel => Config.GetTrophyRoadLevelConfig(MergeCatchEventManager.GetCurrentTrophyRoadLevel());
    private IEnumerable<TrophyRoadListElement> Levels => _listView.Items.OfType<TrophyRoadListElement>();

    public override async Task OnBeforeOpenStartAsync()
    {
        _ticket = Config.GeneralParams.IsGoldenTicketEnabled ? MergeCatchEventManager.GoldenTicketProduct : null;
        // A player who owns the ticket keeps the two-block rows even if the ticket is not on sale.
        var hasTicketRow = _ticket is not null || MergeCatchEventManager.HasGoldenTicket;
        if (!hasTicketRow)
            MoveTogether();
        var key = hasTicketRow ? "TrophyRoadListElementTwoBlocks" : "TrophyRoadListElementOneBlock";
        // Rows are loaded one after another, so that their order in the list matches the level
        // numbers. If one cannot be loaded, the popup opens with the rows so far.
        for (var level = 0; level < Config.TrophyRoadRewardsCount; level++)
        {
            if (await AddressableRecycler.Get<TrophyRoadListElement>(key) is not { } element)
                return;
            element.Object.SetLayer(Object.Layer, withChildren: true);
            element.SetData(level, animated: false);
            _listView.Add(element);
            _animationsSet.Add(element.Animation);
        }
    }

    public override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        _purchaseReason = (param as PurchaseViewParam)?.Reason ?? new();
        _freeRewardButton.Click += OnFreeRewardClicked;
        _paidRewardButton.Click += OnPaidRewardClicked;
        _playButton.Click += OnPlayClicked;
        _buyTicketButton.Click += OnBuyTicketClicked;
        MergeCatchEventManager.GoldenTicketBought += OnGoldenTicketBought;
        _playButton.StartPunch(PunchDelay);
        ShowTicket();
        // Asked after ShowTicket, so that an offer is tracked only if the buy button is shown.
        if (BuyTicketButton is not null)
            Analytics.TrackIapOffer(_ticket!.Id, _purchaseReason);
        _animationsSet.Hide();
        // After the last level the current level is one past the end: with 10 rows, level 10 gives
        // Min(10, 9) = 9. The list can also be short or empty if loading stopped early.
        if (_listView.Items.Count > 0)
            _listView.Show(Math.Min(MergeCatchEventManager.GetCurrentTrophyRoadLevel(), _listView.Items.Count - 1), ListView.AnchorPosition.Center);
        UpdateProgressbar();
    }

    public override void OnCloseStart()
    {
        base.OnCloseStart();
        _freeRewardButton.Click -= OnFreeRewardClicked;
        _paidRewardButton.Click -= OnPaidRewardClicked;
        _playButton.Click -= OnPlayClicked;
        _buyTicketButton.Click -= OnBuyTicketClicked;
        MergeCatchEventManager.GoldenTicketBought -= OnGoldenTicketBought;
    }

    public override void OnCloseComplete()
    {
        // The rows stay until closing is complete, so that they do not vanish while the popup is
        // still visible.
        _animationsSet.Clear();
        _listView.Clear();
        _playButton.StopPunch();
        _buyTicketButton.StopPunch();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The manager's event would keep a reference to this object if it were destroyed without
        // being closed. Removing a handler a second time does nothing.
        MergeCatchEventManager.GoldenTicketBought -= OnGoldenTicketBought;
    }

    /// <summary>
    /// A bought ticket shows the active block, a ticket on sale shows the other block with its
    /// price, and an event without a ticket shows neither. Past the check _ticket is not null,
    /// because the button is only returned while the second block is active.
    /// </summary>
    private void ShowTicket()
    {
        var isBought = MergeCatchEventManager.HasGoldenTicket;
        _ticketActiveBlock.SetActive(isBought);
        _ticketNonActiveBlock.SetActive(!isBought && _ticket is not null);
        if (BuyTicketButton is null)
            return;
        _buyTicketButtonText.Value = _ticket!.Price;
        _buyTicketButton.StartPunch(PunchDelay);
    }

    /// <summary>
    /// Needs a NolaAnimationView, although that field may be null in other popups. Only X and Y
    /// change; each part keeps its depth.
    /// </summary>
    private void MoveTogether()
    {
        _leftBlock.SetActive(false);
        foreach (var (part, place) in new (Transform, Vector2)[]
        {
            (_title, _titleTextNoTicketPosition), (NolaAnimationView!.Transform, _animationNoTicketPosition), (_butterfliesCollection, _butterfliesCollectionNoTicketPosition),
            (_progressbarTransform, _progressbarNoTicketPosition), (_listView.Transform, _listViewNoTicketPosition), (_playButton.Transform, _playButtonNoTicketPosition),
        })
            part.LocalPosition = new(place, part.LocalPosition.Z);
    }

    /// <summary>Shows the player's progress towards the next level. The bar is only full when all levels are completed.</summary>
    private void UpdateProgressbar()
    {
        var isPaidShown = CurrentLevel is not null && MergeCatchEventManager.HasGoldenTicket;
        _paidReward.SetActive(isPaidShown);
        _freeRewardButton.Object.SetActive(CurrentLevel is not null);
        _doneMark.SetActive(CurrentLevel is null);
        if (CurrentLevel is not { } level)
        {
            _progressImage.FillAmount = 1;
            _progressText.Value = Texts.ToolTip.MaxLevel;
            return;
        }
        MergeCatchEventManager.GetTrophyRoadLevel(MergeCatchEventManager.CollectedButterflies, out var progress);
        // The cast prevents integer division. With 19 of 20 butterflies the quotient 0.95 is cut
        // to 0.9, so the bar leaves a gap while the text says 19/20.
        _progressImage.FillAmount = MathF.Min((float)progress / level.CurrencyThreshold, MostFill);
        _progressText.Value = $"{progress}/{level.CurrencyThreshold}";
        level.FreeReward.ShowOn(_freeRewardSpriteElement, _freeRewardSpriteElement.IconSize.X / 2).Forget();
        if (isPaidShown)
            level.PaidReward.ShowOn(_paidRewardSpriteElement, _paidRewardSpriteElement.IconSize.X / 2).Forget();
    }

    /// <summary>
    /// Relies on HasGoldenTicket being true already. Then SetData unlocks the rows and animates the
    /// second reward of the collected ones, and ShowTicket returns before it starts the punch, so
    /// the punch from opening has to be stopped here.
    /// </summary>
    private void OnGoldenTicketBought()
    {
        foreach (var element in Levels)
            element.SetData(element.Level, animated: true);
        ShowTicket();
        _ticketActiveBlock.Transform.PunchScale(new(0.25f, 0.25f, 0), 0.8f);
        _buyTicketButton.StopPunch();
        UpdateProgressbar();
    }

    private void OnFreeRewardClicked() => CurrentLevel?.FreeReward.ShowTooltip(_freeRewardSpriteElement);
    private void OnPaidRewardClicked() => CurrentLevel?.PaidReward.ShowTooltip(_paidRewardSpriteElement);
    private void OnPlayClicked() => PlayButtonClicked.Raise();
    private void OnBuyTicketClicked() => MergeCatchEventManager.BuyGoldenTicket(_purchaseReason).Forget();
}
