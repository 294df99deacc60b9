namespace Lumora;

/// <summary>Places its object in the safe area of the screen when it is enabled, and again whenever the screen changes.</summary>
public abstract class SafeAreaFit : Component
{
    protected const float TopBarHeight = 1.5f;

    protected abstract void Fit(Rect area);

    protected void Fit()
    {
        if (CameraManager.GetFlatCamera(Object, true) is { } camera)
            Fit(camera.SafeAreaRect);
    }

    protected override void OnEnable()
    {
        ScreenUtility.ResolutionChanged += OnResolutionChanged;
        Fit();
    }

    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    private void OnResolutionChanged(ScreenResolution resolution) => Fit();
}
