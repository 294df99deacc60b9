using Engine;

namespace Velmoran.UI;

/// <summary>
/// The blur of a whole screen, which includes all cameras beside its own. What lies behind a popup mostly stands still, so the picture need not be
/// drawn in every frame.
/// </summary>
public sealed class GaussianBlurWithFramerate : GaussianBlur
{
    [Stored] private bool _limitFramerate;
    /// <summary>How many times a second the picture is drawn, if that is limited. With 0 it is drawn only once and during fades.</summary>
    [Stored] private int _framePerSecond;

    private float _timeSinceLastUpdate;

    protected override void OnWake()
    {
        base.OnWake();
        CameraRenderLayer = new(Object.Parent!.AllBelow<Camera>(inactive: false)
            .Where(c => c.Object != Object)
            .ToDictionary(static c => c.Object.Layer));
    }

    private protected override void Refresh()
    {
        _timeSinceLastUpdate += Clock.Delta;
        if (_limitFramerate && HasPicture && !IsFading && _timeSinceLastUpdate <= 1f / _framePerSecond)
        {
            CameraRenderLayer.KeepView();
            return;
        }
        _timeSinceLastUpdate = 0;
        base.Refresh();
    }
}
