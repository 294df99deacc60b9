using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Reports a card's product to the analytics as offered, once, when the card can be seen in its list and in an open view.</summary>
public sealed class OfferSighting : Component
{
    private (Product Product, PurchaseReason Reason)? _offer;
    private View? _view;
    private ListView? _list;

    public void Expect(Product product, PurchaseReason reason) => (_offer, _view, Enabled) = ((product, reason), null, true);

    public void Forget() => (_offer, Enabled) = (null, false);

    // A renderer's visibility would not do: the camera also sees what a list hides, and sees it twice while a popup grows.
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
