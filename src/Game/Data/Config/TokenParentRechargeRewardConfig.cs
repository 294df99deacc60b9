namespace Lumora.Data;

/// <summary>Settings for when a player who taps an empty generator is offered a recharge for a video.</summary>
public sealed class TokenParentRechargeRewardConfig
{
    [Stored] private int _amountPerDay;
    [Stored] private int _tapsShowTrigger;
    [Stored] private int _cooldownShowTrigger;
    [Stored] private bool _interInsteadAdsReward;

    public int AmountPerDay => _amountPerDay;
    public int TapsShowTrigger => _tapsShowTrigger;
    /// <summary>The least time between two offers of a recharge, in seconds.</summary>
    public int CooldownShowTrigger => _cooldownShowTrigger;
    /// <summary>Whether an advertisement shows when the player declines the offer.</summary>
    public bool InterInsteadAdsReward => _interInsteadAdsReward;
}
