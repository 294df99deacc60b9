using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Animations that draw the player's attention to an object.</summary>
public static class NiceAnimation
{
    /// <summary>
    /// Lets an object swell, spring back a little too far and come to rest at its natural size, after 9/8 of the duration. It gets its natural size
    /// also when the animation is cut off, for example by a view that closes.
    /// </summary>
    public static Sequence Change(this Transform target, Action? callback = null, float scale = 1.25f, float duration = 0.8f)
    {
        target.LocalScale = Vector3.One;
        var step = duration * 0.125f * 3;
        var recoil = (scale - 1) * -0.2f + 1;
        var sequence = new Sequence()
            .Append(target.ScaleTo(new Vector3(scale, scale, 1), step).With(Eases.OutCubic))
            .Append(target.ScaleTo(new Vector3(recoil, recoil, 1), step).With(Eases.InOutCubic))
            .Append(target.ScaleTo(Vector3.One, step).With(Eases.InOutCubic));
        sequence.EndWith(target).OnKilled(() =>
        {
            if (!sequence.IsCompleted)
                target.LocalScale = Vector3.One;
        });
        if (callback is not null)
            sequence.OnCompleted(callback);
        return sequence;
    }

    /// <summary>Swings along the vector in ever smaller half-waves around the present place, and ends there.</summary>
    public static Tween DoShake(this Transform target, Vector2 vector, float duration, float phases = 1) =>
        Shake(target, target.LocalPosition.AsVector2(), vector, duration, phases).BindTo(target);

    /// <summary>Swings along the vector in ever smaller half-waves around the given place, and ends there.</summary>
    public static Tween DoShakeFrom(this Transform target, Vector2 from, Vector2 vector, float duration, float phases = 1) =>
        Shake(target, from, vector, duration, phases).EndWith(target);

    private static Tween Shake(Transform target, Vector2 from, Vector2 vector, float duration, float phases) =>
        Tween.Progress(t => target.SetLocalPositionXY(from + (1 - t) * MathF.Sin(phases * t * MathF.PI) * vector), duration);
}
