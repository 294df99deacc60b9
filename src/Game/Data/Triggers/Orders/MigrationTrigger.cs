using Lumora.Merge;

namespace Lumora.Data;

/// <summary>A condition that is met when the main board's orders have been taken over from an older save.</summary>
public sealed class MigrationTriggerData : BaseTriggerData;

public sealed class MigrationTrigger : BaseGenericFeatureTrigger<MigrationTriggerData>
{
    public MigrationTrigger(MigrationTriggerData data) : base(data) => TaskDataManager.Migrated += OnMigrated;

    private static TaskGenerationSystemDataManager TaskDataManager => GameService.MainGameContainer.TaskGenerationSystem.DataManager;

    public override void Unsubscribe() => TaskDataManager.Migrated -= OnMigrated;

    private void OnMigrated() => UnlockIf(true);
}
