namespace Lumora.House;

/// <summary>How often something in the house is cheaper for a video, by how much and for how long.</summary>
public abstract class DiscountConfig
{
    /// <summary>Offers a day.</summary>
    [field: Stored] public int Counter { get; private set; }
    /// <summary>Percent.</summary>
    [field: Stored] public int Multiplier { get; private set; }
    /// <summary>Seconds that an offer lasts. Without any there are none.</summary>
    [field: Stored] public int Timer { get; private set; }

    public TimeSpan Duration => TimeSpan.FromSeconds(Timer);
}

public sealed class DiscountConfigCleanup : DiscountConfig;

public sealed class DiscountConfigDecor : DiscountConfig
{
    /// <summary>How often each of the three options is the cheaper one, against the others.</summary>
    [field: Stored] public float TierChance1 { get; private set; }
    [field: Stored] public float TierChance2 { get; private set; }
    [field: Stored] public float TierChance3 { get; private set; }

    /// <summary>Drawn anew at each call.</summary>
    public int RandomTier => Chance.Range(0, TierChance1 + TierChance2 + TierChance3) is var drawn && drawn < TierChance1 ? 0 : drawn < TierChance1 + TierChance2 ? 1 : 2;
}
