namespace Lumora;

/// <summary>A pooled effect with glows that pulse until it is stopped. It returns to the pool when particles and glows have faded.</summary>
public sealed class PoolableVfxWithGlow : BasePoolableVfxView
{
    [Stored] private bool _autorelease = true;
    [Stored] private List<LoopGlowVfx> _loopGlowVfxList = [];

    private int _completed;

    /// <summary>Plays the effect below a parent and on its layer.</summary>
    public void Play(Transform parent, Vector3 localPosition)
    {
        Object.SetParent(parent.Object, keepWorld: false);
        Transform.LocalPosition = localPosition;
        Object.SetLayer(parent.Object.Layer, withChildren: true);
        Play();
    }

    public override void Play()
    {
        _completed = 0;
        foreach (var glow in _loopGlowVfxList)
            glow.Play();
        base.Play();
    }

    public override void Stop()
    {
        base.Stop();
        foreach (var glow in _loopGlowVfxList)
            glow.Stop(force: false);
    }

    public override void Release()
    {
        foreach (var glow in _loopGlowVfxList)
            glow.Stop(force: true);
        base.Release();
    }

    protected override void OnWake()
    {
        base.OnWake();
        foreach (var glow in _loopGlowVfxList)
            glow.AnimationCompleted += OnEffectStopped;
    }

    // This is called once for each glow and once for the particles.
    protected override void OnEffectStopped()
    {
        if (_autorelease && ++_completed > _loopGlowVfxList.Count)
            Release();
    }
}
