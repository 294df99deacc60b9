namespace Lumora.Story;

/// <summary>The script of the ghost before the camera. When it is praised, it turns red, grows thin and disappears.</summary>
public sealed class EpisodeScene_9_2 : SceneThroughLens
{
    private static readonly int _colorID = Shader.PropertyId("_TintAlpha");

    /// <summary>The ghost's figure.</summary>
    [Stored] private SkeletonAnimation _objectSkeletonRenderer = null!;
    /// <summary>The ghost's material. Its tint comes on top of whatever the staging gives the ghost.</summary>
    [Stored] private Material _objectMaterial = null!;

    private readonly List<Tween> _changes = [];
    private Material? _originalMaterial;
    private bool _overrideSet;

    private Color Tint { get => _objectMaterial.Properties.GetColor(_colorID); set => _objectMaterial.Properties.SetColor(_colorID, value); }

    public override void PreRestart1()
    {
        if (_overrideSet)
            _objectSkeletonRenderer.SharedMaterial = _originalMaterial;
        _overrideSet = false;
        base.PreRestart1();
    }

    public override Task Intro3()
    {
        if (!_overrideSet)
            (_originalMaterial, _objectSkeletonRenderer.SharedMaterial) = (_objectSkeletonRenderer.SharedMaterial, _objectMaterial);
        _overrideSet = true;
        return base.Intro3();
    }

    public override void PreRestart3()
    {
        ResetColor();
        base.PreRestart3();
    }

    public override Task ActionR3(Action? action)
    {
        EpisodeDelayedCall(3.4f, () => Change(0.9f, share => Tint = new(1, 1 - share, 1 - share, Tint.A)));
        EpisodeDelayedCall(4, () => FadeAway(0.48f));
        return base.ActionR3(action);
    }

    public override Task ActionAD3(Action? action)
    {
        EpisodeDelayedCall(6, () => FadeAway(0.5f));
        return base.ActionAD3(action);
    }

    // The material outlives the scene, and may still be as an earlier run has left it.
    protected override void OnStart() => ResetColor();

    private void ResetColor()
    {
        _changes.ForEach(static change => change.Kill());
        _changes.Clear();
        Tint = Color.White;
    }

    private void FadeAway(float seconds) => Change(seconds, share => Tint = Tint with { A = 1 - share });
    private void Change(float seconds, Action<float> change) => _changes.Add(Tween.Progress(change, seconds / TimeScale).EndWith(this));
}
