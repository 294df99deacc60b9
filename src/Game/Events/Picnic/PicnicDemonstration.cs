/*
 * Plays one looping sequence of tweens and callbacks over a handful of transforms. Begin hides the
 * movable pieces, Throw and Fly bring the two tokens from the generator to their cells, Merge
 * swaps them for the result, and Deliver marks the order as done. The sequence starts in OnEnable
 * and is bound to this component by EndWith.
 */
namespace Lumora.Events;

/// <summary>
/// An endless animation that shows how to play on the event's board: the generator produces two tokens, they are merged, and the result is delivered.
/// </summary>
public sealed class PicnicDemonstration : Component
{
    /// <summary>
    /// With these values the steps of one round add up to 5.45, of which the last 1.4 is the pause
    /// on the finished order.
    /// </summary>
    private const float Rest = 0.5f, ThrowTime = 0.4f, DragTime = 0.7f, DeliveryTime = 0.5f, Break = 1.4f, Arc = 1.2f;

    [Stored] private Transform _generator = null!, _moved = null!, _target = null!, _merged = null!, _order = null!, _done = null!;
    /// <summary>The hand that drags one token onto the other. It is hidden during the rest of the animation.</summary>
    [Stored] private Transform _hand = null!;

    private Vector3 _movedCell, _targetCell;

    /// <summary>
    /// The cells are read from the layout before the animation moves anything, since every round
    /// needs them as fixed goals.
    /// </summary>
    protected override void OnWake() => (_movedCell, _targetCell) = (_moved.LocalPosition, _target.LocalPosition);

    protected override void OnEnable() => new Sequence()
        .Call(Begin)
        .Interval(Rest)
        .Call(() => Throw(_moved))
        .Append(Tween.Progress(share => Fly(_moved, _generator.LocalPosition, _movedCell, share), ThrowTime))
        .Interval(Rest / 2)
        .Call(() => Throw(_target))
        .Append(Tween.Progress(share => Fly(_target, _generator.LocalPosition, _targetCell, share), ThrowTime))
        .Interval(Rest)
        .Call(() => _hand.Object.SetActive(true))
        .Append(Tween.Progress(share => _moved.LocalPosition = Vector3.Lerp(_movedCell, _targetCell with { Z = _movedCell.Z }, share), DragTime).With(Eases.InOutSine))
        .Call(Merge)
        .Interval(Rest * 1.6f)
        .Append(Tween.Progress(share => Fly(_merged, _targetCell, _order.LocalPosition, share), DeliveryTime).With(Eases.InOutSine))
        .Call(Deliver)
        .Interval(Break)
        .Loop(-1).EndWith(this);

    /// <summary>
    /// Z stays as it is, so the drawing depth does not change in flight. The sine adds height only
    /// between the ends: nothing at share 0, the full 1.2 at 0.5, and practically nothing at 1.
    /// </summary>
    private static void Fly(Transform thing, Vector3 start, Vector3 goal, float share) =>
        thing.LocalPosition = Vector3.Lerp(start, goal, share) with { Z = thing.LocalPosition.Z } + new Vector3(0, Arc * MathF.Sin(share * MathF.PI), 0);

    private void Begin()
    {
        foreach (var hidden in (Transform[])[_moved, _target, _merged, _done, _hand])
            hidden.Object.SetActive(false);
    }

    private void Throw(Transform thing)
    {
        _generator.PunchScale(new(0.14f, 0.14f, 0), 0.35f);
        thing.Object.SetActive(true);
    }

    private void Merge()
    {
        foreach (var gone in (Transform[])[_moved, _target, _hand])
            gone.Object.SetActive(false);
        _merged.Object.SetActive(true);
        // The previous round left this piece at the order, so it has to be put back on the target
        // cell each time.
        _merged.SetLocalPositionXY(new(_targetCell.X, _targetCell.Y)).PunchScale(new(0.25f, 0.25f, 0), 0.4f);
    }

    private void Deliver()
    {
        _done.Object.SetActive(true);
        _done.PunchScale(new(0.5f, 0.5f, 0), 0.4f);
        _order.PunchScale(new(0.12f, 0.12f, 0), 0.4f);
    }
}
