using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>A ticket for the battle pass's second row.</summary>
public sealed class BattlePassTokenProduct : Product
{
    [Stored] private bool _hasExtraParent;

    /// <summary>The dearer of the two tickets.</summary>
    public bool HasExtraParent => _hasExtraParent;
    public override string Title => TextLocalization.GetTranslations(_hasExtraParent ? "Store/GoldTicketPlus" : "Store/GoldTicket");

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => new() { InternalId = InternalId, BattlePassGoldenTicket = true };
}
