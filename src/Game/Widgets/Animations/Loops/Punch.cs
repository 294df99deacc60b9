namespace Lumora;

/// <summary>Scales several objects together: they grow, shrink below their size and return to it, in 0.8 seconds.</summary>
internal sealed class Punch(Component owner, List<Transform> containers)
{
    private float _scale = 1, _from = 1;
    private Tween? _tween, _repeats;

    public bool IsAtRest => _scale == 1;

    /// <summary>Plays one punch. It throws an <see cref="OperationCanceledException"/> if the punch is stopped.</summary>
    public Task Play(float max, float min, Action shrinks)
    {
        _tween?.Kill();
        _tween = Once(max, min, shrinks);
        return _tween.Completed(owner.Alive);
    }

    /// <summary>Repeats the punch until <see cref="Relax"/> is called. A single tween plays them all, so that no garbage is created.</summary>
    public void Repeat(float delay, float pause, float max = 1.1f, float min = 0.95f, Action? shrinks = null)
    {
        if (!IsAtRest && _repeats is { IsRunning: true })
            Relax();
        _repeats?.Kill();
        _repeats = Once(max, min, shrinks).Interval(pause).After(delay).Loop(-1).OnStart(() => _tween?.Kill());
    }

    /// <summary>Stops all punches, and returns the objects to their normal size.</summary>
    public void Relax()
    {
        _repeats?.Kill();
        _tween?.Kill();
        _tween = To(1, 0.2).EndWith(owner);
    }

    // Only the first punch begins at the present size of the objects. The others begin at the normal one.
    private Sequence Once(float max, float min, Action? shrinks)
    {
        var punch = new Sequence()
            .Append(Tween.Progress(share => Set(float.Lerp(_from, max, share)), 0.3).With(Eases.OutCubic).OnStart(() => _from = _scale))
            .Call(() =>
            {
                _from = 1;
                shrinks.Raise();
            })
            .Append(To(min, 0.3).With(Eases.InOutCubic))
            .Append(To(1, 0.2).With(Eases.InOutCubic));
        punch.EndWith(owner);
        return punch;
    }

    private Tween To(float scale, double seconds) => Tween.Float(() => _scale, Set, scale, seconds);

    private void Set(float scale)
    {
        _scale = scale;
        foreach (var container in containers)
            container.LocalScale = new(scale, scale, 1);
    }
}
