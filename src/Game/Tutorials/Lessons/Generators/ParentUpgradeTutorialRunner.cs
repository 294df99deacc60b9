using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The board opens with a second generator beside the orders, while the first one stands on it.</summary>
public sealed class ParentUpgradeTutorialRunner : ParentPairTutorialRunner
{
    private static readonly AnalyticsHelper _analytics = new(TutorialName.FTUE_parent_upgrade);

    [Stored] private TokenInfo _parent = new();

    private MergeGrid? _grid;
    /// <summary>The visit to the board that has begun with the gift.</summary>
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

    // Before the gifts are shown, so that it lies on top.
    private void OnCellsCreated()
    {
        if (MergeDataManager.FindAny(_parent.Type, _parent.Level) is not null)
            RewardsDataManager.MoveTokenToTop(_parent.Type, _parent.Level);
    }

    // There is one attempt. Without room, or without the first one, she finds out by herself.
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
