namespace Lumora.Shop;

/// <summary>Where the player was when something was offered, and whether they had asked for it.</summary>
public sealed class PurchaseReason
{
    public string Source { get; set; } = GetViewSource();
    public bool IsUserCaused { get; set; }
    /// <summary>As the analytics count it.</summary>
    public int IsForced => IsUserCaused ? 1 : 2;

    /// <summary>What is on screen, from the page upwards: "MergePage/FlowPopup".</summary>
    public static string GetViewSource() =>
        string.Join('/', new View?[] { BasePage.TopPage, BasePopup.Top, BaseMessageBox.Top }.Where(static view => view != null).Select(static view => view!.Name));
}
