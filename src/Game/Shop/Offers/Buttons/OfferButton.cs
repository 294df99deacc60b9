namespace Lumora.Shop;

/// <summary>A button that opens an offer from a list. A touch that moves belongs to the list. The object needs a collider.</summary>
public abstract class OfferButton : ListElement, IPressable, Velmoran.UI.IReleasable, IHomeButton
{
    public const float SwipeMagnitudeLimit = 0.3f;
    /// <summary>The tolerance for positions, which come from pixels and are rounded.</summary>
    private const float Slack = 0.001f;

    /// <summary>The button's picture, or null if it has a skeleton instead.</summary>
    [Stored] private Image? _icon;
    [Stored] private BaseUiAnimation _animation = null!;

    private Vector2 _downPosition;
    private bool _isHidden;

    public Image? Icon => _icon;

    /// <param name="product">The offer's product, or null for a button that needs none.</param>
    public abstract void SetData(Product? product);
    public abstract void OnReleased();

    public void Show() => Turn(isHidden: false).Show();
    public void Hide() => Turn(isHidden: true).Hide();
    public Task DoShow() => Turn(isHidden: false).DoShow(0);
    public Task DoHide() => Turn(isHidden: true).DoHide(0);

    // Both methods are also called when the finger only slides onto the button or off it, hence the checks of the point's state.
    public virtual void OnDown(InputPoint point)
    {
        if (point.HasPointState(TouchState.Down))
            _downPosition = PlaceOf(point);
    }

    public virtual void OnUp(InputPoint point)
    {
        if (point.HasPointState(TouchState.Up) && !_isHidden && BasePopup.IsStackEmpty && BaseMessageBox.Top == null
            && Vector2.Distance(PlaceOf(point), _downPosition) <= SwipeMagnitudeLimit + Slack)
            OnClickPerformed();
    }

    protected abstract void OnClickPerformed();

    private static Vector2 PlaceOf(InputPoint point) => new(point.WorldPosition.X, point.WorldPosition.Y);

    private BaseUiAnimation Turn(bool isHidden)
    {
        _isHidden = isHidden;
        return _animation;
    }
}
