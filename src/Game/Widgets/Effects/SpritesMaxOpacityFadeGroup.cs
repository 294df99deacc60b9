namespace Lumora;

/// <summary>Fades sprites between nothing and the opacity that each was designed with.</summary>
public sealed class SpritesMaxOpacityFadeGroup : Component
{
    private const float FadeTime = 0.5f;

    [Stored] private List<SpriteRenderer> _sprites = [];

    private float[]? _maxOpacities;
    private Sequence? _fade;

    /// <summary>It was switched on last.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Only the first call learns the opacities: a pooled effect comes back faded.</summary>
    public void Init() => _maxOpacities ??= [.. _sprites.Select(static s => s.Color.A)];

    public void ToggleVisibility(bool on, bool isAnimated)
    {
        Init();
        IsPlaying = on;
        _fade?.Kill();
        _fade = isAnimated ? new() : null;
        _fade?.EndWith(this);
        for (var i = 0; i < _sprites.Count; i++)
        {
            var alpha = on ? _maxOpacities![i] : 0;
            if (_fade is null)
                _sprites[i].SetAlpha(alpha);
            else
                _fade.Join(_sprites[i].DOFade(alpha, FadeTime));
        }
    }
}
