/*
 * Holds easing curves as delegates in static fields, which are shared and keep no state. Many are
 * built from an "in" curve: Out turns it around, and InOut joins a half-sized copy of it to a
 * turned one. Find and NameOf translate between a curve and the name of its field, so renaming a
 * field changes its name there too.
 */
namespace Engine;

/// <summary>Gives the progress of a value for the progress of time from 0 to 1. It may swing beyond both.</summary>
public delegate float Ease(float t);

/// <summary>The named eases. Tweens take the linear one by default.</summary>
public static class Eases
{
    private const float Overshoot = 1.70158f;

    public static readonly Ease Linear = static t => t;
    public static readonly Ease InSine = static t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Ease OutSine = static t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Ease InOutSine = static t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Ease InQuad = static t => t * t;
    /// <summary>
    /// Static fields are set from top to bottom, so a curve must stand above those built from it,
    /// or they would capture null.
    /// </summary>
    public static readonly Ease OutQuad = Out(InQuad);
    public static readonly Ease InOutQuad = InOut(InQuad);
    public static readonly Ease InCubic = static t => t * t * t;
    public static readonly Ease OutCubic = Out(InCubic);
    public static readonly Ease InOutCubic = InOut(InCubic);
    public static readonly Ease InQuart = static t => t * t * t * t;
    public static readonly Ease OutQuart = Out(InQuart);
    public static readonly Ease InOutQuart = InOut(InQuart);
    public static readonly Ease InOutQuint = InOut(static t => t * t * t * t * t);
    /// <summary>
    /// The power alone would give about 0.001 at 0.
    /// </summary>
    public static readonly Ease InExpo = static t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static readonly Ease OutExpo = Out(InExpo);
    public static readonly Ease InOutExpo = InOut(InExpo);
    /// <summary>
    /// Dips to about -0.1 near t = 0.42 before it rises to 1.
    /// </summary>
    public static readonly Ease InBack = static t => t * t * ((Overshoot + 1) * t - Overshoot);
    public static readonly Ease OutBack = Out(InBack);
    /// <summary>
    /// The factor makes the dip about twice as deep, because InOut halves it again.
    /// </summary>
    public static readonly Ease InOutBack = InOut(static t => t * t * ((Overshoot * 1.525f + 1) * t - Overshoot * 1.525f));
    public static readonly Ease OutElastic = static t =>
        t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * 2 * MathF.PI / 0.3f) + 1;
    public static readonly Ease InElastic = Out(OutElastic);
    /// <summary>
    /// Each case shifts t to the middle of its arc, and the second t already has the shifted value.
    /// The arcs meet at 1.
    /// </summary>
    public static readonly Ease OutBounce = static t => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t -= 1.5f / 2.75f) * t + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t -= 2.25f / 2.75f) * t + 0.9375f,
        _ => 7.5625f * (t -= 2.625f / 2.75f) * t + 0.984375f,
    };
    public static readonly Ease InBounce = Out(OutBounce);

    internal static Ease? Find(string name) => typeof(Eases).GetField(name)?.GetValue(null) as Ease;
    /// <summary>The name of an ease. Null when it is not one of these.</summary>
    internal static string? NameOf(Ease way) => Array.Find(typeof(Eases).GetFields(), f => ReferenceEquals(f.GetValue(null), way))?.Name;

    private static Ease Out(Ease way) => t => 1 - way(1 - t);
    /// <summary>
    /// With InQuad, 0.25 gives 0.5² / 2 = 0.125, and 0.75 gives 1 - 0.125 = 0.875.
    /// </summary>
    private static Ease InOut(Ease way) => t => t < 0.5f ? way(2 * t) / 2 : 1 - way(2 - 2 * t) / 2;
}
