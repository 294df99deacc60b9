using Lumora.Data;
using Lumora.House;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Merge.MetaMergeNotificationView;

namespace Lumora.Merge;

/// <summary>
/// Shows and removes the invitations beside the order strip of an open board. Those to the phone and the room appear when there is something new
/// there, and a special offer takes the place of the room's.
/// </summary>
public sealed class MetaMergeNotificationViewsHandler
{
    /// <summary>The invitations that have to be updated once the order strip may change again.</summary>
    private readonly List<NotificationType> _awaitNotifications = [];
    private GameController _gameController = null!;

    /// <summary>Raised when an invitation has appeared while the player was on the board.</summary>
    public static event Action<NotificationType>? NotificationAddedToList;
    public static event Action? DecorationNotificationClicked;

    /// <summary>The invitation to the room that is being furnished. It also exists while a special offer hides it.</summary>
    public MetaMergeNotificationView? DecorNotification { get; private set; }
    public MetaMergeNotificationView? ChatNotification { get; private set; }
    public DynamicOfferNotificationView? DynamicOfferNotification { get; private set; }

    private MetaMergeNotificationViewsHolder Holder => _gameController.MetaMergeNotificationViewsHolder;
    private TasksMechanics Orders => _gameController.GetMechanics<TasksMechanics>()!;

    private bool HasChat => !ConstantsConfig.IsLinearFlow && _gameController.MergeSettings.IsChatNotificationEnabled && TutorialController.IsChatNotificationAvailable;
    private bool HasDecor => !ConstantsConfig.IsLinearFlow && _gameController.MergeSettings.IsDecorNotificationEnabled;
    private bool HasOffers => DynamicOffersManager.IsShownOn(_gameController.GameContainer);

    public void OnGridInited(GameController gameController)
    {
        _gameController = gameController;
        Holder.OnGridInited(gameController);
        Orders.TaskList.MoveFinished += OnMoveFinishedToUpdateNotifications;
        if (HasChat)
        {
            UpdateChat(animated: false);
            ItemNotificationManager.Chat.ValueChanged += OnChatChanged;
        }
        if (HasDecor)
        {
            UpdateDecor(animated: false);
            ItemNotificationManager.CurrentRoom.ValueChanged += OnDecorChanged;
        }
        if (!HasOffers)
            return;
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DynamicOffers))
            UpdateOffer(animated: false);
        DynamicOffersManager.NewOfferAvailable += OnDynamicOfferChanged;
        DynamicOffersManager.OfferExpired += OnDynamicOfferChanged;
    }

    public void OnPageCloseComplete()
    {
        Orders.TaskList.MoveFinished -= OnMoveFinishedToUpdateNotifications;
        // The badges do not exist when a board is used without its page.
        ItemNotificationManager.Chat?.ValueChanged -= OnChatChanged;
        ItemNotificationManager.CurrentRoom?.ValueChanged -= OnDecorChanged;
        DynamicOffersManager.NewOfferAvailable -= OnDynamicOfferChanged;
        DynamicOffersManager.OfferExpired -= OnDynamicOfferChanged;
        Holder.OnPageCloseCompleted();
        MergePool.Release(DecorNotification);
        MergePool.Release(ChatNotification);
        DynamicOfferNotification?.DisposeData();
        MergePool.Release(DynamicOfferNotification);
        (DecorNotification, ChatNotification, DynamicOfferNotification) = (null, null, null);
    }

    // If the room on show is locked, the player is led to the one that is being worked on, to which the house returns anyway.
    private static async Task OpenRoom()
    {
        DecorationNotificationClicked.Raise();
        if (!HouseManager.CurrentRoom.IsUnlocked() && (HouseStorage.GetLastUncompletedRoom() is not (var room, not null) || !room.IsUnlocked()))
            return;
        // Only the main page shows that a room is still being downloaded.
        if (await HouseManager.IsDownloaded(HouseManager.DefaultRoom))
            TransitionManager.OpenPage<RoomPage>();
        else
            TransitionManager.OpenPage<MainPage>();
    }

    private void OnChatChanged() => OnNotificationChanged(NotificationType.Chat);
    private void OnDecorChanged() => OnNotificationChanged(NotificationType.Decor);
    private void OnDynamicOfferChanged() => OnNotificationChanged(NotificationType.DynamicOffer);

    private void OnNotificationChanged(NotificationType type)
    {
        if (!Orders.CanBeUpdated)
        {
            if (!_awaitNotifications.Contains(type))
                _awaitNotifications.Add(type);
            return;
        }
        var isNew = type switch
        {
            NotificationType.Chat => UpdateChat(animated: true),
            NotificationType.Decor => UpdateDecor(animated: true),
            _ => UpdateOffer(animated: true),
        };
        if (isNew)
            NotificationAddedToList.Raise(type);
    }

    private void OnMoveFinishedToUpdateNotifications()
    {
        if (_awaitNotifications.Count == 0)
            return;
        NotificationType[] waiting = [.. _awaitNotifications];
        _awaitNotifications.Clear();
        Array.ForEach(waiting, OnNotificationChanged);
    }

    /// <summary>Shows or removes the invitation to the phone, depending on whether there is something new. True when it has newly appeared.</summary>
    private bool UpdateChat(bool animated)
    {
        if (ItemNotificationManager.Chat.Amount == 0)
        {
            Remove(ChatNotification);
            ChatNotification = null;
            return false;
        }
        if (ChatNotification != null)
        {
            ChatNotification.UpdatePersonsList(updateAnimation: true);
            return false;
        }
        HomePreloader.ReadAhead<PhonePage>();
        ChatNotification = InitNotificationView(NotificationType.Chat, animated, TransitionManager.OpenPageBehindFade<PhonePage>);
        return true;
    }

    private bool UpdateDecor(bool animated)
    {
        if (!HasDecor || ItemNotificationManager.CurrentRoom.Amount == 0)
        {
            Remove(DecorNotification);
            DecorNotification = null;
            return false;
        }
        if (DecorNotification != null || DynamicOfferNotification != null)
            return false;
        HomePreloader.ReadAhead<RoomPage>();
        DecorNotification = InitNotificationView(NotificationType.Decor, animated, static () => OpenRoom().Forget());
        return true;
    }

    private bool UpdateOffer(bool animated)
    {
        var (former, offer) = (DynamicOfferNotification, DynamicOffersManager.CurrentOffer);
        if (former?.Offer == offer)
            return false;
        DynamicOfferNotification = null;
        if (offer is not null)
            InitDynamicNotificationView(animated).Forget();
        else if (DecorNotification != null)
            Present(DecorNotification, animated: true);
        else
            UpdateDecor(animated: false);
        // The former offer is removed last, so that the strip does not start back for a place that is taken again.
        former?.DisposeData();
        Remove(former);
        return offer is not null;
    }

    private MetaMergeNotificationView InitNotificationView(NotificationType type, bool animated, Action onClick)
    {
        var view = MergePool.Get<MetaMergeNotificationView>(PoolKey)!;
        view.SetType(type);
        Place(view, onClick);
        Present(view, animated);
        return view;
    }

    private async Task InitDynamicNotificationView(bool animated)
    {
        var tile = DynamicOfferNotification = MergePool.Get<DynamicOfferNotificationView>(DynamicOfferNotificationView.PoolKey)!;
        var inUse = tile.Alive;
        tile.InitData();
        tile.Hide();
        Place(tile, () => BasePopup.Open<DynamicOffersPopup>(new DynamicOffersPopup.Param { Offer = tile.Offer! }));
        if (!animated)
            DecorNotification?.Hide();
        else if (DecorNotification != null)
            await DecorNotification.DoHide();
        if (!inUse.IsCancellationRequested)
            Present(tile, animated);
    }

    private void Place(BaseMetaMergeNotification view, Action onClick)
    {
        view.Click += onClick;
        view.Alive.Register(() => view.Click -= onClick);
        Holder.InitNotificationView(view, view.Type);
    }

    private static void Present(BaseMetaMergeNotification view, bool animated)
    {
        if (!animated)
        {
            view.Show();
            return;
        }
        view.Hide();
        view.DoShow().Forget();
    }

    private void Remove(BaseMetaMergeNotification? view)
    {
        if (view == null)
            return;
        MergePool.Release(view);
        Holder.FinishNotification(view);
    }
}
