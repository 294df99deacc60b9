using Lumora.Heroine;

namespace Lumora.Shop;

/// <summary>Nola presenting an offer: she waves when its window comes, and bows when it goes.</summary>
public sealed class PopupHeroine : Component
{
    private const float FadeTime = 0.2f;

    [Stored] private SkeletonAnimation _figure = null!;

    private TrackEntry? _entrance;

    /// <summary>Before the window opens, so that the player never sees her in another look than her own.</summary>
    public Task Dress() => SkinModificationBuilder.Current.ApplyTo(_figure);

    public void Appear()
    {
        _figure.KillTweens();
        _figure.SetAlpha(0);
        _figure.DOFade(1, FadeTime);
        _entrance = _figure.SetAnimation(0, "appear", loop: false);
        _entrance.CompleteOnce += _ => _figure.SetAnimation(0, "loop", loop: true);
    }

    /// <summary>An entrance that still plays is not cut off.</summary>
    public void Hide()
    {
        if (_entrance is { IsComplete: true })
            _figure.SetAnimation(0, "hide", loop: false);
        _figure.KillTweens();
        _figure.DOFade(0, FadeTime);
    }
}
