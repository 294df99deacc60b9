using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Counts for one quest of the season. It knows nothing of saving or rewards.</summary>
public abstract class BaseBattlePassTask(string id, int progress, int maxProgress)
{
    private bool _isRunning;

    /// <summary>After every counted event.</summary>
    public event Action<BaseBattlePassTask>? ProgressUpdated;

    /// <summary>The <see cref="BattlePassTaskSaveData.SaveId"/> of its quest.</summary>
    public string Id { get; } = id;
    public int MaxProgress { get; } = maxProgress;
    /// <summary>May be beyond the goal: only views cut it off.</summary>
    public int Progress { get; set; } = progress;
    public bool IsCompleted => Progress >= MaxProgress;

    public static bool HasKind(BattlePassTaskTicketType type) =>
        type is > BattlePassTaskTicketType.None and <= BattlePassTaskTicketType.EarnMoney and not BattlePassTaskTicketType.DailySpawnToken;

    /// <summary>None for what nothing counts.</summary>
    public static BaseBattlePassTask? Create(BattlePassTaskSaveData data, int progress) => data.TicketType switch
    {
        BattlePassTaskTicketType.SpawnAny => new SpawnAnyTokenTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.SpawnToken => new SpawnTokenTask(data.SaveId, progress, data.Condition, data.TokenCondition?.Type ?? default, data.TokenCondition?.Level ?? 0),
        BattlePassTaskTicketType.Merge => new MergeTokensTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.CompleteTasks => new CompleteTasksTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.SpendCharges => new SpendParentChargesTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.SpendEnergy => new SpendEnergyTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.RechargeParent => new RechargeParentTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.BurstBubble => new BurstBubbleTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.SpendGems => new SpendGemsTask(data.SaveId, progress, data.Condition),
        BattlePassTaskTicketType.EarnMoney => new EarnMoneyTask(data.SaveId, progress, data.Condition),
        _ => null,
    };

    public void Run()
    {
        if (_isRunning)
            return;
        _isRunning = true;
        Subscribe();
    }

    public void Stop()
    {
        if (!_isRunning)
            return;
        _isRunning = false;
        Unsubscribe();
    }

    protected static T? MainMechanics<T>() where T : BaseMergeMechanic => GameService.MainGameContainer.GameController?.GetMechanics<T>();

    protected abstract void Subscribe();
    protected abstract void Unsubscribe();

    protected void CountOne() => Count(1);

    protected void Count(int amount)
    {
        Progress += amount;
        ProgressUpdated.Raise(this);
        if (!Version.IsMaster)
            Log.Info($"<color=yellow>[BattlePassTask]</color> {GetType().Name} progress: {Progress}/{MaxProgress}");
    }
}
