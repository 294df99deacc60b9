namespace Lumora.Shop;

/// <summary>Opens an offer from a list of buttons. A touch that travels belongs to the list. It needs a collider on its object.</summary>
public abstract class OfferButton : ListElement, IPressable, Velmoran.UI.IReleasable, IHomeButton
{
    public const float SwipeMagnitudeLimit = 0.3f;
    /// <summary>Places come from pixels, and are rounded.</summary>
    private const float Slack = 0.001f;

    /// <summary>None where a skeleton is the picture.</summary>
    [Stored] private Image? _icon;
    [Stored] private BaseUiAnimation _animation = null!;

    private Vector2 _downPosition;
    private bool _isHidden;

    public Image? Icon => _icon;

    /// <param name="product">None for a button that needs none.</param>
    public abstract void SetData(Product? product);
    public abstract void OnReleased();

    public void Show() => Turn(isHidden: false).Show();
    public void Hide() => Turn(isHidden: true).Hide();
    public Task DoShow() => Turn(isHidden: false).DoShow(0);
    public Task DoHide() => Turn(isHidden: true).DoHide(0);

    // Both are also called when the finger only slides onto the button or off it.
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
