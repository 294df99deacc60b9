using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>A bundle that is on sale for a limited time.</summary>
public abstract class OfferProduct : BundleProduct
{
    [field: Stored] public string OfferId { get; private set; } = "";
    [field: Stored] public string CoverId { get; private set; } = "";
    /// <summary>The discount in percent, for the badge.</summary>
    [field: Stored] public int DiscountValue { get; private set; }
    /// <summary>How often the offer can be bought each time that it is on sale.</summary>
    [field: Stored] public int PurchaseDepth { get; private set; }
    [field: Stored] public bool IsEnabled { get; private set; }
    [field: Stored] public bool BadgeOnMainPage { get; private set; }
    [field: Stored] public bool BadgeInMerge { get; private set; }
    /// <summary>How long the offer is on sale each time, in hours.</summary>
    [field: Stored] public double Duration { get; private set; }
    /// <summary>The pause after each sale of the offer, in hours.</summary>
    [field: Stored] public double Cooldown { get; private set; }
    [field: Stored] public bool HasLastChance { get; private set; }
    /// <summary>The id of the board on which the offer is on sale.</summary>
    [field: Stored] public string GameContainerId { get; private set; } = GameService.MainContainerId;

    public override string InternalId => OfferId;
    public TimeSpan DurationTime => TimeSpan.FromHours(Duration);
    public TimeSpan CooldownTime => TimeSpan.FromHours(Cooldown);
    public bool IsForCurrentBoard => GameContainerId == GameService.CurrentGameContainer.Id;

    /// <summary>The countdown of the offer, or null while nothing runs it.</summary>
    public abstract Timer? Timer { get; }
    /// <summary>How often the player has bought the offer since it was last put on sale.</summary>
    public abstract int PurchasedCount { get; }
    public bool AvailableForPurchase => PurchasedCount < PurchaseDepth;
}
