namespace Lumora.Story;

/// <summary>A cloud that crosses the sky again and again. It may begin on its way.</summary>
public sealed class CloudMover : Component
{
    [Stored] private float _startX, _distance;
    /// <summary>The seconds that a cloud needs for the whole way.</summary>
    [Stored] private float _duration;
    [Stored] private float _startY;
    /// <summary>The angle by which the way rises, in degrees.</summary>
    [Stored] private float _angle;

    protected override void OnWake()
    {
        // A way without length has no end from which the cloud could start over.
        if (_distance == 0)
            return;
        var firstLap = _duration * (_distance - (Transform.Position.X - _startX)) / _distance;
        Cross(Transform.MoveXTo, _startX, _distance, firstLap, x => Transform.Position = Transform.Position with { X = x });
        if (_angle != 0)
            Cross(Transform.MoveYTo, _startY, _distance * MathF.Sin(float.DegreesToRadians(_angle)), firstLap, y => Transform.Position = Transform.Position with { Y = y });
    }

    private void Cross(Func<float, double, Tween> move, float start, float way, float firstLap, Action<float> place) =>
        move(start + way, firstLap).OnCompleted(() =>
        {
            place(start);
            move(start + way, _duration).Loop(-1);
        });
}
