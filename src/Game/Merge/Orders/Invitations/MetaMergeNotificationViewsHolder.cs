using Lumora.Data;
using static Lumora.Merge.MetaMergeNotificationView;

namespace Lumora.Merge;

/// <summary>
/// The post at the left end of the order strip, on which up to two invitations hang. The strip moves aside for the post while it has any.
/// </summary>
public sealed class MetaMergeNotificationViewsHolder : Component
{
    private const float StripShift = 2;

    [Stored] private Transform _chatNotificationContainer = null!, _decorNotificationContainer = null!;
    /// <summary>Shown in place of the invitation to the phone while there is none.</summary>
    [Stored] private SceneObject _finishedChatNotificationSceneObject = null!;
    /// <summary>Shown in place of the invitation to the room while there is none.</summary>
    [Stored] private SceneObject _finishedDecorNotificationSceneObject = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private readonly HashSet<IMetaMergeNotification> _aliveNotifications = [];
    private GameController _gameController = null!;

    public bool ThereAreAliveNotifications => _aliveNotifications.Count > 0;

    public void OnGridInited(GameController gameController)
    {
        _gameController = gameController;
        ShowPlaces();
    }

    public void InitNotificationView(IMetaMergeNotification notification, NotificationType type)
    {
        if (ConstantsConfig.IsLinearFlow && type != NotificationType.DynamicOffer)
            return;
        notification.SetupToParent(PlaceOf(type));
        _aliveNotifications.Add(notification);
        ShowPlaces();
    }

    public void FinishNotification(IMetaMergeNotification notification)
    {
        _aliveNotifications.Remove(notification);
        ShowPlaces();
    }

    public void OnPageCloseCompleted()
    {
        _aliveNotifications.Clear();
        ShowPlaces();
    }

    private Transform PlaceOf(NotificationType type) => type switch
    {
        NotificationType.Chat => _chatNotificationContainer,
        NotificationType.Decor or NotificationType.DynamicOffer => _decorNotificationContainer,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    private void ShowPlaces()
    {
        _finishedChatNotificationSceneObject.SetActive(LooksEmpty(_chatNotificationContainer));
        _finishedDecorNotificationSceneObject.SetActive(LooksEmpty(_decorNotificationContainer));
        var isShown = ThereAreAliveNotifications;
        if (Object.ActiveSelf == isShown)
            return;

        Object.SetActive(isShown);
        _animation.Hide();
        if (isShown)
            _animation.Switch(isShown: true, animated: _gameController.IsGameStarted);
        _gameController.GetMechanics<TasksMechanics>()!.TaskList.ShiftTo(isShown ? StripShift : 0);
    }

    private bool LooksEmpty(Transform place) => !ConstantsConfig.IsLinearFlow && !_aliveNotifications.Any(alive => PlaceOf(alive.Type) == place);
}
