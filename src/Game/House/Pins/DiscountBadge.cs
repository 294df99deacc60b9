namespace Lumora.House;

/// <summary>A price tag that hangs on a rope from one corner of a pin or a card.</summary>
public sealed class DiscountBadge : Element
{
    [Stored] private DiscountBadgeView _view = null!;
    [Stored] private SerializedDictionary<Anchor, Transform> _anchors = [];
    [Stored] private SerializedDictionary<Anchor, SceneObject> _ropes = [];

    public event Action? Clicked { add => _view.Button.Click += value; remove => _view.Button.Click -= value; }

    public DiscountBadgeView View => _view;

    /// <param name="discount">The discount, in percent.</param>
    public void SetData(int price, int discount, Anchor anchor)
    {
        _view.SetData(price, discount, anchor);
        (_view.LocalPosition, _view.Transform.LocalRotation) = (_anchors[anchor].LocalPosition, _anchors[anchor].LocalRotation);
        foreach (var (corner, rope) in _ropes)
            rope.SetActive(corner == anchor);
    }

    /// <summary>The area that the tag would cover at that corner, even while its pin is shrunk.</summary>
    public Bounds GetBounds(Anchor anchor) => new(Position + _anchors[anchor].LocalPosition, new(_view.Size, 0));
}
