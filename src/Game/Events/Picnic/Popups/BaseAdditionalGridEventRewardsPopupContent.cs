using Lumora.Localization;

namespace Lumora.Events;

/// <summary>Lists the levels of the event, the highest on top. A bar behind the rows is filled up to the player's progress.</summary>
public class BaseAdditionalGridEventRewardsPopupContent : BaseEventBackButtonContent
{
    /// <summary>
    /// How far below the first row the progress bar begins, in the units of its container. This part is filled as soon as the player has any
    /// experience.
    /// </summary>
    private const float ProgressbarOffsetY = 15;
    private const float RowMiddle = 4.44f;
    private const float PunchDelay = 3;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ScrollableListView _levelsListView = null!;
    [Stored] private ShinyButton _buyButton = null!;
    [Stored] private Text _priceText = null!, _descriptionText = null!;
    [Stored] private SceneObject _activePremiumContainer = null!, _nonActiveContainer = null!;
    /// <summary>The container of the progress bar, which scrolls together with the rows.</summary>
    [Stored] private Transform _progressbarContainer = null!;
    [Stored] private Image _progressbarBack = null!, _progressbarProgress = null!;
    /// <summary>The object that marks the upper end of the filled part of the progress bar.</summary>
    [Stored] private Transform? _surface;

    public event Action? BuyClick;

    public BaseUiAnimation Animation => _animation;
    public IEnumerable<AdditionalGridEventLevelView> LevelViews => _levelsListView.Items.OfType<AdditionalGridEventLevelView>();
    public ShinyButton? BuyButton => _nonActiveContainer.ActiveSelf ? _buyButton : null;

    private static int Level => AdditionalGridEventDataManager.CurrentLevel;
    private static bool IsTicketOffered =>
        !AdditionalGridEventDataManager.IsPremiumPurchased && AdditionalGridEventDataManager.IsEventRunning && AdditionalGridEventDataManager.Ticket is not null;

    /// <summary>Returns how much of the progress bar is filled, from 0 to 1, or more than 1 when all levels are completed.</summary>
    /// <param name="progress">The share of the experience for the next level that the player has gained.</param>
    public static float GetFill(float height, int levels, int level, float progress)
    {
        var start = ProgressbarOffsetY / height;
        return (1 - start) / levels * (progress + level - 1) + (progress > 0 || level > 1 ? start : 0);
    }

    /// <summary>Creates the rows of all levels before the popup appears.</summary>
    public async Task OnBeforeOpenStartAsync()
    {
        var (reached, inUse) = (Level, Alive);
        foreach (var (level, checkpoint) in AdditionalGridEventDataManager.CurrentConfig?.Rewards.Checkpoints.Reverse() ?? [])
        {
            var row = await AddressableRecycler.Get<AdditionalGridEventLevelView>(nameof(AdditionalGridEventLevelView));
            if (inUse.IsCancellationRequested)
            {
                AddressableRecycler.Release(row);
                return;
            }
            row?.Init(checkpoint, level, isCollected: level < reached);
            _levelsListView.Add(row);
        }
    }

    public void OnOpenStart()
    {
        ShowTicket();
        _descriptionText.Value = Texts.AdditionalGridEvent.RewardsDesctiption(AdditionalGridEventDataManager.EventId);
        SetupProgressBar();
        _levelsListView.Show(Math.Max(0, _levelsListView.Count - Level), ListView.AnchorPosition.Center);
    }

    public void OnOpenComplete()
    {
        if (AdditionalGridEventDataManager.IsPremiumPurchased)
            return;
        AdditionalGridEventDataManager.PremiumBought += OnPremiumBought;
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
        _buyButton.Click += OnBuyClicked;
        if (IsTicketOffered)
            _buyButton.StartPunch(PunchDelay);
        else
            ShowTicket();
    }

    public Task DoShow() => Task.WhenAll(LevelViews.Select(static row => row.DoShow()));
    public Task DoHide() => Task.WhenAll(LevelViews.Select(static row => row.DoHide()));

    public void OnCloseStart()
    {
        _buyButton.StopPunch();
        _buyButton.Click -= OnBuyClicked;
        Unsubscribe();
    }

    public void OnCloseComplete()
    {
        foreach (var row in _levelsListView.Items)
            AddressableRecycler.Release(row);
        // The list would release the rows a second time if they stayed in it.
        _levelsListView.Items.Clear();
        _levelsListView.Clear();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Unsubscribe();
    }

    /// <summary>Shows the event's ticket with its price and the button to buy it, if it is on sale and the player does not have it.</summary>
    private void ShowTicket()
    {
        _activePremiumContainer.SetActive(AdditionalGridEventDataManager.IsPremiumPurchased);
        _nonActiveContainer.SetActive(IsTicketOffered);
        if (IsTicketOffered)
            _priceText.Value = AdditionalGridEventDataManager.Ticket!.Price;
    }

    private void SetupProgressBar()
    {
        if (_levelsListView.FirstElement is not { } first || _levelsListView.LastElement is not { } last)
            return;
        var holder = _progressbarContainer.Parent!;
        var top = holder.ToLocal(first.Position).Y + RowMiddle + ProgressbarOffsetY;
        var height = top - holder.ToLocal(last.Position).Y;
        _progressbarBack.Size = _progressbarBack.Size with { Y = height };
        _progressbarProgress.Size = _progressbarProgress.Size with { Y = height };
        _progressbarContainer.SetLocalPositionY(top - height * 0.5f - RowMiddle - ProgressbarOffsetY);
        UpdateProgressBarValue(height);
    }

    private void UpdateProgressBarValue(float height)
    {
        var fill = GetFill(height, _levelsListView.Count, Level, AdditionalGridEventDataManager.LevelProgress);
        _progressbarProgress.FillAmount = fill;
        _surface?.SetLocalPositionY(height * (Math.Min(fill, 1) - 0.5f));
    }

    private void OnPremiumBought()
    {
        foreach (var row in LevelViews)
            if (row.Level < Level)
                row.SetPremiumRewardsCompletedState();
            else
                row.RemovePremiumLock();
        ShowTicket();
        _activePremiumContainer.Transform.Change(scale: 1.25f, duration: 0.8f);
        _buyButton.StopPunch();
    }

    private void Unsubscribe()
    {
        AdditionalGridEventDataManager.PremiumBought -= OnPremiumBought;
        AdditionalGridEventDataManager.EventFinished -= OnEventFinished;
    }

    private void OnEventFinished(bool isCompleted) => ShowTicket();
    private void OnBuyClicked() => BuyClick.Raise();
}
