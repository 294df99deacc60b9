namespace Lumora.Shop;

/// <summary>What every view that sells is opened with.</summary>
public class PurchaseViewParam : ViewParam
{
    public PurchaseReason Reason { get; set; } = new();
    public bool IsUserCaused { get => Reason.IsUserCaused; set => Reason.IsUserCaused = value; }
}
