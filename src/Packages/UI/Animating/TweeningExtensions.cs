using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Tweens for the pictures, texts and figures of a screen. Some can be killed through their target, others only by their handle; all end with the
/// object that they write to.
/// </summary>
public static class TweeningExtensions
{
    /// <summary>Leads the picture through all colours of the gradient.</summary>
    public static Tween DOColor(this Image target, Gradient gradient, float duration) =>
        Tween.Progress(t => target.Color = gradient.Evaluate(t), duration).BindTo(target);

    public static Tween DOColor(this Image target, Color endValue, float duration) =>
        Tween.Color(() => target.Color, c => target.Color = c, endValue, duration).BindTo(target);

    public static Tween DOFade(this Image target, float endValue, float duration) =>
        Tween.Alpha(() => target.Color, c => target.Color = c, endValue, duration).BindTo(target);

    public static Tween DOColor(this SkeletonAnimation renderer, Color endValue, float duration)
    {
        var skeleton = renderer.Skeleton;
        return Tween.Color(() => renderer.Skeleton.Color, c => skeleton.Color = c, endValue, duration).EndWith(skeleton);
    }

    /// <summary>Fades the figure. The tween is bound to the skeleton, so killing the tweens of the component does not end it.</summary>
    public static Tween DOFade(this SkeletonAnimation renderer, float endValue, float duration)
    {
        var skeleton = renderer.Skeleton;
        return Tween.Alpha(() => renderer.Skeleton.Color, c => skeleton.Color = c, endValue, duration).BindTo(skeleton);
    }

    public static Tween DOFade(this SpriteRenderer target, float endValue, float duration) =>
        Tween.Alpha(() => target.Color, c => target.Color = c, endValue, duration).BindTo(target);

    public static Tween DoSize(this SpriteRenderer target, Vector2 endValue, float duration) =>
        Tween.Vector(() => target.Size, s => target.Size = s, endValue, duration).BindTo(target);

    /// <summary>Fades the text. Its red, green and blue stay as they are at the call, whatever changes them meanwhile.</summary>
    public static Tween DOFade(this Text target, float endValue, float duration)
    {
        var color = target.Color;
        return Tween.Float(() => target.Color.A, a => target.Color = color with { A = a }, endValue, duration).EndWith(target);
    }

    public static Tween DOColor(this Text target, Color endValue, float duration) =>
        Tween.Color(() => target.Color, c => target.Color = c, endValue, duration).EndWith(target);

    public static Tween DOColorOutline(this Text target, Color endValue, float duration) =>
        Tween.Color(() => target.OutlineData.Color, c => target.OutlineData.Color = c, endValue, duration)
            .OnUpdate(target.RebuildEffects).BindTo(target);

    /// <summary>Shakes x and y only. Returns null when the duration is not above 0.</summary>
    public static Tween? DOShakePositionXY(this Transform target, float duration, float strength = 1, int vibrato = 10, float randomness = 90, bool snapping = false, bool fadeOut = true)
    {
        if (duration > 0)
            return target.ShakePosition(new(strength, strength, 0), duration, vibrato, randomness, snapping, fadeOut);
        Log.Warning("DOShakePosition: duration can't be 0, returning NULL without creating a tween");
        return null;
    }

    public static Tween DoCurve(this Curve curve, float duration, Action<float>? onUpdate) =>
        Tween.Progress(t => onUpdate?.Invoke(curve.Evaluate(t)), duration);

    /// <summary>Moves from the present place to another one in the world, each axis on a curve of its own.</summary>
    public static Tween DOMoveXY(this Transform transform, Vector2 position, Curve curveX, Curve curveY, float duration)
    {
        var start = transform.Position;
        return Tween.Progress(Move, duration).EndWith(transform);

        void Move(float t) => transform.SetPositionXY(
            start.X + (position.X - start.X) * curveX.Evaluate(t), start.Y + (position.Y - start.Y) * curveY.Evaluate(t));
    }

    /// <summary>Scales x and y. The z stays as it is at the call.</summary>
    public static Tween DOScaleXY(this Transform target, float endValue, float duration) => target.DOScaleXY(endValue, endValue, duration);
    public static Tween DOScaleXY(this Transform target, Vector2 endValue, float duration) => target.DOScaleXY(endValue.X, endValue.Y, duration);
    public static Tween DOScaleXY(this Transform target, float endX, float endY, float duration) =>
        target.ScaleTo(new Vector3(endX, endY, target.LocalScale.Z), duration);
}
