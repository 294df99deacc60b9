namespace Lumora.Online;

/// <summary>The SDK's own object, which outlives all scenes: it hears exceptions and counts frames.</summary>
public sealed class PellkitHost : Component
{
    private FrameRateSampler? _frameRate;

    public static PellkitHost Create()
    {
        var host = new SceneObject("[Pellkit]");
        host.KeepAcrossScenes();
        return host.Add<PellkitHost>();
    }

    public void SampleFrameRate(RCRuntimeDTO settings) => _frameRate ??= new(settings);

    protected override void OnEnable() => Log.Written += DebugService.Instance.OnLogWritten;
    protected override void OnDisable() => Log.Written -= DebugService.Instance.OnLogWritten;

    protected override void OnUpdate()
    {
        if (!Application.IsPaused)
            _frameRate?.Count(Clock.RealDelta);
    }
}
