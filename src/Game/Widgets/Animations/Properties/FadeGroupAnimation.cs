/*
 * Sets or fades the alpha of a FadeGroup between a shown and a hidden value. Show and Hide apply
 * their value at once, while the three task methods all go through FadeTo and differ only in
 * target, parameters and delay.
 */
namespace Lumora;

public sealed class FadeGroupAnimationParams : TimedParams;

/// <summary>Fades the <see cref="FadeGroup"/> beside it. A fade that is running continues until the delay of the new one is over.</summary>
[Needs(typeof(FadeGroup))]
public sealed class FadeGroupAnimation : BaseUiAnimation
{
    [Stored] private FadeGroupAnimationParams _showParams = new();
    [Stored] private FadeGroupAnimationParams _hideParams = new();
    [Stored] private float _hideAlpha;
    [Stored] private float _showAlpha = 1;

    private FadeGroup? _fade;

    public float HideAlpha { get => _hideAlpha; set => _hideAlpha = value; }
    public float ShowAlpha { get => _showAlpha; set => _showAlpha = value; }
    public float ShowDuration => _showParams.Duration;
    public FadeGroup Fade => _fade != null ? _fade : _fade = Get<FadeGroup>()!;

    public override void Show() => Fade.SetAlpha(_showAlpha);
    public override void Hide() => Fade.SetAlpha(_hideAlpha);
    public override Task DoShow(float delay) => FadeTo(_showAlpha, _showParams, delay + _showParams.Delay);
    public override Task DoHide(float delay) => FadeTo(_hideAlpha, _hideParams, delay + _hideParams.Delay);
    public override Task DoShowWithoutDelay() => FadeTo(_showAlpha, _showParams, 0);

    /// <summary>
    /// The delay passed in already holds the stored one, so a caller's 0.2 and a stored 0.1 start
    /// the fade after 0.3 seconds. The target alpha is fixed at the call, but the duration is read
    /// after the wait.
    /// </summary>
    private Task FadeTo(float alpha, FadeGroupAnimationParams settings, float delay) =>
        After(delay, alive => Fade.Fade(alpha, settings.Duration, FadeElements.All).Ended(alive));
}
