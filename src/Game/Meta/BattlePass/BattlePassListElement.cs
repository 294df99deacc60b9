using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The running season among the orders: its points, its time, and how much waits to be taken.</summary>
public sealed class BattlePassListElement : ListElement, ITaskVisibilityLevel, IClickable, IPressable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "BattlePassListElement";

    private const float PunchDelay = 4;

    /// <summary>Its hidden state is the pressed look.</summary>
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private BaseUiAnimation _badgeAnimation = null!;
    [Stored] private Text _timerText = null!;
    [Stored] private ItemNotificationCounterView _notificationView = null!;
    [Stored] private BattlePassPointBar _currencyBar = null!;

    /// <summary>Takes the place of the time while quests wait to be collected.</summary>
    [Stored] private BaseUiAnimation _collectAnimation = null!;
    [Stored] private SceneObject _timeLeft = null!;

    private Timer? _seasonTimer;
    private bool _isCollectable;

    private Punch Punch => field ??= new(this, [_badgeAnimation.Transform]);

    public float VisibilityLevel => 2.5f;
    public BattlePassPointBar CurrencyBar => _currencyBar;

    public void Init()
    {
        _animation.Show();
        _collectAnimation.Hide();
        _timeLeft.SetActive(true);
        _isCollectable = false;
        _badgeAnimation.DoShow(0).Forget();
        _currencyBar.ApplyInstantlyForce();
        _seasonTimer = BattlePassDataManager.Timer;
        _seasonTimer.Tick += SetTimerText;
        SetTimerText(_seasonTimer.TimeLeft);
        _notificationView.SetValue(BattlePassDataManager.GetNotificationsCount());
        BattlePassDataManager.NotificationValueChanged += OnNotificationValueChanged;
    }

    /// <summary>The whole entry is the button; this one says so, and draws the eye now and then.</summary>
    public void SetCollectable(bool isCollectable)
    {
        if (_isCollectable == isCollectable)
            return;
        _isCollectable = isCollectable;
        _timeLeft.SetActive(!isCollectable);
        _collectAnimation.Switch(isCollectable, animated: true);
        if (isCollectable)
            Punch.Repeat(PunchDelay, PunchDelay);
        else
            Punch.Relax();
    }

    public void SetTimerText(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();

    public void OnClick() => PopupManager.Open<BattlePassPopup>(null, closeLast: false);
    public void OnDown(InputPoint point) => _animation.DoHide(0).Forget();
    public void OnUp(InputPoint point) => _animation.DoShow(0).Forget();

    public void OnReleased()
    {
        _badgeAnimation.Hide();
        _currencyBar.ApplyInstantlyForce();
        _seasonTimer?.Tick -= SetTimerText;
        BattlePassDataManager.NotificationValueChanged -= OnNotificationValueChanged;
    }

    private void OnNotificationValueChanged(int value) => _notificationView.DoSetValue(value).Forget();
}
