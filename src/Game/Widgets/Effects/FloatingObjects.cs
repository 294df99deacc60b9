namespace Lumora;

/// <summary>Lets objects drift around their places and change their size slightly.</summary>
public sealed class FloatingObjects : Component
{
    [Stored] private List<Transform> _objects = [];
    [Stored] private float _duration = 10;
    [Stored] private float _strength = 0.5f;
    [Stored] private int _vibrato = 5;
    [Stored] private float _randomness = 90;
    [Stored] private bool _snapping;
    [Stored] private bool _fadeOut = true;

    private Sequence? _floating;

    public void StartFloatingInstant()
    {
        StopFloatingInstant();
        _floating = new();
        foreach (var thing in _objects)
            _floating
                .Insert(0, thing.ShakePosition(new(_strength, _strength, 0), _duration, _vibrato, _randomness, _snapping, _fadeOut))
                .Insert(0, thing.ShakeScale(new(_strength), _duration, _vibrato, _randomness, _fadeOut));
        _floating.Loop(-1).EndWith(this);
    }

    /// <summary>Stops the movement and leaves the objects where they are.</summary>
    public void StopFloatingInstant() => _floating?.Kill();
}
