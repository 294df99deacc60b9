namespace Lumora.Shop;

/// <summary>A person who presents an offer, with animations for the opening and the closing of its window.</summary>
public class PopupFigure : Component
{
    private const float FadeTime = 0.2f;

    [Stored] private SkeletonAnimation _figure = null!;

    private TrackEntry? _entrance;

    protected SkeletonAnimation Figure => _figure;

    public void Appear()
    {
        _figure.KillTweens();
        _figure.SetAlpha(0);
        _figure.DOFade(1, FadeTime);
        _entrance = _figure.SetAnimation(0, "appear", loop: false);
        _entrance.CompleteOnce += _ => _figure.SetAnimation(0, "loop", loop: true);
    }

    /// <summary>Fades the person out. The closing animation plays only if the opening one has ended.</summary>
    public void Hide()
    {
        if (_entrance is { IsComplete: true })
            _figure.SetAnimation(0, "hide", loop: false);
        _figure.KillTweens();
        _figure.DOFade(0, FadeTime);
    }
}
