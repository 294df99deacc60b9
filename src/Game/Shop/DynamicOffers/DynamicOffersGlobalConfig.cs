namespace Lumora.Shop;

/// <summary>The settings that all dynamic offers share.</summary>
public sealed class DynamicOffersGlobalConfig
{
    [Stored] private int _maxOffersPerSession, _globalCooldown, _adUnlockLimit, _defaultTokenPrice;
    [Stored] private float _bucksToGemsMultiplier;
    [Stored] private bool _chainEnabled;

    /// <summary>The limit of offers in a run of the game. One more than this number can come.</summary>
    public int MaxOffersPerSession => _maxOffersPerSession;
    /// <summary>The pause before each offer, in seconds spent on a board.</summary>
    public int GlobalCooldown => _globalCooldown;
    /// <summary>The highest price in gems for which the offer can also be had for a video.</summary>
    public int ADUnlockLimit => _adUnlockLimit;
    public float BucksToGemsMultiplier => _bucksToGemsMultiplier;
    /// <summary>The price in gems of an order's token that has no price in a bubble.</summary>
    public int DefaultTokenPrice => _defaultTokenPrice;
    /// <summary>Whether the next offer comes without a pause if the popup of the last one was opened.</summary>
    public bool ChainEnabled => _chainEnabled;
}
