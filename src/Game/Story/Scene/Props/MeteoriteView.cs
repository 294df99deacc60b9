namespace Lumora.Story;

/// <summary>Spins evenly and for ever.</summary>
public sealed class MeteoriteView : Component
{
    /// <summary>Seconds of one turn.</summary>
    [Stored] private float _duration = 10;

    protected override void OnWake() => Transform.TurnBy(360, _duration).Loop(-1);
}
