/*
 * Puts the season on the order strip as a pooled row, which BattlePassEntry takes, initialises and
 * adds. Init fills the views from BattlePassDataManager and subscribes to its notification count,
 * and OnReleased undoes this, so the two must come in pairs. Between them the countdown and the
 * event keep the row current.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The running season on the order strip: its points, the time left, and the number of rewards to collect.</summary>
public sealed class BattlePassListElement : ListElement, ITaskVisibilityLevel, IClickable, IPressable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "BattlePassListElement";

    /// <summary>The animation of a press. Its hidden state is the pressed look.</summary>
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private BaseUiAnimation _badgeAnimation = null!;
    [Stored] private Text _timerText = null!;
    [Stored] private ItemNotificationCounterView _notificationView = null!;
    [Stored] private BattlePassPointBar _currencyBar = null!;

    private readonly CountdownLabel _countdown = new();

    public float VisibilityLevel => 2.5f;
    public BattlePassPointBar CurrencyBar => _currencyBar;

    public void Init()
    {
        // A row released in mid-press would still have its pressed look, so Init puts it back to
        // the shown state.
        _animation.Show();
        _badgeAnimation.DoShow(0).Forget();
        _currencyBar.ApplyInstantlyForce();
        _countdown.Follow(BattlePassDataManager.Timer, _timerText);
        _notificationView.SetValue(BattlePassDataManager.GetNotificationsCount());
        BattlePassDataManager.NotificationValueChanged += OnNotificationValueChanged;
    }

    public void OnClick() => PopupManager.Open<BattlePassPopup>(null, closeLast: false);
    public void OnDown(InputPoint point) => _animation.DoHide(0).Forget();
    public void OnUp(InputPoint point) => _animation.DoShow(0).Forget();

    public void OnReleased()
    {
        _badgeAnimation.Hide();
        _currencyBar.ApplyInstantlyForce();
        _countdown.Leave();
        // Without this a released row would go on reacting to the event, and the next Init would
        // subscribe it a second time.
        BattlePassDataManager.NotificationValueChanged -= OnNotificationValueChanged;
    }

    private void OnNotificationValueChanged(int value) => _notificationView.DoSetValue(value).Forget();
}
