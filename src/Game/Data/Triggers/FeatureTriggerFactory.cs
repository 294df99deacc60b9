namespace Lumora.Data;

public static class FeatureTriggerFactory
{
    /// <summary>Creates the trigger that watches a condition. It throws if no trigger supports the condition, or if its operator is
    /// invalid.</summary>
    /// <param name="fromMigration">Whether a condition on tokens searches the saved board once, instead of watching the open one.</param>
    public static BaseFeatureTrigger GetTrigger(BaseTriggerData? triggerData, bool fromMigration = false)
    {
        // The operator is tried now, while the caller can still name the faulty entry. Some kinds use it only later, in an event.
        (triggerData as BaseOperatorTriggerData)?.Operator.Operator(0, 0);
        return triggerData switch
        {
            InitialTriggerData => new InitialFeatureTrigger(),
            SessionTriggerData data => new SessionTrigger(data),
            TutorialCompleteTriggerData data => new TutorialCompleteTrigger(data),
            EpisodeCompleteTriggerData data => new EpisodeCompleteTrigger(data),
            PlayerLevelTriggerData data => new PlayerLevelTrigger(data),
            CurrentCurrencyTriggerData data => new CurrentCurrencyTrigger(data),
            SpentCurrencyTriggerData data => new SpendCurrencyTrigger(data),
            EnergyHardRefillTriggerData data => new EnergyHardRefillTrigger(data),
            RoomTaskCompleteTriggerData data => new RoomTaskCompleteTrigger(data),
            RoomUnlockTriggerData data => new RoomUnlockTrigger(data),
            RoomCompletedCountTriggerData data => new RoomCompletedCountTrigger(data),
            TokenAppearTriggerData data => new TokenAppearTrigger(data),
            TokenTriggerData data => new TokenOnFieldTrigger(data, fromMigration),
            EmptyCellsTriggerData data => new EmptyCellsTrigger(data),
            SlotChargesDepletedTriggerData data => new SlotChargesDepletedTrigger(data),
            SlotOnCdTriggerData data => new SlotOnCdTrigger(data),
            MigrationTriggerData data => new MigrationTrigger(data),
            EventStartedTriggerData data => new EventStartedTrigger(data),
            EventLevelTriggerData data => new EventLevelTrigger(data),
            EventFinishedTriggerData data => new EventFinishedTrigger(data),
            _ => throw new ArgumentOutOfRangeException(nameof(triggerData), triggerData, $"UnexpectedData {triggerData}"),
        };
    }
}
