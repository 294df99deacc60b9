/*
 * Moves the alpha of a FadeGroup between a shown and a hidden value, at once or over time. The
 * timed calls add the caller's delay to the stored one and pass target, duration and sum to Play,
 * which waits first and then fades.
 */
using Engine;

public sealed class FadeGroupAnimationParams
{
    [Stored] private float _duration = 0.3f;
    [Stored] private float _delay;

    public float Duration => _duration;
    public float Delay => _delay;
}

/// <summary>Fades the group beside it in and out.</summary>
[Needs(typeof(FadeGroup))]
public sealed class FadeGroupAnimation : BaseUiAnimation
{
    [Stored] private FadeGroupAnimationParams _showParams = new();
    [Stored] private FadeGroupAnimationParams _hideParams = new();
    [Stored] private float _hideAlpha;
    [Stored] private float _showAlpha = 1;

    private FadeGroup? _fade;

    public FadeGroup Fade => _fade != null ? _fade : _fade = Get<FadeGroup>()!;
    /// <summary>
    /// Play receives the target as an argument, so a new value counts only from the next call, and
    /// a fade that waits or runs keeps its old target.
    /// </summary>
    public float HideAlpha { get => _hideAlpha; set => _hideAlpha = value; }
    public float ShowAlpha { get => _showAlpha; set => _showAlpha = value; }
    public float ShowDuration => _showParams.Duration;

    public override void Show() => Fade.SetAlpha(_showAlpha);
    public override void Hide() => Fade.SetAlpha(_hideAlpha);

    /// <summary>
    /// With a delay of 0.5, a stored delay of 0.2 and the default duration of 0.3, the fade begins
    /// after 0.7 seconds and ends after 1.
    /// </summary>
    public override Task DoShow(float delay) => Play(_showAlpha, _showParams.Duration, delay + _showParams.Delay).DoneWith(Alive);
    public override Task DoHide(float delay) => Play(_hideAlpha, _hideParams.Duration, delay + _hideParams.Delay).DoneWith(Alive);
    public override Task DoShowWithoutDelay() => Play(_showAlpha, _showParams.Duration, 0).DoneWith(Alive);

    private async Task Play(float alpha, float duration, float delay)
    {
        await Wait.Seconds(delay, Alive);
        await Fade.Fade(alpha, duration, FadeElements.All).Ended(Alive);
    }
}
