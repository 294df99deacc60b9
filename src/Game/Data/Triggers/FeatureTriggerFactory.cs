namespace Lumora.Data;

public static class FeatureTriggerFactory
{
    /// <summary>Throws for a condition that no trigger serves, and for a wrong comparison text.</summary>
    /// <param name="fromMigration">A token is looked for on the saved board, once.</param>
    public static BaseFeatureTrigger GetTrigger(BaseTriggerData? triggerData, bool fromMigration = false)
    {
        // Tried now, while the owner can say whose condition it is: some kinds compare only at an event.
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
