namespace Lumora;

/// <summary>Shrinks a picture that was composed for 9:16 on lower screens.</summary>
public sealed class LowScreenFit : Component
{
    /// <summary>The scale of the picture at 3:4.</summary>
    [Stored] private float _scale = 0.75f;
    /// <summary>How far the picture moves down at 3:4.</summary>
    [Stored] private float _drop;

    protected override void OnEnable()
    {
        ScreenUtility.ResolutionChanged += OnResolutionChanged;
        Fit();
    }

    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    private void OnResolutionChanged(ScreenResolution resolution) => Fit();

    private void Fit()
    {
        Transform.SetLocalScaleXY(float.Lerp(1, _scale, LowScreen.Share));
        Transform.SetLocalPositionY(-_drop * LowScreen.Share);
    }
}
