/*
 * Takes the hue of a given colour, stores it in _targetHue, and rewrites the colours of the listed
 * particle systems in place. The Tint overloads unwrap gradients down to single colours, and the
 * last one reads the stored hue, so that must be set first.
 */
namespace Lumora;

/// <summary>Changes the hue of an effect to that of the object that it decorates. Brightness, saturation and opacity stay.</summary>
public sealed class ParticleSystemHueChanger : Component
{
    [Stored] private ParticleSystem[] _particleSystems = [];
    /// <summary>The new hue of the effect, from 0 to 1 around the colour wheel.</summary>
    [Stored] private float _targetHue;

    public void SetHueFromColor(Color color)
    {
        _targetHue = HueOf(color);
        foreach (var system in _particleSystems)
        {
            system.StartColor = Tint(system.StartColor);
            // Lifetime colours in other modes keep their hue.
            if (system.ColorOverLifetime.Mode is MinMaxGradientMode.Gradient or MinMaxGradientMode.TwoGradients)
                system.ColorOverLifetime = Tint(system.ColorOverLifetime);
        }
    }

    private static (float Low, float High) RangeOf(Color c) => (Math.Min(c.R, Math.Min(c.G, c.B)), Math.Max(c.R, Math.Max(c.G, c.B)));

    private static float HueOf(Color c)
    {
        var (low, high) = RangeOf(c);
        // Grey has no hue, and the division below would be by zero. It counts as red.
        if (high == low)
            return 0;
        // Adding 6 keeps the red case positive when blue exceeds green: (1, 0, 0.5) gives 5.5, so
        // the hue is about 0.92.
        var sixths = high == c.R ? (c.G - c.B) / (high - low) + 6
            : high == c.G ? (c.B - c.R) / (high - low) + 2
            : (c.R - c.G) / (high - low) + 4;
        return sixths % 6 / 6;
    }

    private MinMaxGradient Tint(MinMaxGradient colors) => colors.Mode switch
    {
        MinMaxGradientMode.Color => Tint(colors.Max),
        MinMaxGradientMode.TwoColors => MinMaxGradient.Between(Tint(colors.Min), Tint(colors.Max)),
        MinMaxGradientMode.TwoGradients => MinMaxGradient.Between(Tint(colors.MinGradient!), Tint(colors.MaxGradient!)),
        _ => Tint(colors.MaxGradient!),
    };

    private Gradient Tint(Gradient gradient) =>
        new(gradient.ColorKeys.Select(key => key with { Color = Tint(key.Color) }), gradient.AlphaKeys, gradient.Mode);

    private Color Tint(Color color)
    {
        var (low, high) = RangeOf(color);
        return new(Channel(5), Channel(3), Channel(1), color.A);

        float Channel(int offset)
        {
            var sixths = (offset + _targetHue * 6) % 6;
            // The highest and lowest channels survive, so grey stays grey. With hue 1/3, (1, 0.2,
            // 0.2) gets sixths 1, 5 and 3 and becomes (0.2, 1, 0.2).
            return high - (high - low) * Math.Clamp(Math.Min(sixths, 4 - sixths), 0, 1);
        }
    }
}
