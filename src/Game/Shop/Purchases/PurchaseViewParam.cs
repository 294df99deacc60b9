using System.Diagnostics.CodeAnalysis;

namespace Lumora.Shop;

/// <summary>The parameter of every view that sells something.</summary>
public class PurchaseViewParam : ViewParam
{
    /// <summary>The reason for the offer. If it was set to null, a new one is made from what is on screen then.</summary>
    [AllowNull] public PurchaseReason Reason { get => field ??= new(); set; } = new();
    public bool IsUserCaused { get => Reason.IsUserCaused; set => Reason.IsUserCaused = value; }
}
