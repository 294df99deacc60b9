namespace Engine;

/// <summary>
/// Clips that play in a row inside another clip, each from its time until the next one's: <c>[[0, "Run", { "loop": true }], [2, "Fall", { "mix": 0.1,
/// "speed": 1.5, "from": 0.2 }], [4, null]]</c>. A clip that does not loop stays in its last pose, and null plays nothing. The events of the clips
/// are raised as well.
/// </summary>
internal sealed class ClipRow(float[] times, ClipRow.Step[] steps) : KeyLine(times)
{
    /// <param name="Mix">The seconds in which the clip takes over from the one before.</param>
    /// <param name="From">The second of the clip at which it begins.</param>
    public readonly record struct Step(SkeletonClip Clip, bool Loop, float Mix, float Speed, float From);

    public override float End => Times[^1] + (steps[^1].Speed > 0 ? Math.Max(0, steps[^1].Clip.Duration - steps[^1].From) / steps[^1].Speed : 0);

    public override void Apply(Pose pose, float time)
    {
        var key = Find(time);
        if (key < 0)
            return;
        var since = time - Times[key];
        if (key == 0 || since >= steps[key].Mix)
        {
            Play(key, pose, time);
            return;
        }
        var before = pose.BorrowCopy();
        Play(key - 1, before, time);
        Play(key, pose, time);
        pose.Mix(before, 1 - KeyCurve.InOut.At(since / steps[key].Mix));
        pose.GiveBack(before);
    }

    public IEnumerable<ClipEvent> EventsUntil(float length)
    {
        for (var key = 0; key < steps.Length; key++)
        {
            var (step, end) = (steps[key], key + 1 < steps.Length ? Times[key + 1] : length);
            if (step.Speed <= 0)
                continue;
            var rounds = step is { Loop: true, Clip.Duration: > 0 } ? 1 + (int)((step.From + (end - Times[key]) * step.Speed) / step.Clip.Duration) : 1;
            for (var round = 0; round < rounds; round++)
                foreach (var called in step.Clip.Events)
                    if (Times[key] + (round * step.Clip.Duration + called.Time - step.From) / step.Speed is var time && time >= Times[key] && time < end)
                        yield return called with { Time = time };
        }
    }

    private void Play(int key, Pose pose, float time)
    {
        var step = steps[key];
        var (at, length) = (step.From + (time - Times[key]) * step.Speed, step.Clip.Duration);
        step.Clip.Apply(pose, step.Loop && length > 0 ? at - MathF.Floor(at / length) * length : Math.Clamp(at, 0, length));
    }
}
