namespace Lumora.Data;

/// <summary>A condition on the player's level. The configured level stands on the left of the operator: "&lt;=" 5 means level 5 and above.</summary>
public sealed class PlayerLevelTriggerData : BaseOperatorTriggerData
{
    public int TargetLevel;
}

public sealed class PlayerLevelTrigger : BaseGenericFeatureTrigger<PlayerLevelTriggerData>
{
    public PlayerLevelTrigger(PlayerLevelTriggerData data) : base(data)
    {
        if (!UnlockIf(IsMet))
            LevelManager.LevelChanged += OnLevelChanged;
    }

    private bool IsMet => Data.Operator.Operator(Data.TargetLevel, PlayerDataManager.Level);

    public override void Unsubscribe() => LevelManager.LevelChanged -= OnLevelChanged;

    private void OnLevelChanged() => UnlockIf(IsMet);
}
