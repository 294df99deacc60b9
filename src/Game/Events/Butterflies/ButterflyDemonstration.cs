/*
 * Plays one looping sequence from the moment the component is enabled. Begin sets the scene, the
 * token glides to the target, Merge swaps the pictures, and Fly carries the butterfly away. One
 * round takes 0.7 + 0.8 + 1.1 + 1.2 = 3.8 seconds.
 */
namespace Lumora.Events;

/// <summary>
/// An endless animation that shows how butterflies are caught: a token with a butterfly on it is merged with another one, and the butterfly flies
/// off.
/// </summary>
public sealed class ButterflyDemonstration : Component
{
    private const float Rest = 0.7f, DragTime = 0.8f, FlightTime = 1.1f, Break = 1.2f;

    [Stored] private Transform _moved = null!, _butterfly = null!;
    [Stored] private Image _target = null!;
    [Stored] private Sprite _before = null!, _after = null!;
    [Stored] private SkeletonAnimation _figure = null!;

    private Vector3 _home, _seat;

    protected override void OnEnable()
    {
        (_home, _seat) = (_moved.LocalPosition, _butterfly.LocalPosition);
        // The drag keeps the token's own Z, so its depth stays the same while it moves to the
        // target.
        new Sequence()
            .Call(Begin)
            .Interval(Rest)
            .Append(Tween.Progress(share => _moved.LocalPosition = Vector3.Lerp(_home, _target.Transform.LocalPosition with { Z = _home.Z }, share), DragTime).With(Eases.InOutSine))
            .Call(Merge)
            .Append(Tween.Progress(Fly, FlightTime).With(Eases.InQuad))
            .Interval(Break)
            .Loop(-1).EndWith(this);
    }

    /// <summary>
    /// Must undo all that Merge and Fly change, because the next round starts from what they left:
    /// a hidden token and a transparent butterfly.
    /// </summary>
    private void Begin()
    {
        _moved.LocalPosition = _home;
        _moved.Object.SetActive(true);
        _butterfly.Object.SetActive(true);
        (_butterfly.LocalPosition, _butterfly.Opacity) = (_seat, 1);
        _target.Sprite = _before;
        _figure.SetAnimation(0, "Idle", loop: true);
    }

    private void Merge()
    {
        _moved.Object.SetActive(false);
        _target.Sprite = _after;
        _target.Transform.SetLocalScaleXY(1).PunchScale(new(0.25f, 0.25f, 0), 0.4f);
        _figure.SetAnimation(0, "Fly", loop: true);
    }

    private void Fly(float share)
    {
        _butterfly.LocalPosition = _seat + new Vector3(MathF.Sin(share * 5) * 0.8f, share * 5, 0);
        // Stays opaque until share is 2/3, then fades: 0.5 at 5/6 and 0 at 1.
        _butterfly.Opacity = Math.Min(1, 3 - 3 * share);
    }
}
