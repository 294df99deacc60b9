namespace Lumora;

/// <summary>The way in which popups open and close: the window overshoots its size slightly while its contents fade.</summary>
public sealed class PopupAnimation : BaseUiAnimation
{
    private const float Hidden = 0.5f;

    /// <summary>The object that is scaled: the window with its contents.</summary>
    [Stored] private Transform _container = null!;
    [Stored] private FadeGroup _fade = null!;

    public override void Show() => Put(1, 1);
    public override void Hide() => Put(Hidden, 0);

    public override Task DoShow(float delay) => After(delay, alive =>
    {
        KillTweens();
        return new Sequence()
            .Append(Scale(1.06f, 0.166f))
            .Join(Fade(1))
            .Append(Scale(0.98f, 0.066f))
            .Append(Scale(1, 0.066f))
            .BindTo(this).Ended(alive);
    });

    public override Task DoHide(float delay) => After(delay, alive =>
    {
        KillTweens();
        return new Sequence()
            .Append(Scale(1.06f, 0.1f))
            .Append(Fade(0))
            .Join(Scale(0.524f, 0.133f))
            .BindTo(this).Ended(alive);
    });

    private void Put(float scale, float alpha)
    {
        KillTweens();
        _container.SetLocalScaleXY(scale);
        _fade.SetAlpha(alpha);
    }

    private Tween Scale(float scale, float duration) => _container.DOScaleXY(scale, duration).With(Eases.InOutSine);
    private Tween Fade(float alpha) => _fade.Fade(alpha, 0.133f, FadeElements.All).With(Eases.InOutSine);
}
