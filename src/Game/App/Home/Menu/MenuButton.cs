/*
 * Locks and unlocks a button by scaling it between 0 and 1 and switching its object. IsUnlocked
 * changes at once, not when the animation ends, so a layout can read it right after SetLocked.
 */
namespace Lumora;

/// <summary>A button with a badge. It is invisible while it is locked.</summary>
public class MenuButton : NiceUiButton
{
    private const float LockTime = 0.25f;

    [Stored] private ItemNotificationView _notificationView = null!;

    private Tween? _scaling;

    public ItemNotificationView NotificationView => _notificationView;
    public bool IsUnlocked { get; protected set; }

    public virtual void SetLocked(bool isLocked, bool withAnimation)
    {
        IsUnlocked = !isLocked;
        _scaling?.Kill();
        // With animation the object stays active even while locking, or the shrinking would not be
        // seen. OnCompleted switches it off.
        Object.SetActive(IsUnlocked || withAnimation);
        if (!withAnimation)
        {
            Transform.SetLocalScaleXY(IsUnlocked ? 1 : 0);
            return;
        }
        if (IsUnlocked)
            Transform.SetLocalScaleXY(0);
        _scaling = Transform.DOScaleXY(IsUnlocked ? 1 : 0, LockTime).With(IsUnlocked ? Eases.OutBack : Eases.InQuad).OnCompleted(() => Object.SetActive(IsUnlocked));
    }
}
