using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Reports to the bake-off what the player earns on the board. Orders and coins count, rewards do not.</summary>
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
