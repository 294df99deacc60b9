namespace Lumora.Story;

/// <summary>Up to four numbers that change smoothly. A change takes over from wherever the earlier ones are.</summary>
public sealed class Glide(Vector4 first)
{
    public List<(Timing Timing, Vector4 To)> Changes { get; } = [];
    public Vector4 Rest => Changes.Count > 0 ? Changes[^1].To : first;

    public Vector4 At(float time)
    {
        var value = first;
        foreach (var (timing, to) in Changes)
            if (timing.Time <= time)
                value = Vector4.Lerp(value, to, timing.ShareAt(time));
        return value;
    }
}
