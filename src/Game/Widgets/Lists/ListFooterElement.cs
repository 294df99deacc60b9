namespace Lumora;

/// <summary>An element that stays at the edge of the screen, and moves along when the end of the list passes it.</summary>
public sealed class ListFooterElement : Element
{
    public enum Alignment { Top = 0, Bottom = 1 }

    [Stored] private float _targetElementSpace;
    [Stored] private float _screenEdgeSpace;
    [Stored] private Alignment _alignment;

    private ListElement? _targetElement;
    private FlatCamera? _flatCamera;

    /// <summary>Connects the element to a list. It must be called again when the list has another first or last element.</summary>
    public void Init(ListView targetList)
    {
        _flatCamera = CameraManager.GetFlatCamera(Object, false);
        _targetElement = _alignment == Alignment.Bottom ? targetList.LastElement : targetList.FirstElement;
        UpdatePosition();
    }

    protected override void OnLateUpdate() => UpdatePosition();

    private void UpdatePosition()
    {
        if (_targetElement == null || _flatCamera == null)
            return;
        var (target, height, half, screen) = (_targetElement.Position.Y, _targetElement.Height, Height / 2, _flatCamera.Rect);
        this.SetPositionXY(Position.X, _alignment == Alignment.Top
            ? MathF.Max(target + height - _targetElementSpace, screen.MaxY - half - _screenEdgeSpace)
            : MathF.Min(target - height / 2, screen.Y + half + _screenEdgeSpace));
    }
}
