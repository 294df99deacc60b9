namespace Lumora.Meta;

/// <summary>How often an order's bucks may be multiplied for a video. What is counted are claimed orders.</summary>
public sealed class TaskRewardBoostConfig
{
    [Stored] private int _amountPerDay;
    [Stored] private int _cooldownTrigger;
    [Stored] private int _multiplier;
    [Stored] private int _taskCompletedCountTriggerPerDay;
    [Stored] private int _taskCompletedCountTriggerPerSession;
    [Stored] private bool _interInsteadAdsReward;

    public int AmountPerDay => _amountPerDay;
    /// <summary>From one offer to the next.</summary>
    public int CooldownTrigger => _cooldownTrigger;
    public int Multiplier => Math.Max(1, _multiplier);
    /// <summary>Before the first offer of a day.</summary>
    public int TaskCompletedCountTriggerPerDay => _taskCompletedCountTriggerPerDay;
    /// <summary>Before the first offer after a launch.</summary>
    public int TaskCompletedCountTriggerPerSession => _taskCompletedCountTriggerPerSession;
    /// <summary>Declining shows an interstitial.</summary>
    public bool InterInsteadAdsReward => _interInsteadAdsReward;
}
