/*
 * Filters samples in place with a corner frequency worked out once per call, so a moving corner
 * advances span by span. Its state carries over, so a signal's spans must pass in order through
 * one instance, not a copy.
 */
namespace Engine;

/// <summary>Lets low, high or middle tones pass. Its corner may move from one frequency to another.</summary>
internal struct Filter
{
    private float _first, _second;

    public void Run(Span<float> part, FilterRecipe recipe, float seconds)
    {
        var to = recipe.To ?? recipe.From;
        // After Time seconds about 95% of the way is done: from 2000 to 500, the corner is then
        // near 575.
        var corner = to + (recipe.From - to) * MathF.Exp(-3 * seconds / recipe.Time);
        // The upper limit stays below half the rate, where the tangent grows without bound.
        var g = MathF.Tan(MathF.PI * Math.Clamp(corner, 20, Mixer.Rate * 0.45f) / Mixer.Rate);
        var k = 1 / recipe.Q;
        var a = 1 / (1 + g * (g + k));
        foreach (ref var sample in part)
        {
            var high = (sample - (g + k) * _first - _second) * a;
            var band = g * high + _first;
            var low = g * band + _second;
            _first = g * high + band;
            _second = g * band + low;
            // The factor k holds the band's peak at 1 for any Q.
            sample = recipe.Kind switch { FilterKind.Low => low, FilterKind.High => high, _ => band * k };
        }
    }
}

internal enum FilterKind { Low, High, Band }

internal sealed class FilterRecipe
{
    public FilterKind Kind;
    public float From = 2000;
    public float? To;
    public float Time = 0.1f;
    public float Q = 0.7f;
}
