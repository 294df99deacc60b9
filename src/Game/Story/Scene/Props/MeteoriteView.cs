namespace Lumora.Story;

/// <summary>Something that spins evenly and without end.</summary>
public sealed class MeteoriteView : Component
{
    /// <summary>The seconds of one turn.</summary>
    [Stored] private float _duration = 10;

    protected override void OnWake() => Transform.TurnBy(360, _duration).Loop(-1);
}
