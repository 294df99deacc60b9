using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>The premium ticket of the event with a board of its own.</summary>
public sealed class AdditionalGridEventTicketProduct : Product
{
    public override string Title => TextLocalization.GetTranslations("Store/PicnicTicket");

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => new() { InternalId = InternalId, AdditionalGridEventTicket = true };
}
