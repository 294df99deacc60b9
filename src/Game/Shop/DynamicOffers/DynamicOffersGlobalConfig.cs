namespace Lumora.Shop;

/// <summary>What holds for all dynamic offers.</summary>
public sealed class DynamicOffersGlobalConfig
{
    [Stored] private int _maxOffersPerSession, _globalCooldown, _adUnlockLimit, _defaultTokenPrice;
    [Stored] private float _bucksToGemsMultiplier;
    [Stored] private bool _chainEnabled;

    /// <summary>A run has one offer more than this.</summary>
    public int MaxOffersPerSession => _maxOffersPerSession;
    /// <summary>Seconds on a board before each offer.</summary>
    public int GlobalCooldown => _globalCooldown;
    /// <summary>Up to so many gems a video pays too.</summary>
    public int ADUnlockLimit => _adUnlockLimit;
    public float BucksToGemsMultiplier => _bucksToGemsMultiplier;
    /// <summary>Gems for an order's token that has no price in a bubble.</summary>
    public int DefaultTokenPrice => _defaultTokenPrice;
    /// <summary>No pause follows an offer whose popup was opened.</summary>
    public bool ChainEnabled => _chainEnabled;
}
