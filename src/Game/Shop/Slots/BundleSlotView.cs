/*
 * Shows one item of a bundle by switching between two prepared looks, one for currencies and one
 * for tokens.
 */
namespace Lumora.Shop;

/// <summary>A currency or token on the card of a bundle.</summary>
public sealed class BundleSlotView : ListElement
{
    public const string PoolKey = "BundleSlotView";

    [Stored] private SceneObject _currencyContainer = null!;
    [Stored] private Image _currencyIcon = null!;
    [Stored] private Text _currencyAmount = null!;
    [Stored] private BundleTokenSlotView _token = null!;

    public Vector3 CurrencyIconPosition => _currencyIcon.Transform.Position;

    public void Set(BundleProduct.ItemSlot itemSlot)
    {
        // Both looks are set on every call, so an element that is used again keeps nothing visible
        // from its previous item.
        _currencyContainer.SetActive(itemSlot is BundleProduct.CurrencySlot);
        _token.Object.SetActive(itemSlot is BundleProduct.Slot);
        if (itemSlot is BundleProduct.CurrencySlot money)
            (_currencyIcon.Sprite, _currencyAmount.Value) = (PurchaseConfig.GetCurrencySprite(money.Currency), $"{money.Amount}");
        else if (itemSlot is BundleProduct.Slot token)
            _token.Init(token).Forget();
    }
}
