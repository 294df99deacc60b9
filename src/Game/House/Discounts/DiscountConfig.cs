namespace Lumora.House;

/// <summary>How often something in the house is cheaper for a video, by how much and for how long.</summary>
public abstract class DiscountConfig
{
    /// <summary>The number of discount offers a day.</summary>
    [field: Stored] public int Counter { get; private set; }
    /// <summary>The discount, in percent.</summary>
    [field: Stored] public int Multiplier { get; private set; }
    /// <summary>The seconds that a discount offer lasts. With 0 there are no offers.</summary>
    [field: Stored] public int Timer { get; private set; }

    public TimeSpan Duration => TimeSpan.FromSeconds(Timer);
}

public sealed class DiscountConfigCleanup : DiscountConfig;

public sealed class DiscountConfigDecor : DiscountConfig
{
    /// <summary>The chance that the first option of a piece of furniture gets the discount, relative to the chances of the others.</summary>
    [field: Stored] public float TierChance1 { get; private set; }
    /// <summary>The chance that the second option of a piece of furniture gets the discount, relative to the chances of the others.</summary>
    [field: Stored] public float TierChance2 { get; private set; }
    /// <summary>The chance that the third option of a piece of furniture gets the discount, relative to the chances of the others.</summary>
    [field: Stored] public float TierChance3 { get; private set; }

    /// <summary>The index of the option of a piece of furniture that gets the discount. It is drawn anew at each read.</summary>
    public int RandomTier => Chance.Range(0, TierChance1 + TierChance2 + TierChance3) is var drawn && drawn < TierChance1 ? 0 : drawn < TierChance1 + TierChance2 ? 1 : 2;
}
