namespace Lumora.Merge;

/// <summary>The ring at a token's corner that runs down with its countdown.</summary>
public sealed class TokenTimerIndicator : Component
{
    private static readonly TimeSpan LongestGlide = TimeSpan.FromMinutes(5);

    [Stored] private Image _timerProgressBar = null!;

    private Tween? _fill, _fade, _glide;
    private (float From, float To) _step;

    public float FillAmount
    {
        get => _timerProgressBar.FillAmount;
        set
        {
            Break();
            _timerProgressBar.FillAmount = value;
        }
    }

    public bool IsVisible => Object.ActiveSelf;

    public void SetVisibility(bool enable)
    {
        Object.SetActive(enable);
        if (enable)
            SetAlpha(1);
    }

    public void SetAlpha(float value)
    {
        _fade?.Kill();
        Transform.Opacity = value;
    }

    public void DoFade(float value, float duration, Ease ease)
    {
        _fade?.Kill();
        _fade = Tween.Float(() => Transform.Opacity, opacity => Transform.Opacity = opacity, value, duration).With(ease).BindTo(this);
    }

    public void DoFillAmount(float fillAmount, float duration)
    {
        Break();
        _fill = _timerProgressBar.DOFillAmount(fillAmount, duration);
    }

    /// <summary>
    /// Moves the ring to where it has to be at the countdown's next tick. In a long countdown it jumps there, because the steps are too small to be
    /// seen.
    /// </summary>
    public void ShowTick(TimeSpan timeLeft, TimeSpan whole)
    {
        var next = Countdown.Share(timeLeft - TimeSpan.FromSeconds(1), whole);
        if (whole > LongestGlide)
            FillAmount = next;
        else
            Glide(next);
    }

    /// <summary>Stops the ring's motion where it is.</summary>
    public void Break() => _fill?.Kill();

    // The ring arrives after one second and the tween lasts for two, so that the next tick finds it running and makes no new one.
    private void Glide(float to)
    {
        _step = (FillAmount, to);
        if (_glide is { IsRunning: true })
        {
            _glide.Restart();
            return;
        }
        Break();
        _fill = _glide = Tween.Progress(share => _timerProgressBar.FillAmount = float.Lerp(_step.From, _step.To, MathF.Min(1, 2 * share)), 2)
            .With(Eases.Linear).BindTo(_timerProgressBar);
    }
}
