namespace Engine;

/// <summary>The running tweens, in the order in which they began.</summary>
internal sealed class Tweens
{
    private readonly List<Tween> _all = [];

    public void Add(Tween tween) => _all.Add(tween);

    public void Run(long delta, long frame)
    {
        // Tweens that start meanwhile stand at the end and begin in the next frame.
        int n = _all.Count, kept = 0;
        for (var i = 0; i < n; i++)
        {
            var tween = _all[i];
            if (!tween.Step(delta, frame))
                continue;
            if (kept != i)
                _all[kept] = tween;
            kept++;
        }
        if (kept < n)
            _all.RemoveRange(kept, n - kept);
    }
}
