namespace Lumora;

/// <summary>A message box that darkens whatever lies behind it, even where the usual backdrop of popups is not available yet.</summary>
public abstract class DimmingBox<TParam> : MessageBox<TParam> where TParam : ViewParam, new()
{
    private const float Dimmed = 0.37f, DimTime = 0.3f;

    [Stored] private Image _background = null!;

    protected override Task DoShow()
    {
        _background.DOFade(Dimmed, DimTime);
        return base.DoShow();
    }

    protected override Task DoHide()
    {
        _background.DOFade(0, DimTime);
        return base.DoHide();
    }
}
