/*
 * Builds a card for each available offer during setup and withdraws it once the offer can no
 * longer be bought. The dictionary leads from the offer that PurchaseSuccess reports to its card,
 * so it has to change together with the list.
 */
namespace Lumora.Shop;

/// <summary>The cards of all running offers, as a category of the shop. No tab has it at present.</summary>
public sealed class SpecialOffersCategoryView : BaseShopCategoryView
{
    public const string PoolKey = "ShopCategoryView [SpecialOffers]";

    [Stored] private HorizontalSnappedListView _listView = null!;

    private readonly Dictionary<OfferProduct, SpecialOfferView> _views = [];

    public void Add(OfferProduct product)
    {
        var card = _views[product] = Recycler.Get<SpecialOfferView>()!;
        _listView.Add(card);
        card.PurchaseSuccess += OnPurchaseSuccess;
        card.SetData(product, PurchaseReason, hideBarAfterPurchase: false);
    }

    public override void OnReleased()
    {
        base.OnReleased();
        _listView.Clear();
        _views.Clear();
    }

    protected override void Setup()
    {
        foreach (var offer in OfferManager.AvailableOffers)
            Add(offer);
        _listView.Init(0);
    }

    private void OnPurchaseSuccess(OfferProduct offer)
    {
        // An offer with purchases left keeps its card. Remove also guards against a repeated
        // report, which finds no entry and ends here.
        if (offer.AvailableForPurchase || !_views.Remove(offer, out var card))
            return;
        _listView.Withdraw(card).Forget();
        if (_listView.Count == 0)
            OnBecomeEmpty();
    }
}
