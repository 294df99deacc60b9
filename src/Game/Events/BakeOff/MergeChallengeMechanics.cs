using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Tells the bake-off what she earns on this board: from orders and from coins, not from rewards.</summary>
public sealed class MergeChallengeMechanics : BaseMergeMechanic
{
    public override void Subscribe()
    {
        ConsumableMechanics.ConsumableCollected += OnConsumableCollected;
        Game.GetMechanics<TasksMechanics>()?.TaskRewardApplied += OnTaskRewardApplied;
    }

    public override void Unsubscribe()
    {
        ConsumableMechanics.ConsumableCollected -= OnConsumableCollected;
        Game.GetMechanics<TasksMechanics>()?.TaskRewardApplied -= OnTaskRewardApplied;
    }

    private static void OnConsumableCollected(ConsumableTokenConfig config, Vector3 position) => MergeChallengeDataManager.Count(config.Currency, config.Value);
    private static void OnTaskRewardApplied(Currency currency, int amount, Vector3 position) => MergeChallengeDataManager.Count(currency, amount);
}
