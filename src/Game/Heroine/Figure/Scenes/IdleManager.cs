namespace Lumora.Heroine;

/// <summary>Interrupts a figure's loop every few seconds with another clip, for as long as the figure exists.</summary>
public sealed class IdleManager
{
    public sealed class IdleAnimation
    {
        [Stored] private string _transitionIn = "";
        [Stored] private string _transitionOut = "";
        [Stored] private string _animation = "";
        /// <summary>The seconds for which the clip loops. 0 plays it once.</summary>
        [Stored] private float _duration;

        /// <summary>Plays the clip between its two transitions. Returns false when another clip has taken over.</summary>
        internal async Task<bool> Play(SkeletonAnimation figure, CancellationToken token) =>
            await figure.PlayIfNamed(_transitionIn, token)
            && await (_duration > 0.001f ? Loop(figure, token) : figure.PlayIfNamed(_animation, token))
            && await figure.PlayIfNamed(_transitionOut, token);

        private async Task<bool> Loop(SkeletonAnimation figure, CancellationToken token)
        {
            var entry = figure.SetAnimation(0, _animation, true);
            await Wait.Seconds(_duration, token);
            return entry.IsCurrent;
        }
    }

    private const float ShortestPause = 3, LongestPause = 5;

    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private string _idle = "";
    [Stored] private List<IdleAnimation> _animations = [];

    private CancellationTokenSource? _cancellation;

    public void Start(bool resetMix)
    {
        var idle = _skeleton.SetAnimation(0, _idle, true);
        if (resetMix)
            idle.SetMix(0);
        PlayNext().Forget();
    }

    /// <summary>Returns to the loop at once and begins a new pause.</summary>
    public void Cancel() => _cancellation?.Cancel();

    /// <summary>Waits for one pause and plays one interruption. Then it starts the next cycle, unless a newer one has taken its place.</summary>
    public async Task PlayNext()
    {
        var (alive, token) = (_skeleton.Alive, GetNextCancellationToken());
        var returnsToIdle = true;
        try
        {
            await Wait.Seconds(Chance.Range(ShortestPause, LongestPause), token);
            var animation = _animations.Random() ?? throw new InvalidOperationException($"{_skeleton.Name} has no idle animations");
            returnsToIdle = await animation.Play(_skeleton, token);
        }
        catch (OperationCanceledException) when (!alive.IsCancellationRequested)
        {
            // Cancel or a newer cycle has cut this one short.
        }

        if (token != _cancellation!.Token)
            return;
        if (returnsToIdle)
            _skeleton.SetAnimation(0, _idle, true);
        PlayNext().Forget();
    }

    public CancellationToken GetNextCancellationToken()
    {
        var previous = _cancellation;
        _cancellation = CancellationTokenSource.CreateLinkedTokenSource(_skeleton.Alive);
        previous?.Cancel();
        previous?.Dispose();
        return _cancellation.Token;
    }
}
