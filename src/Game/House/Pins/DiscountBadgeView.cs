/*
 * Fills the tag with both prices and turns its art to suit the corner it hangs from. SetData sets
 * the corner first, so an anchor that is no corner throws before a text changes.
 */
using System.Globalization;

namespace Lumora.House;

/// <summary>The price tag with the old price and the new one. Its hole is always on the side of the thing that it hangs from.</summary>
public sealed class DiscountBadgeView : Element
{
    [Stored] private Vector2 _size;
    [Stored] private Image _header = null!, _background = null!;
    [Stored] private Text _price = null!, _priceWithDiscount = null!;
    [Stored] private Sprite _holeHeaderSprite = null!, _headerSprite = null!;

    [field: Stored]
    public BaseButton Button { get; private set; } = null!;

    /// <summary>
    /// A stored size rather than that of the art, so DiscountBadge can measure a corner before the
    /// tag is set up for it.
    /// </summary>
    public override Vector2 Size => _size;

    public void SetData(int price, int discount, Anchor anchor)
    {
        SetAnchor(anchor);
        _price.Value = string.Create(CultureInfo.InvariantCulture, $"<c=BC10ABB6>{price}");
        _priceWithDiscount.Value = DiscountManager.PriceWithDiscount(price, discount).ToString(CultureInfo.InvariantCulture);
    }

    public void SetAnchor(Anchor anchor)
    {
        if (anchor is not (Anchor.LowerLeft or Anchor.LowerRight or Anchor.UpperLeft or Anchor.UpperRight))
            throw new ArgumentOutOfRangeException(nameof(anchor), anchor, null);
        var isLower = anchor is Anchor.LowerLeft or Anchor.LowerRight;
        _header.Sprite = isLower ? _holeHeaderSprite : _headerSprite;
        // Must follow the choice of sprite, whose size it takes.
        _header.SetNativeSize();
        _header.FlipX = _background.FlipX = anchor is Anchor.LowerLeft or Anchor.UpperLeft;
        // The header changes its sprite for the lower corners, while the background is flipped.
        // LowerLeft thus mirrors both sideways and turns the background over, and UpperRight flips
        // nothing.
        _background.FlipY = isLower;
    }
}
