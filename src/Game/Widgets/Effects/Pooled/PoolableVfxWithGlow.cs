namespace Lumora;

/// <summary>A pooled effect with lights that pulse until it is stopped. It goes back when the last of all has faded.</summary>
public sealed class PoolableVfxWithGlow : BasePoolableVfxView
{
    [Stored] private bool _autorelease = true;
    [Stored] private List<LoopGlowVfx> _loopGlowVfxList = [];

    private int _completed;

    /// <summary>On the parent's layer.</summary>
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

    // One signal from each glow and one from the particles.
    protected override void OnEffectStopped()
    {
        if (_autorelease && ++_completed > _loopGlowVfxList.Count)
            Release();
    }
}
