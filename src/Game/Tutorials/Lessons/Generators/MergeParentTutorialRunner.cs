using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson about a generator that is made of pieces: the player merges a piece from the gifts with those on the board, reads about the
/// new generator and taps it. Each chain can have a lesson of its own.
/// </summary>
public sealed partial class MergeParentTutorialRunner : GeneratorTutorialRunner
{
    [Stored] private TutorialId _tutorialId;
    /// <summary>The type of the pieces and of the generator.</summary>
    [Stored] private TokenType _tokenType;
    /// <summary>The level of the piece that the player gets.</summary>
    [Stored] private int _level;
    /// <summary>The level at which merged pieces become a generator.</summary>
    [Stored] private int _targetLevel;

    private AnalyticsHelper? _analytics;
    private TaskRewardsDataManager? _queue;

    public override TutorialId Id => _tutorialId;

    protected override AnalyticsHelper Analytics => _analytics ??= new($"{TutorialName.Merge_reward}_{_tokenType}");

    /// <summary>Whether the piece is among the gifts and the board has room for it. Only the open board knows which gift lies on top.</summary>
    protected override bool IsDue => HasRewardInQueue() && MergeDataManager.GetFree() is not null;
    protected override bool CanBegin => IsRewardOnTop && IsFieldReadyForTutorial();

    private bool IsRewardOnTop => TasksMechanics?.RewardsBlock is { Count: > 0 } gifts && IsPiece(gifts.LastReward);

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        if (HasTokenGreaterLevel())
        {
            OnSkip();
            return;
        }
        Queue.Add(new ReloadTaskBar(this), new RewardStep(this), new MergeStep(this), new ShowInfoStep(this), new SpawnTokens(this));
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        TokenWrapper.Inited += CheckIfSkip;
        TokenWrapper.Upgraded += CheckIfSkip;
        GameController.PostUpdateStatic += OnPostUpdate;
        _queue = RewardsDataManager;
        _queue.RewardAdded += OnRewardAdded;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        TokenWrapper.Inited -= CheckIfSkip;
        TokenWrapper.Upgraded -= CheckIfSkip;
        GameController.PostUpdateStatic -= OnPostUpdate;
        _queue?.RewardAdded -= OnRewardAdded;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Report(TutorialStepName.Merge_new_parent_triggered);
        SetAddRewardAllowed(false);
    }

    public override void OnCompleted()
    {
        SetAddRewardAllowed(true);
        Report(TutorialStepName.Merge_new_parent_completed);
        base.OnCompleted();
    }

    // The lesson waits for a gift, not for a token on the board.
    protected override bool Concerns(TokenWrapper holder) => false;

    /// <summary>Whether the player has ever had the generator, on the board or in the storage. If so, the lesson is not needed.</summary>
    private bool HasTokenGreaterLevel() => MergeDataManager.GetMaxUnlockedLevel(_tokenType) >= _targetLevel;

    private bool HasRewardInQueue() => RewardsDataManager.Rewards.Exists(IsPiece);

    private bool IsFieldReadyForTutorial() => Board.Grid.HasFree()
        && Board.Grid.FindAll(_tokenType, _level, includeLocked: true).Exists(static holder => holder.Token.CanBeMerged)
        && !(ConstantsConfig.IsLinearFlow && Enumerable.Range(_level, _targetLevel - _level).Any(IsBoxed));

    private bool IsBoxed(int level) => MergeDataManager.FindAny(_tokenType, level, includeLocked: true) is { Modifier: BoxedTokenModifier };
    private bool IsPiece(RewardConfig.TokenConfig reward) => reward.TokenType == _tokenType && reward.TokenLevel == _level;

    private void Report(string step) => Analytics.AutoIncrementStep(step);

    // Gifts that are won during the lesson must not cover the piece. They join the others at its end.
    private static void SetAddRewardAllowed(bool isAllowed)
    {
        if (TasksMechanics is { } orders)
            orders.IsAddingRewardAllowed = isAllowed;
        else
            Log.Error("Mechanics TasksMechanics not found!");
    }

    private void CheckIfSkip(TokenWrapper holder)
    {
        if (holder.TokenData.Type == _tokenType && holder.TokenData.Modifier is ParentTokenModifier)
            CheckIfSkip(holder.TokenData.Type, holder.TokenData.Level);
    }

    private void CheckIfSkip(TokenType type, int level)
    {
        if (type != _tokenType || level < _targetLevel)
            return;
        Unsubscribe();
        OnSkip();
    }

    private void OnRewardAdded(RewardConfig.TokenConfig reward)
    {
        if (IsPiece(reward))
            TryStart();
        else
            CheckIfSkip(reward.TokenType, reward.TokenLevel);
    }

    // This runs after every change of the board, so the quick conditions are checked before the tokens are searched.
    private void OnPostUpdate()
    {
        if (!TutorialController.IsRunning && IsRewardOnTop)
            TryStart();
    }
}
