namespace Lumora;

/// <summary>Lets objects rise, sink and tilt like boats, each slightly later than the previous one.</summary>
public sealed class Bobbing : Component
{
    [Stored] private List<Transform> _objects = [];
    /// <summary>How far the objects move up and down from their places, in units of the world.</summary>
    [Stored] private float _height = 0.08f;
    [Stored] private float _degrees = 1.5f;
    /// <summary>The duration of one full movement, in seconds.</summary>
    [Stored] private float _period = 3.4f;

    private float[] _homes = [];

    protected override void OnWake() => _homes = [.. _objects.Select(static thing => thing.LocalPosition.Y)];

    protected override void OnUpdate()
    {
        for (var i = 0; i < _homes.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(Clock.Time / _period * MathF.Tau - i * 1.3f);
            _objects[i].SetLocalPositionY(_homes[i] + _height * sin);
            _objects[i].SetLocalRotationZ(_degrees * cos);
        }
    }
}
