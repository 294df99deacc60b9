using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>A ticket for the gold rewards of the Lantern Club.</summary>
public sealed class BattlePassTokenProduct : Product
{
    [Stored] private bool _hasExtraParent;

    /// <summary>Whether the ticket also brings the lantern stall. That one is the more expensive of two.</summary>
    public bool HasExtraParent => _hasExtraParent;
    public override string Title => TextLocalization.GetTranslations(_hasExtraParent ? "Store/GoldTicketPlus" : "Store/GoldTicket");

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => new() { InternalId = InternalId, BattlePassGoldenTicket = true };
}
