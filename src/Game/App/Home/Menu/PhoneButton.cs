/*
 * Keeps the last count beside its label, so that a later DoShow can tell whether the number takes
 * part in the button's animation.
 */
using Lumora.Story;

namespace Lumora;

/// <summary>A button with the number of people who are online. Button and number show and hide together.</summary>
public sealed class PhoneButton : NiceUiButton, IUiAnimation
{
    [Stored] private Text _notificationLabel = null!;
    [Stored] private BaseUiAnimation _notificationAnimation = null!, _animation = null!;

    private int _notifications;

    public void UpdateNotifications() => Count(PersonManager.NotificationsAmount());

    public Task ShowNotification(int amount)
    {
        Count(amount);
        return _notificationAnimation.DoShow(0);
    }

    public void HideNotification() => _notificationAnimation.Hide();

    void IUiAnimation.Show() { }
    void IUiAnimation.Hide() { }

    /// <summary>
    /// With a count of 0 only the button appears, without the delay. Otherwise the number and the
    /// button both get the delay, and the task ends with the slower of the two.
    /// </summary>
    public Task DoShow(float delay) => _notifications > 0 ? Task.WhenAll(_notificationAnimation.DoShow(delay), _animation.DoShow(delay)) : _animation.DoShow(0);
    public Task DoHide(float delay) => Task.WhenAll(_notificationAnimation.DoHide(delay), _animation.DoHide(0));

    private void Count(int amount)
    {
        _notifications = amount;
        _notificationLabel.Value = $"{amount}";
    }
}
