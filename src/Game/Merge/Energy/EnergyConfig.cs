namespace Lumora.Merge;

/// <summary>The energy settings of one board, before bonuses. Times are in seconds.</summary>
public sealed class EnergyConfig
{
    [Stored] private Currency _energyCurrency;
    [Stored] private int _maxEnergy;
    [Stored] private int _energyRecoverTime;
    [Stored] private int _initialEnergyAmount;
    [Stored] private int _energyPurchasePriceResetTime;
    [Stored] private int _energyPurchasePrice;
    [Stored] private int _energyPurchasePriceIncrease;
    [Stored] private int _energyPurchaseMaxPrice;

    public Currency EnergyCurrency => _energyCurrency;
    public int MaxEnergy => _maxEnergy;
    public int EnergyRecoverTime => _energyRecoverTime;
    public int InitialEnergyAmount => _initialEnergyAmount;
    /// <summary>How long the price of a refill stays raised after a purchase, in seconds.</summary>
    public int EnergyPurchasePriceResetTime => _energyPurchasePriceResetTime;

    // Settings may contain these three values, but nothing reads them: refills are priced by the list in ConstantsConfig.
    public int EnergyPurchasePrice => _energyPurchasePrice;
    public int EnergyPurchasePriceIncrease => _energyPurchasePriceIncrease;
    public int EnergyPurchaseMaxPrice => _energyPurchaseMaxPrice;
}
