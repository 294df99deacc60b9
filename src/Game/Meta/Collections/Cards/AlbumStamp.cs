namespace Lumora.Meta;

/// <summary>The stamp "Complete!" that is pressed onto a card of the album.</summary>
public sealed class AlbumStamp : Component
{
    private const float Height = 2.2f, FallTime = 0.18f;

    /// <summary>The card, which shakes when the stamp hits it.</summary>
    [Stored] private Transform _page = null!;

    public void Set(bool isPressed)
    {
        Object.SetActive(isPressed);
        Transform.SetLocalScaleXY(1);
        Transform.Opacity = 1;
    }

    public async Task Press()
    {
        Set(true);
        Transform.SetLocalScaleXY(Height);
        Transform.Opacity = 0;
        var use = Alive;
        await new Sequence()
            .Append(Transform.DOScaleXY(1, FallTime).With(Eases.InCubic))
            .Join(Tween.Float(() => Transform.Opacity, o => Transform.Opacity = o, 1, FallTime / 2))
            .BindTo(this).Ended(use);
        Sounds.Home.green_check_done.PlaySound();
        _page.PunchScale(new(-0.02f, -0.02f, 0), 0.25f);
    }
}
