namespace Engine;

/// <summary>An event that a clip raises while it plays: a name, with a text and numbers for whoever listens.</summary>
public sealed record ClipEvent(string Name, float Time, string Text = "", int Int = 0, float Float = 0);

/// <summary>A named motion of a skeleton.</summary>
public sealed class SkeletonClip
{
    /// <summary>A clip that moves nothing, so that mixing into it leads back to the setup pose.</summary>
    internal static readonly SkeletonClip Empty = new("", 0, [], []);

    private readonly KeyLine[] _lines;

    internal SkeletonClip(string name, float duration, KeyLine[] lines, ClipEvent[] events) =>
        (Name, Duration, _lines, Events) = (name, duration, lines, events);

    public string Name { get; }
    /// <summary>The length of the clip in seconds.</summary>
    public float Duration { get; }
    /// <summary>The events of the clip, in order of time.</summary>
    public IReadOnlyList<ClipEvent> Events { get; }

    internal void Apply(Pose pose, float time)
    {
        foreach (var line in _lines)
            line.Apply(pose, time);
    }
}
