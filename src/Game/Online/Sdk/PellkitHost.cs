namespace Lumora.Online;

/// <summary>The object of the publisher's SDK that exists in all scenes. It reports exceptions and measures the frame rate.</summary>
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
