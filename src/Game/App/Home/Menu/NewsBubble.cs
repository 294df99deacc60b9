namespace Lumora;

/// <summary>Pops up over a menu button for a moment, with a picture of what is new behind it.</summary>
public abstract class NewsBubble : Component
{
    [Stored] private Image _icon = null!;

    private Tween? _tween;

    protected Image Icon => _icon;

    /// <summary>At once. Whoever waits for the bubble goes on.</summary>
    public void Hide() => _tween?.Kill(complete: true);

    /// <summary>Done also when its page closes.</summary>
    protected Task Pop()
    {
        Hide();
        Object.SetActive(true);
        Transform.SetLocalScaleXY(0);
        Sounds.UI.base_icone_open.PlaySound();
        _tween = new Sequence()
            .Append(Transform.DOScaleXY(1, 0.3f).With(Eases.OutBack))
            .Interval(1)
            .Append(Transform.DOScaleXY(0, 0.2f).With(Eases.InBack))
            .OnKilled(() => Object.SetActive(false))
            .EndWith(this);
        return _tween.Ended(Game.Running);
    }
}
