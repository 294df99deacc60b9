namespace Engine;

/// <summary>Steps the figures that move. Those at rest are not in its list.</summary>
internal sealed class Skeletons
{
    private readonly List<SkeletonAnimation> _moving = [];

    internal static void StepFrame() => Game.Current.Part<Skeletons>().Step(Game.Current.Clock);

    public void Add(SkeletonAnimation figure) => _moving.Add(figure);

    private void Step(ClockState clock)
    {
        // Figures that wake up meanwhile stand at the end and begin in the next frame.
        int n = _moving.Count, kept = 0;
        if (n == 0)
            return;
        var seconds = clock.Delta / (double)TimeSpan.TicksPerSecond;
        for (var i = 0; i < n; i++)
        {
            var figure = _moving[i];
            if (figure.StepFrame(seconds, clock.Frame))
                _moving[kept++] = figure;
        }
        if (kept < n)
            _moving.RemoveRange(kept, n - kept);
    }
}
