namespace Lumora.Tutorials;

/// <summary>A dark picture whose hole closes in on one point. It is a simpler mask, for mini-games.</summary>
public sealed class TutorialHoleFade : Element, IRecyclable
{
    private const float Time = 0.5f, Dark = 0.8f;

    [Stored] private Image _image = null!;

    /// <summary>The scale at which the hole fits what it shows.</summary>
    private float _size = 1;

    public Task DoShow(float size, Vector3 offset)
    {
        KillTweens();
        _size = size;
        _image.SetAlpha(0);
        _image.Transform.LocalPosition = offset;
        _image.Transform.SetLocalScaleXY(2 * size);
        return Fade(Dark, size, Eases.InSine);
    }

    public Task DoHide()
    {
        KillTweens();
        return Fade(0, 2 * _size, Eases.OutSine);
    }

    public void Hide()
    {
        KillTweens();
        _image.SetAlpha(0);
    }

    public void KillTweens()
    {
        _image.KillTweens();
        _image.Transform.KillTweens();
    }

    private Task Fade(float alpha, float scale, Ease ease) => Task.WhenAll(
        _image.DOFade(alpha, Time).Ended(Alive),
        _image.Transform.DOScaleXY(scale, Time).With(ease).Ended(Alive)).DoneWith(Alive);
}
