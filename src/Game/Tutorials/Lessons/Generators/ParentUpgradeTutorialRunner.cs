using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about a second generator that lies among the gifts when the board opens, while the first one stands on the board.</summary>
public sealed class ParentUpgradeTutorialRunner : ParentPairTutorialRunner
{
    private static readonly AnalyticsHelper _analytics = new(TutorialName.FTUE_parent_upgrade);

    [Stored] private TokenInfo _parent = new();

    private MergeGrid? _grid;
    /// <summary>Cancelled when the board closes, or from the start unless the gift was there when the board opened.</summary>
    private CancellationToken _visit = new(canceled: true);

    public override TutorialId Id => TutorialId.UpgradeParent;

    protected override AnalyticsHelper Analytics => _analytics;
    protected override (TokenType Type, int Level) Parent => (_parent.Type, _parent.Level);
    protected override bool IsDue => HasAnyParentsInReward();
    protected override bool CanBegin => !_visit.IsCancellationRequested && TasksMechanics?.RewardsBlock is { Count: > 0 } gifts && IsParent(gifts.LastReward) && IsFieldReady;

    private bool IsFieldReady => Board.Grid.HasFree() && Board.Grid.FindAny(_parent.Type, _parent.Level) is not null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new SpawnParentStep(this), new MergeParentsStep(this), new DescriptionStep(this), new SpawnStep2(this));
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        BasePage.OpenComplete += OnPageOpened;
        _grid = GameController?.Grid;
        _grid?.CellsCreated += OnCellsCreated;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        BasePage.OpenComplete -= OnPageOpened;
        _grid?.CellsCreated -= OnCellsCreated;
    }

    protected override bool Concerns(TokenWrapper holder) => false;

    private bool HasAnyParentsInReward() => RewardsDataManager.Rewards.Exists(IsParent);
    private bool IsParent(RewardConfig.TokenConfig reward) => reward.TokenType == _parent.Type && reward.TokenLevel == _parent.Level;

    // This runs before the gifts are shown, so that the generator lies on top.
    private void OnCellsCreated()
    {
        if (MergeDataManager.FindAny(_parent.Type, _parent.Level) is not null)
            RewardsDataManager.MoveTokenToTop(_parent.Type, _parent.Level);
    }

    // The lesson has only one chance. If the board then has no room or no first generator, the player goes on without it.
    private void OnPageOpened(BasePage page)
    {
        if (page is not MergePage || GameController != Board || TutorialController.IsRunning || !IsDue)
            return;
        if (IsFieldReady)
        {
            _visit = Board.WhileOpen;
            return;
        }
        Unsubscribe();
        OnCompleted();
    }
}
