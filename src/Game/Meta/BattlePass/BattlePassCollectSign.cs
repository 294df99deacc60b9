namespace Lumora.Meta;

/// <summary>
/// On the club's buttons: says "Collect" in place of the time while finished quests wait, because midnight takes them away. The whole button
/// takes the tap.
/// </summary>
public sealed class BattlePassCollectSign : Component
{
    private const float PunchDelay = 4;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private SceneObject _timeLeft = null!;
    /// <summary>Draws the eye now and then.</summary>
    [Stored] private Transform _picture = null!;

    private Punch Punch => field ??= new(this, [_picture]);

    protected override void OnEnable()
    {
        BattlePassDataManager.NotificationValueChanged += OnNotificationValueChanged;
        Show(animated: false);
    }

    protected override void OnDisable()
    {
        BattlePassDataManager.NotificationValueChanged -= OnNotificationValueChanged;
        Punch.Relax();
    }

    private void OnNotificationValueChanged(int count) => Show(animated: true);

    private void Show(bool animated)
    {
        var isWaiting = BattlePassDataManager.GetCompletedTasks().Count > 0;
        if (animated && isWaiting != _timeLeft.Active)
            return;
        _timeLeft.SetActive(!isWaiting);
        _animation.Switch(isWaiting, animated);
        if (isWaiting)
            Punch.Repeat(PunchDelay, PunchDelay);
        else
            Punch.Relax();
    }
}
