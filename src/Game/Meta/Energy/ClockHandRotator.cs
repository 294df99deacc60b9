/*
 * Loops a tween while the component is enabled and kills it on disabling, so the hand stays where
 * it stopped.
 */
namespace Lumora.Meta;

/// <summary>Turns a clock's hand by one tick each second, from wherever it stands.</summary>
public sealed class ClockHandRotator : Component
{
    private const float Tick = 60, TickTime = 0.8f, RestTime = 0.2f;

    [Stored] private Ease _ease = Eases.OutBack;

    private Tween? _ticking;

    protected override void OnEnable()
    {
        var from = Transform.LocalAngles.Z;
        // From 90 degrees the hand turns to 30 and rests; OnLoop then lowers the start, so the
        // next tick ends at -30.
        _ticking = new Sequence()
            .Append(Tween.Progress(share => Transform.LocalAngles = new(0, 0, from - Tick * share), TickTime).With(_ease))
            .Interval(RestTime)
            .Loop(-1).OnLoop(() => from -= Tick).BindTo(this);
    }

    protected override void OnDisable() => _ticking?.Kill();
}
