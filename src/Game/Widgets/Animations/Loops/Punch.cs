namespace Lumora;

/// <summary>Scales several things as one: they swell, draw together and come to rest, in 0.8 s.</summary>
internal sealed class Punch(Component owner, List<Transform> containers)
{
    private float _scale = 1;
    private Tween? _tween;

    /// <summary>Ends as cancelled when it is stopped, so that nothing repeats a stopped punch.</summary>
    public Task Play(float max = 1.1f, float min = 0.95f, Action? shrinks = null)
    {
        Stop();
        _tween = new Sequence()
            .Append(To(max, 0.3).With(Eases.OutCubic))
            .Append(To(min, 0.3).With(Eases.InOutCubic).OnStart(shrinks.Raise))
            .Append(To(1, 0.2).With(Eases.InOutCubic))
            .EndWith(owner);
        return _tween.Completed(owner.Alive);
    }

    /// <summary>Back to the natural size.</summary>
    public void Relax()
    {
        Stop();
        _tween = To(1, 0.2).EndWith(owner);
    }

    public void Stop() => _tween?.Kill();

    private Tween To(float scale, double seconds) => Tween.Float(() => _scale, Set, scale, seconds);

    private void Set(float scale)
    {
        _scale = scale;
        foreach (var container in containers)
            container.LocalScale = new(scale, scale, 1);
    }
}
