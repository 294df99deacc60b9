namespace Lumora;

/// <summary>Fades sprites between transparent and the opacity for which each was designed.</summary>
public sealed class SpritesMaxOpacityFadeGroup : Component
{
    private const float FadeTime = 0.5f;

    [Stored] private List<SpriteRenderer> _sprites = [];

    private float[]? _maxOpacities;
    private Sequence? _fade;

    /// <summary>Whether the sprites were last faded in.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Remembers the opacity of each sprite. Only the first call does so, because a pooled effect returns faded out.</summary>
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
