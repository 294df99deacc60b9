namespace Lumora.Shop;

/// <summary>Where the player was when something was offered, and whether they had asked for it.</summary>
public sealed class PurchaseReason
{
    public string Source { get; set; } = GetViewSource();
    public bool IsUserCaused { get; set; }
    /// <summary>The number by which the analytics tell whether the player had asked for the offer.</summary>
    public int IsForced => IsUserCaused ? 1 : 2;

    /// <summary>The names of the open views, from the page upwards, as in "MergePage/FlowPopup".</summary>
    public static string GetViewSource() =>
        string.Join('/', new View?[] { BasePage.TopPage, BasePopup.Top, BaseMessageBox.Top }.Where(static view => view != null).Select(static view => view!.Name));
}
