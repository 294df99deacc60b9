namespace Lumora;

public interface IHorizontalListResizer
{
    void UpdateSize(ListView listView);
}

/// <summary>Sets the width of a list so that it reaches from one point of the screen to another. If a point is missing, the list does not
/// change.</summary>
public sealed class HorizontalListResizerByTransformPoints : IHorizontalListResizer
{
    [Stored] private Transform? _leftPoint;
    [Stored] private Transform? _rightPoint;

    public Transform? LeftPoint { get => _leftPoint; set => _leftPoint = value; }
    public Transform? RightPoint { get => _rightPoint; set => _rightPoint = value; }

    public void UpdateSize(ListView listView)
    {
        if (_leftPoint == null || _rightPoint == null)
            return;
        var (left, right) = (_leftPoint.Position.X, _rightPoint.Position.X);
        listView.BoxCollider!.Size = listView.BoxCollider.Size with { X = (right - left) / listView.Transform.WorldScale.X };
        listView.SetPositionX((left + right) / 2);
    }
}
