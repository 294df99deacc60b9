namespace Lumora.Meta;

/// <summary>How often the player may multiply an order's bucks for a video. The limits count claimed orders.</summary>
public sealed class TaskRewardBoostConfig
{
    [Stored] private int _amountPerDay;
    [Stored] private int _cooldownTrigger;
    [Stored] private int _multiplier;
    [Stored] private int _taskCompletedCountTriggerPerDay;
    [Stored] private int _taskCompletedCountTriggerPerSession;
    [Stored] private bool _interInsteadAdsReward;

    public int AmountPerDay => _amountPerDay;
    /// <summary>The number of claimed orders from one offer to the next.</summary>
    public int CooldownTrigger => _cooldownTrigger;
    public int Multiplier => Math.Max(1, _multiplier);
    /// <summary>The number of claimed orders before the first offer of a day.</summary>
    public int TaskCompletedCountTriggerPerDay => _taskCompletedCountTriggerPerDay;
    /// <summary>The number of claimed orders before the first offer after a launch.</summary>
    public int TaskCompletedCountTriggerPerSession => _taskCompletedCountTriggerPerSession;
    /// <summary>Whether an interstitial is shown when the player declines.</summary>
    public bool InterInsteadAdsReward => _interInsteadAdsReward;
}
