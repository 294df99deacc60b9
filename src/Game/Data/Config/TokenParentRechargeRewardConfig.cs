namespace Lumora.Data;

/// <summary>When a player who taps an empty generator is offered a recharge for a video.</summary>
public sealed class TokenParentRechargeRewardConfig
{
    [Stored] private int _amountPerDay;
    [Stored] private int _tapsShowTrigger;
    [Stored] private int _cooldownShowTrigger;
    [Stored] private bool _interInsteadAdsReward;

    public int AmountPerDay => _amountPerDay;
    public int TapsShowTrigger => _tapsShowTrigger;
    /// <summary>Seconds between two offers.</summary>
    public int CooldownShowTrigger => _cooldownShowTrigger;
    /// <summary>Declining shows an ad.</summary>
    public bool InterInsteadAdsReward => _interInsteadAdsReward;
}
