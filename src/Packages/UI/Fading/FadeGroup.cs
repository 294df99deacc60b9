using Engine;

namespace Velmoran.UI;

/// <summary>
/// Fades a whole piece of a screen. Every member ends at the same alpha, so what is to stay translucent must have that in its picture, not in its
/// colour. Destroyed members are skipped.
/// </summary>
public sealed class FadeGroup : Component
{
    [Stored] private List<Image> _images = [];
    [Stored] private List<Text> _texts = [];
    [Stored] private List<SpriteRenderer> _spriteRenderers = [];
    [Stored] private List<SkeletonAnimation> _skeletonAnimations = [];
    [Stored] private List<FadeGroup> _fadeGroups = [];
    [Stored] private List<ParticleSystem> _particleSystems = [];
    /// <summary>
    /// Whether the opacity of the whole object fades too, with all below it. Rows that are added late then fade in with the rest, a hidden check mark
    /// stays hidden, and the lists may stay empty. Fades of chosen kinds use the lists alone.
    /// </summary>
    [Stored] private bool _takesAllBelow;

    private Sequence? _sequence;

    // Lists and views add and remove members here.
    public List<Image> Images => _images;
    public List<Text> Texts => _texts;
    public List<SpriteRenderer> SpriteRenderers => _spriteRenderers;
    public List<SkeletonAnimation> SkeletonAnimations => _skeletonAnimations;
    public List<FadeGroup> FadeGroups => _fadeGroups;
    public List<ParticleSystem> ParticleSystems => _particleSystems;

    public void SetAlpha(float value)
    {
        _sequence?.Kill();
        if (_takesAllBelow)
            Transform.Opacity = value;
        foreach (var image in Living(_images))
            image.SetAlpha(value);
        foreach (var text in Living(_texts))
            text.SetAlpha(value);
        foreach (var sprite in Living(_spriteRenderers))
            sprite.SetAlpha(value);
        foreach (var figure in Living(_skeletonAnimations))
            figure.SetAlpha(value);
        foreach (var group in Living(_fadeGroups))
            group.SetAlpha(value);
        foreach (var particles in Living(_particleSystems))
            particles.SetAlpha(value);
    }

    /// <summary>
    /// Fades the members from wherever the last fade stands. Nested groups always fade all that they hold. A member that is destroyed or fades anew
    /// drops out alone.
    /// </summary>
    public Sequence Fade(float endValue, float duration, FadeElements elements)
    {
        _sequence?.Kill();
        var sequence = _sequence = new();
        sequence.EndWith(this);
        if (_takesAllBelow && elements == FadeElements.All)
            sequence.Join(Tween.Float(() => Transform.Opacity, o => Transform.Opacity = o, endValue, duration));
        if (elements.Contains(FadeElements.Images))
            foreach (var image in Living(_images))
                sequence.Join(image.DOFade(endValue, duration));
        if (elements.Contains(FadeElements.Texts))
            foreach (var text in Living(_texts))
                sequence.Join(text.DOFade(endValue, duration));
        if (elements.Contains(FadeElements.SpriteRenderers))
            foreach (var sprite in Living(_spriteRenderers))
                sequence.Join(sprite.DOFade(endValue, duration));
        if (elements.Contains(FadeElements.SkeletonAnimations))
            foreach (var figure in Living(_skeletonAnimations))
                sequence.Join(figure.DOFade(endValue, duration));
        if (elements.Contains(FadeElements.FadeGroup))
            foreach (var group in Living(_fadeGroups))
                sequence.Join(group.Fade(endValue, duration, FadeElements.All));
        if (elements.Contains(FadeElements.ParticleSystems))
            foreach (var particles in Living(_particleSystems))
                foreach (var fade in particles.DOFade(endValue, duration))
                    sequence.Join(fade);
        return sequence;
    }

    /// <summary>Fills the lists with all that lies on this object and below it. Nested groups stay as they are.</summary>
    public void Rebuild(bool includeInactive)
    {
        Refill(_images, includeInactive);
        Refill(_texts, includeInactive);
        Refill(_spriteRenderers, includeInactive);
        Refill(_skeletonAnimations, includeInactive);
        Refill(_particleSystems, includeInactive);
    }

    /// <summary>Removes all members, nested groups included.</summary>
    public void Clear()
    {
        _images.Clear();
        _texts.Clear();
        _spriteRenderers.Clear();
        _skeletonAnimations.Clear();
        _fadeGroups.Clear();
        _particleSystems.Clear();
    }

    /// <summary>Ends every tween whose target is a member. The members stay as they are at that moment.</summary>
    public void KillAllAnimations()
    {
        foreach (var member in Living<Component>([.. _images, .. _texts, .. _spriteRenderers, .. _skeletonAnimations, .. _fadeGroups, .. _particleSystems]))
            member.KillTweens();
    }

    // Runs after this object's own flows have ended, because a flow that waits for a member's tween must not go on here.
    protected override void OnDestroy() => new Sequence().EndWith(this).OnKilled(KillAllAnimations);

    private static IEnumerable<T> Living<T>(List<T> members) where T : Component => members.Where(static m => m != null);

    private void Refill<T>(List<T> members, bool includeInactive) where T : Component
    {
        members.Clear();
        members.AddRange(AllBelow<T>(includeInactive));
    }
}
