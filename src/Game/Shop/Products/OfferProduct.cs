using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>A bundle that is on sale for a while.</summary>
public abstract class OfferProduct : BundleProduct
{
    [field: Stored] public string OfferId { get; private set; } = "";
    [field: Stored] public string CoverId { get; private set; } = "";
    /// <summary>Percent, for the badge.</summary>
    [field: Stored] public int DiscountValue { get; private set; }
    /// <summary>How often it can be bought.</summary>
    [field: Stored] public int PurchaseDepth { get; private set; }
    [field: Stored] public bool IsEnabled { get; private set; }
    [field: Stored] public bool BadgeOnMainPage { get; private set; }
    [field: Stored] public bool BadgeInMerge { get; private set; }
    /// <summary>Hours.</summary>
    [field: Stored] public double Duration { get; private set; }
    /// <summary>Hours.</summary>
    [field: Stored] public double Cooldown { get; private set; }
    [field: Stored] public bool HasLastChance { get; private set; }
    /// <summary>The board on which it is offered.</summary>
    [field: Stored] public string GameContainerId { get; private set; } = GameService.MainContainerId;

    public override string InternalId => OfferId;
    public TimeSpan DurationTime => TimeSpan.FromHours(Duration);
    public TimeSpan CooldownTime => TimeSpan.FromHours(Cooldown);
    public bool IsForCurrentBoard => GameContainerId == GameService.CurrentGameContainer.Id;

    /// <summary>None while nothing runs this offer.</summary>
    public abstract Timer? Timer { get; }
    /// <summary>In this window.</summary>
    public abstract int PurchasedCount { get; }
    public bool AvailableForPurchase => PurchasedCount < PurchaseDepth;
}
