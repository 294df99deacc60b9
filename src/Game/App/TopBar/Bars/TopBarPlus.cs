namespace Lumora;

/// <summary>The plus on a counter that says that more can be bought.</summary>
public sealed class TopBarPlus : Component
{
    private const float ScaleTime = 0.15f;

    private Tween? _scaling;

    /// <summary>Hides the plus until the next popup has closed.</summary>
    public void Hide()
    {
        ScaleTo(0);
        BasePopup.CloseComplete -= OnPopupClosed;
        BasePopup.CloseComplete += OnPopupClosed;
    }

    protected override void OnDestroy() => BasePopup.CloseComplete -= OnPopupClosed;

    private void OnPopupClosed(BasePopup popup)
    {
        BasePopup.CloseComplete -= OnPopupClosed;
        ScaleTo(1);
    }

    private void ScaleTo(float scale)
    {
        _scaling?.Kill();
        _scaling = Transform.ScaleTo(scale, ScaleTime);
    }
}
