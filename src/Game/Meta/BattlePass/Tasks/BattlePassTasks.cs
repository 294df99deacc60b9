/*
 * Turns game events into quest progress. Subscribe attaches a task's handlers, which drop what the
 * quest doesn't ask for and pass the rest to CountOne or Count of the base class; Unsubscribe
 * detaches them. Events reached through a type name need no stored sender, while a sender that
 * belongs to the main board is kept in a field between the two calls. The two methods have to
 * mirror each other: a static event keeps a reference to its handler, so a task left attached
 * would stay in memory and go on counting. A second Subscribe without an Unsubscribe between them
 * would count twice.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

// One class for each thing that quests count. Each unsubscribes from the same objects that it has subscribed to, whichever board is open by then.

/// <summary>Counts everything that generators produce.</summary>
public sealed class SpawnAnyTokenTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    protected override void Subscribe()
    {
        ParentMechanics.TokenSpawnedStatic += OnSpawned;
        AutoParentMechanics.TokenSpawned += CountOne;
        PowerupMechanics.TokenSpawned += CountOne;
    }

    protected override void Unsubscribe()
    {
        ParentMechanics.TokenSpawnedStatic -= OnSpawned;
        AutoParentMechanics.TokenSpawned -= CountOne;
        PowerupMechanics.TokenSpawned -= CountOne;
    }

    /// <summary>
    /// Only adapts the signature: this event passes a position, which the count doesn't need, while
    /// the other two sources can call CountOne directly.
    /// </summary>
    private void OnSpawned(Vector3 position) => CountOne();
}

/// <summary>Counts tokens of one type and level, however they are made: spawned, merged, taken from the rewards or freed from a bubble.</summary>
public sealed class SpawnTokenTask(string id, int progress, int maxProgress, TokenType tokenType, int level) : BaseBattlePassTask(id, progress, maxProgress)
{
    /// <summary>
    /// Null if there was no such mechanics at the time of Subscribe. Attaching and detaching are
    /// then both skipped, and the static sources still count.
    /// </summary>
    private BubbleMechanics? _bubbles;

    protected override void Subscribe()
    {
        MergeGrid.StaticSpawned += OnSpawned;
        MergeGrid.StaticMerged += OnMerged;
        TaskRewardsBlock.TokenSpawned += OnSpawned;
        _bubbles = MainMechanics<BubbleMechanics>();
        _bubbles?.TokenSpawned += OnSpawned;
    }

    protected override void Unsubscribe()
    {
        MergeGrid.StaticSpawned -= OnSpawned;
        MergeGrid.StaticMerged -= OnMerged;
        TaskRewardsBlock.TokenSpawned -= OnSpawned;
        _bubbles?.TokenSpawned -= OnSpawned;
    }

    /// <summary>
    /// A merge reports cells instead of a token, so the result is read from the target cell. A cell
    /// without a wrapper or without a token counts nothing.
    /// </summary>
    private void OnMerged(Cell from, Cell to)
    {
        if (to.TokenWrapper is { HasToken: true } holder)
            OnSpawned(holder.TokenData);
    }

    private void OnSpawned(TokenData token)
    {
        // The level must match exactly. If the quest asks for level 3, a merge that leaves a level
        // 3 token counts once, and one that leaves level 4 counts nothing.
        if (token.Type == tokenType && token.Level == level)
            CountOne();
    }
}

/// <summary>Counts merges on the main board.</summary>
public sealed class MergeTokensTask : BaseBattlePassTask
{
    /// <summary>
    /// Kept in a field because Unsubscribe has to be given the same listener object that Subscribe
    /// registered.
    /// </summary>
    private readonly BaseGameListener<WrapperWrapperGameSender> _listener;
    private GameController? _game;

    /// <summary>
    /// The listener is created here and not in a field initializer, since its lambda calls an
    /// instance method, which an initializer can't refer to.
    /// </summary>
    public MergeTokensTask(string id, int progress, int maxProgress) : base(id, progress, maxProgress) => _listener = new((_, _) => CountOne());

    /// <summary>
    /// Stores the controller even when it is null; in that case nothing is registered, and
    /// Unsubscribe does nothing either.
    /// </summary>
    protected override void Subscribe() => (_game = GameService.MainGameContainer.GameController)?.MergedEventSender.Subscribe(_listener);
    protected override void Unsubscribe() => _game?.MergedEventSender.Unsubscribe(_listener);
}

/// <summary>Counts completed orders of the main board.</summary>
public sealed class CompleteTasksTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    private TasksMechanics? _orders;

    protected override void Subscribe()
    {
        _orders = MainMechanics<TasksMechanics>();
        _orders?.TaskCompleted += OnTaskCompleted;
    }

    protected override void Unsubscribe() => _orders?.TaskCompleted -= OnTaskCompleted;

    private void OnTaskCompleted(TaskGenerationSystemDataManager.TaskData task) => CountOne();
}

/// <summary>
/// Adds one for each charge event, whichever of the three kinds of generator raises it.
/// </summary>
public sealed class SpendParentChargesTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    protected override void Subscribe()
    {
        ParentMechanics.ChargeSpentStatic += OnChargeSpent;
        AutoParentMechanics.ChargeSpentStatic += OnChargeSpent;
        PowerupMechanics.ChargeSpentStatic += OnChargeSpent;
    }

    protected override void Unsubscribe()
    {
        ParentMechanics.ChargeSpentStatic -= OnChargeSpent;
        AutoParentMechanics.ChargeSpentStatic -= OnChargeSpent;
        PowerupMechanics.ChargeSpentStatic -= OnChargeSpent;
    }

    private void OnChargeSpent(Token generator) => CountOne();
}

/// <summary>Counts the energy that is spent on the main board.</summary>
public sealed class SpendEnergyTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    private EnergyController? _energy;

    protected override void Subscribe()
    {
        // Unlike the optional mechanics of other tasks, this path has no null check, so the main
        // container and its energy controller must exist before Subscribe is called.
        _energy = GameService.MainGameContainer.MergeDataManager.EnergyController;
        _energy.EnergySpent += CountOne;
    }

    protected override void Unsubscribe() => _energy?.EnergySpent -= CountOne;
}

/// <summary>Counts generators that have run empty and begin to recharge.</summary>
public sealed class RechargeParentTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    protected override void Subscribe()
    {
        TokenParent.StaticRechargeStarted += OnRechargeStarted;
        TokenAutoParent.StaticRechargeStarted += OnRechargeStarted;
    }

    protected override void Unsubscribe()
    {
        TokenParent.StaticRechargeStarted -= OnRechargeStarted;
        TokenAutoParent.StaticRechargeStarted -= OnRechargeStarted;
    }

    private void OnRechargeStarted(Token generator) => CountOne();
}

/// <summary>
/// Progress comes from PopCompleted, not from the token event of the same mechanics, which
/// SpawnTokenTask uses.
/// </summary>
public sealed class BurstBubbleTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    private BubbleMechanics? _bubbles;

    protected override void Subscribe()
    {
        _bubbles = MainMechanics<BubbleMechanics>();
        _bubbles?.PopCompleted += CountOne;
    }

    protected override void Unsubscribe() => _bubbles?.PopCompleted -= CountOne;
}

public sealed class SpendGemsTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    protected override void Subscribe() => PlayerDataManager.CurrencySpent += OnCurrencySpent;
    protected override void Unsubscribe() => PlayerDataManager.CurrencySpent -= OnCurrencySpent;

    /// <summary>
    /// Progress grows by the amount and not by the number of purchases: one payment of 30 gems adds
    /// 30. Other currencies are ignored.
    /// </summary>
    private void OnCurrencySpent(CurrencyTransactionInfo spend)
    {
        if (spend.Currency == Currency.Gems)
            Count(spend.Amount);
    }
}

/// <summary>Counts the bucks that orders and the board's coins pay, but not those from other rewards.</summary>
public sealed class EarnMoneyTask(string id, int progress, int maxProgress) : BaseBattlePassTask(id, progress, maxProgress)
{
    private TasksMechanics? _orders;

    protected override void Subscribe()
    {
        ConsumableMechanics.ConsumableCollected += OnConsumableCollected;
        _orders = MainMechanics<TasksMechanics>();
        _orders?.TaskRewardApplied += OnTaskRewardApplied;
    }

    protected override void Unsubscribe()
    {
        ConsumableMechanics.ConsumableCollected -= OnConsumableCollected;
        _orders?.TaskRewardApplied -= OnTaskRewardApplied;
    }

    /// <summary>
    /// Sends collected consumables through the same currency filter as order rewards, so a
    /// consumable worth 5 bucks adds 5 and one that pays gems adds nothing.
    /// </summary>
    private void OnConsumableCollected(ConsumableTokenConfig config, Vector3 position) => OnTaskRewardApplied(config.Currency, config.Value, position);

    private void OnTaskRewardApplied(Currency currency, int amount, Vector3 position)
    {
        if (currency == Currency.Bucks)
            Count(amount);
    }
}
