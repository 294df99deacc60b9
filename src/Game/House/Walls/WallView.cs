namespace Lumora.House;

public enum WallViewSide
{
    Left = 0,
    Right = 1,
    Top = 2,
    Bot = 3,
}

/// <summary>Slants and stretches a wall, depending on the side of the room on which it stands.</summary>
public sealed class WallView : BentMesh
{
    [Stored] private WallViewSide _side;
    /// <summary>How strongly the wall is slanted and stretched, from 0 to 1.</summary>
    [Stored] private float _angleRate, _lengthRate;

    protected override void Bend(Span<Vector3> points, Bounds bounds)
    {
        foreach (ref var point in points)
            switch (_side)
            {
                case WallViewSide.Left:
                    point.X -= point.X * point.X * _lengthRate;
                    point.Y -= _angleRate * point.Y * point.X;
                    break;
                case WallViewSide.Right:
                    point.X += point.X * point.X * _lengthRate;
                    point.Y += _angleRate * point.Y * point.X;
                    break;
                case WallViewSide.Bot:
                    point.Y -= point.Y * point.Y * _lengthRate;
                    point.X -= _angleRate * point.X * point.Y;
                    break;
            }
    }
}
