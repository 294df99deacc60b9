using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>The price of the piggy bank once it has reached a certain threshold.</summary>
public sealed class PiggyBankThresholdProduct : Product
{
    [Stored] private GameResource _resource;

    public GameResource Resource => _resource;
    public override string Title => TextLocalization.GetTranslations("Popup/KittyBank/Label");

    /// <summary>The letter for an undelivered purchase brings all that was in the bank, because the bank is emptied for it.</summary>
    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() =>
        new() { InternalId = InternalId, CurrencySlots = [new(_resource.Currency, Math.Max(_resource.Amount, PiggyBankManager.CurrentProgress))], KittyBank = true };
}
