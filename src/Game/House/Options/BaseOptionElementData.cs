using Lumora.Online;

namespace Lumora.House;

/// <summary>An option that the player can choose, and how it can be had.</summary>
public class BaseOptionElementData : ICurrency
{
    /// <summary>The id of the option. Its meaning depends on the page that offers the option.</summary>
    public string Skin { get; set; } = "";
    public bool IsPurchased { get; set; }
    /// <summary>Whether the option is in use, so that its card starts out selected.</summary>
    public bool IsCurrent { get; set; }
    public int Price { get; set; }
    /// <summary>The discount in percent, if there is one.</summary>
    public int? Discount { get; set; }
    public Anchor DiscountAnchor { get; set; } = Anchor.UpperRight;
    public virtual Currency Currency { get; set; }
    public bool IsAd { get; set; }
    public bool IsFree { get; set; }
    public ProgressionLock? Lock { get; set; }
    /// <summary>The ad placement that is reported whenever the option is offered for a video.</summary>
    public RewardAdsPlacement AdsPlacement { get; set; }

    public GameResource Resource => new(Price, Currency);
    public virtual int Amount => Price;
    public virtual CurrencyCategory CurrencyCategory => Currency.GetCategory();
}
