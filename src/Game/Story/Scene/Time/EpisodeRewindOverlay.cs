/*
 * Draws an image just in front of a scene's camera and raises its material's effect power while
 * the episode runs fast. EpisodeTimeScaleManager calls Init when winding forward is unlocked and
 * ReleaseEffect on unloading. In between, FastForward toggles the overlay with each wind. The
 * static methods act on one shared instance, which stays null when Init finds no camera or effect.
 */
namespace Lumora.Story;

/// <summary>The vignette over a scene that is wound forward. There is one at most. Without it, all calls do nothing.</summary>
public sealed class EpisodeRewindOverlay
{
    /// <summary>
    /// The shares are fractions of the transition's duration. With FastForward.ChangeTime at 1
    /// second, the vignette fades in over 0.39 seconds and out over 0.2.
    /// </summary>
    private const float FullPower = 0.95f, FadeInShare = 0.39f, FadeOutShare = 0.2f;

    private static readonly int EffectPowerShaderID = Shader.PropertyId("_EffectPower");
    private static EpisodeRewindOverlay? _instance;

    private readonly float _timescaleChangeDuration;
    private readonly PoolableFx _rewindOverlay;
    private readonly Image _filterImage;
    private readonly FlatCamera _camera;
    private Tween? _fade;

    private EpisodeRewindOverlay(PoolableFx effect, FlatCamera camera, float transitionDuration)
    {
        (_rewindOverlay, _filterImage, _camera, _timescaleChangeDuration) = (effect, effect.Get<Image>()!, camera, transitionDuration);
        ToggleVisibility(isEnabled: false, isAnimated: false);
    }

    private float Power
    {
        get => _filterImage.Material!.Properties.GetFloat(EffectPowerShaderID);
        set => _filterImage.Material!.Properties.SetFloat(EffectPowerShaderID, value);
    }

    public static void Init(int cameraLayer, float transitionDuration)
    {
        // Releasing comes first, so a failed lookup below leaves no instance instead of one bound
        // to an earlier camera.
        ReleaseEffect();
        if (CameraManager.GetFlatCamera(cameraLayer, false) is not { } camera)
            return;
        var justBehindTheLens = new Vector3(0, 0, camera.ScreenCamera.Near + 0.1f);
        if (FxManager.Get(Effects.Other.EpisodeRewindVignette, camera.Transform, justBehindTheLens, autoRelease: false) is { } effect)
            _instance = new(effect.SetLayer(camera.Object.Layer), camera, transitionDuration);
    }

    public static void ToggleOverlayVisibility(bool isEnabled, bool isAnimated) => _instance?.ToggleVisibility(isEnabled, isAnimated);

    /// <summary>Sizes the vignette for a view that is zoomed.</summary>
    public static void SetImageScale(float scale)
    {
        if (_instance is not null)
            _instance._filterImage.Transform.LocalScale = new(scale, scale, 1);
    }

    public static void ReleaseEffect()
    {
        _instance?._fade?.Kill();
        _instance?._rewindOverlay.Release();
        _instance = null;
    }

    private void ToggleVisibility(bool isEnabled, bool isAnimated)
    {
        // Two running fades would both write Power, and an older fade-out could disable the image
        // during a newer fade-in.
        _fade?.Kill();
        // This is the view at zoom 1, because the vignette's scale follows the zoom.
        _filterImage.Size = _camera.WorldSize2D * _camera.ZoomFactor;
        var target = isEnabled ? FullPower : 0;
        if (!isAnimated)
        {
            (Power, _filterImage.Enabled) = (target, isEnabled);
            return;
        }
        // A fade-in needs the image enabled from its first frame, while a fade-out keeps it
        // enabled until the tween completes.
        _filterImage.Enabled |= isEnabled;
        _fade = Tween.Float(() => Power, value => Power = value, target, (isEnabled ? FadeInShare : FadeOutShare) * _timescaleChangeDuration)
            .BindTo(_filterImage)
            .OnCompleted(() => _filterImage.Enabled = isEnabled);
    }
}
