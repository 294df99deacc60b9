using System.Diagnostics.CodeAnalysis;

namespace Lumora.Shop;

/// <summary>What every view that sells is opened with.</summary>
public class PurchaseViewParam : ViewParam
{
    /// <summary>One that was taken away is made anew, from what is on screen then.</summary>
    [AllowNull] public PurchaseReason Reason { get => field ??= new(); set; } = new();
    public bool IsUserCaused { get => Reason.IsUserCaused; set => Reason.IsUserCaused = value; }
}
