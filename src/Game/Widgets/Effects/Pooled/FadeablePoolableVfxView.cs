namespace Lumora;

/// <summary>A pooled effect that can fade together with the object to which it belongs.</summary>
[Needs(typeof(FadeGroup))]
public class FadeablePoolableVfxView : BasePoolableVfxView
{
    private FadeGroup _fadeGroup = null!;

    public virtual void SetAlpha(float alpha) => _fadeGroup.SetAlpha(alpha);
    public virtual Tween Fade(float alpha, float duration) => _fadeGroup.Fade(alpha, duration, FadeElements.All);

    protected override void OnWake()
    {
        base.OnWake();
        _fadeGroup = Get<FadeGroup>()!;
    }
}
