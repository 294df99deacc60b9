using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Reports a card's product as offered, once, when the card stands in an open view and inside its list.</summary>
public sealed class OfferSighting : Component
{
    private (Product Product, PurchaseReason Reason)? _offer;
    private View? _view;
    private ListView? _list;

    public void Expect(Product product, PurchaseReason reason) => (_offer, _view, Enabled) = ((product, reason), null, true);

    public void Forget() => (_offer, Enabled) = (null, false);

    // The camera cannot tell: it also sees what a list hides, and twice as much while a popup grows.
    protected override void OnLateUpdate()
    {
        if (_offer is not { } offer)
        {
            Enabled = false;
            return;
        }
        if (_view == null)
            (_view, _list) = (GetInParents<View>(), GetInParents<VerticalListView>());
        if (_view is { ViewState: not (ViewState.Open or ViewState.Opened) })
            return;
        if (_list != null && _list.BoxCollider!.Bounds is var area && MathF.Abs(Transform.Position.Y - area.Center.Y) > area.Extents.Y)
            return;
        Forget();
        Analytics.TrackIapOffer(offer.Product.Id, offer.Reason);
    }
}
