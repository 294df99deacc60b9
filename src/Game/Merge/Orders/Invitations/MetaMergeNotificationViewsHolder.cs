using Lumora.Data;
using static Lumora.Merge.MetaMergeNotificationView;

namespace Lumora.Merge;

/// <summary>The two places at the head of the order strip, which steps aside for them while either is taken.</summary>
public sealed class MetaMergeNotificationViewsHolder : Component
{
    private const float StripShift = 2;

    [Stored] private Transform _chatNotificationContainer = null!, _decorNotificationContainer = null!;
    /// <summary>What an empty place shows.</summary>
    [Stored] private SceneObject _finishedChatNotificationSceneObject = null!, _finishedDecorNotificationSceneObject = null!;
    /// <summary>Behind both places. In the flows with missions an offer stands alone.</summary>
    [Stored] private SceneObject _rack = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private readonly HashSet<IMetaMergeNotification> _aliveNotifications = [];
    private GameController _gameController = null!;

    public bool ThereAreAliveNotifications => _aliveNotifications.Count > 0;

    public void OnGridInited(GameController gameController)
    {
        _gameController = gameController;
        _rack.SetActive(!ConstantsConfig.IsLinearFlow);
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
        if (Object.ActiveSelf == ThereAreAliveNotifications)
            return;

        Object.SetActive(ThereAreAliveNotifications);
        _animation.Hide();
        if (ThereAreAliveNotifications)
            _animation.Switch(isShown: true, animated: _gameController.IsGameStarted);
        var strip = _gameController.GetMechanics<TasksMechanics>()!.TaskList;
        strip.RightIndent = ThereAreAliveNotifications ? 2 : 1;
        strip.ShiftTo(ThereAreAliveNotifications ? StripShift : 0);
    }

    private bool LooksEmpty(Transform place) => !ConstantsConfig.IsLinearFlow && !_aliveNotifications.Any(alive => PlaceOf(alive.Type) == place);
}
