/*
 * Holds the count and goal of one quest, while subclasses listen for the game events that move it.
 * Create picks the subclass by ticket type and hands it the progress to start from. Counting
 * begins only with Run, which calls Subscribe, and ends with Stop. In between, a subclass reports
 * events through CountOne or Count, which raise ProgressUpdated for whoever follows the quest.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Counts the progress of one quest of the season. It neither saves nor pays.</summary>
public abstract class BaseBattlePassTask(string id, int progress, int maxProgress)
{
    /// <summary>
    /// Keeps Subscribe and Unsubscribe in strict turn, however often Run or Stop is called.
    /// </summary>
    private bool _isRunning;

    /// <summary>Raised after every counted event.</summary>
    public event Action<BaseBattlePassTask>? ProgressUpdated;

    /// <summary>The <see cref="BattlePassTaskSaveData.SaveId"/> of the counted quest.</summary>
    public string Id { get; } = id;
    public int MaxProgress { get; } = maxProgress;
    /// <summary>The counted progress, which may exceed the goal. Only views limit it.</summary>
    public int Progress { get; set; } = progress;
    /// <summary>
    /// A goal of 0 is completed from the start, as 0 &gt;= 0.
    /// </summary>
    public bool IsCompleted => Progress >= MaxProgress;

    /// <summary>
    /// Must agree with the cases of Create: types 1 to 11 without 9 pass, while 0, 9 and 12 do not.
    /// A new type needs a change in both.
    /// </summary>
    public static bool HasKind(BattlePassTaskTicketType type) =>
        type is > BattlePassTaskTicketType.None and <= BattlePassTaskTicketType.EarnMoney and not BattlePassTaskTicketType.DailySpawnToken;

    /// <summary>Makes the object that counts for a quest, or returns null when nothing counts that type.</summary>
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

    /// <summary>
    /// Keeps Progress, so a later Run goes on from the same count.
    /// </summary>
    public void Stop()
    {
        if (!_isRunning)
            return;
        _isRunning = false;
        Unsubscribe();
    }

    /// <summary>
    /// Gives null while there is no GameController, so callers must allow for that.
    /// </summary>
    protected static T? MainMechanics<T>() where T : BaseMergeMechanic => GameService.MainGameContainer.GameController?.GetMechanics<T>();

    protected abstract void Subscribe();
    protected abstract void Unsubscribe();

    protected void CountOne() => Count(1);

    /// <summary>
    /// Adds before raising the event, so that listeners read the new total. Reaching the goal does
    /// not stop it: 9 of 10 plus 5 gives 14, and later events are still raised.
    /// </summary>
    protected void Count(int amount)
    {
        Progress += amount;
        ProgressUpdated.Raise(this);
        if (!Version.IsMaster)
            Log.Info($"<color=yellow>[BattlePassTask]</color> {GetType().Name} progress: {Progress}/{MaxProgress}");
    }
}
