using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>The ticket for the premium rewards of the butterfly event.</summary>
public sealed class MergeCatchEventTrophyRoadTicketProduct : Product
{
    public override string Title => TextLocalization.GetTranslations("Store/ButterflyTicket");

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => new() { InternalId = InternalId, ButterflyEventTrophyRoadTicket = true };
}
