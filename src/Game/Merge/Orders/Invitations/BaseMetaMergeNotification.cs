/*
 * Shows and hides an invitation, at once with Show and Hide or awaitably with DoShow and DoHide.
 * All four go through SetShown first, which records the wanted state and starts or stops the
 * repeating effects. Hiding the button is left to the callers, because DoHide does it only after
 * its animation.
 */
namespace Lumora.Merge;

/// <summary>The base of the invitations beside the order strip. An invitation pops up, and then draws attention every few seconds.</summary>
public abstract class BaseMetaMergeNotification : ListElement, IMetaMergeNotification, ITaskVisibilityLevel
{
    private const float AttentionDelay = 3;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private BaseButton _button = null!;
    [Stored] private ShinyImageAnimation _shinyImage = null!;
    [Stored] private PunchScaleContainer _punchScale = null!;

    /// <summary>
    /// The latest request, not the animation's progress: it is already false while DoHide still
    /// plays.
    /// </summary>
    private bool _isShown;

    public event Action? Click { add => _button.Click += value; remove => _button.Click -= value; }

    public BaseButton Button => _button;
    public MetaMergeNotificationView.NotificationType Type { get; protected set; }
    public float VisibilityLevel => Type == MetaMergeNotificationView.NotificationType.Decor ? 3 : 4;

    public void SetupToParent(Transform parent) => Object.SetupToParent(parent.Object);

    public virtual void Show()
    {
        SetShown(true);
        _animation.Show();
    }

    public virtual void Hide()
    {
        SetShown(false);
        _animation.Hide();
        _button.Hide();
    }

    public virtual Task DoShow()
    {
        SetShown(true);
        return _animation.DoShow(0);
    }

    public virtual async Task DoHide()
    {
        // Taken before the wait, so that the check below tests the token that was current when
        // hiding began.
        var inUse = Alive;
        SetShown(false);
        await _animation.DoHide(0);
        // A Show or DoShow during the animation sets _isShown again, and the button must then
        // stay.
        if (!_isShown && !inUse.IsCancellationRequested)
            _button.Hide();
    }

    private void SetShown(bool isShown)
    {
        _isShown = isShown;
        if (isShown)
        {
            _button.Show();
            _shinyImage.StartShine(AttentionDelay);
            _punchScale.StartPunch(AttentionDelay);
        }
        else
        {
            _shinyImage.StopShine();
            _punchScale.StopPunch(scale: true);
        }
    }
}
