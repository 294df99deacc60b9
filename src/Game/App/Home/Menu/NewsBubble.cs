namespace Lumora;

/// <summary>A bubble that pops up over a menu button for a moment, with a picture of what is new there.</summary>
public abstract class NewsBubble : Component
{
    [Stored] private Image _icon = null!;

    private Tween? _tween;

    protected Image Icon => _icon;

    /// <summary>Removes the bubble at once. Callers that wait for it go on.</summary>
    public void Hide() => _tween?.Kill(complete: true);

    /// <summary>Shows the bubble and hides it again after a second. The task also completes when the page closes.</summary>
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
