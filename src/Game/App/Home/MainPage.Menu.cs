/*
 * Sets up the main page's menu anew each time the page opens. OpenMenu takes each button's state
 * from the Menu table, centres the unlocked buttons of Row and ties the badges to their counters,
 * and CloseMenu lets go of the counters and events again. The special order button stands outside
 * both lists: it starts locked and appears only in the linear flow, once its badge is ready.
 * RecalculateButtonsPositions may also run while the page is open, and then compares with the
 * previous layout to tell new buttons from old ones.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialController;

namespace Lumora;

// Which buttons of the main page show, where they stand, and what their badges and bubbles say.
public sealed partial class MainPage
{
    /// <summary>
    /// The distance between the centres of two neighbouring buttons, in local units.
    /// </summary>
    private const float ButtonSpacing = 3.05f;

    [Stored] private SceneObject _menuBack = null!;
    [Stored] private MenuButton _decorButton = null!, _tikTokButton = null!, _collectionButton = null!;
    [Stored] private SkinsMenuButton _lookButton = null!;
    [Stored] private ChatMenuButton _chatButton = null!;
    [Stored] private MenuButton _linearFlowCollectionsButton = null!, _linearFlowMissionsButton = null!, _specialOrderButton = null!;
    [Stored] private BaseUiAnimation _specialOrderButtonAnimation = null!;

    /// <summary>The buttons that were unlocked when the menu was last laid out.</summary>
    private MenuButton[] _unlockedButtons = [];
    /// <summary>
    /// The sideways move that is still running. It is killed before each new layout, so that two
    /// moves never pull at the same button.
    /// </summary>
    private Sequence? _rowMove;

    public MenuButton DecorButton => _decorButton;
    public SkinsMenuButton LookButton => _lookButton;
    public MenuButton TikTokButton => _tikTokButton;
    public ChatMenuButton ChatButton => _chatButton;
    public MenuButton CollectionButton => ConstantsConfig.IsLinearFlow ? _linearFlowCollectionsButton : _collectionButton;
    public MenuButton MissionsButton => _linearFlowMissionsButton;
    public MenuButton SpecialOrderButton => _specialOrderButton;

    private float BesideSpecialOrder => _specialOrderButton.LocalPosition.X + ButtonSpacing;
    /// <summary>
    /// From left to right. Locked buttons are filtered out later and leave no gap.
    /// </summary>
    private MenuButton[] Row => [_decorButton, _lookButton, _tikTokButton, _collectionButton, _chatButton];

    /// <summary>All buttons of the main page's menu, each with whether it shows and the counter of its badge. If the counter is null, the button has
    /// no badge.</summary>
    private (MenuButton Button, bool IsUnlocked, BaseItemNotification? Counter)[] Menu
    {
        get
        {
            // The table is built anew on each read, so it reflects the lessons and features of
            // that moment. If neither flag is set, all its buttons are locked.
            var (isFree, isLinear) = (ConstantsConfig.IsDefaultFlow, ConstantsConfig.IsLinearFlow);
            return
            [
                (_decorButton, isFree && IsStepCompleted(TutorialId.Decor), IsDecorAvailable ? ItemNotificationManager.Room : null),
                (_lookButton, isFree && IsOpen(TutorialId.Skins, FeatureNames.Look), ItemNotificationManager.NotificationsEnabled ? ItemNotificationManager.Skins : null),
                (_tikTokButton, isFree && IsOpen(TutorialId.TikTokGame, FeatureNames.TikTok), ItemNotificationManager.TikTok),
                (_collectionButton, isFree && CollectionsDataManager.IsAvailable(), ItemNotificationManager.Collections),
                (_chatButton, isFree && IsStepCompleted(TutorialId.Chat), IsStepCompleted(TutorialId.Chat) ? ItemNotificationManager.Chat : null),
                (_linearFlowCollectionsButton, isLinear && CollectionsDataManager.IsAvailable(), ItemNotificationManager.Collections),
                (_linearFlowMissionsButton, isLinear && IsStepCompleted(TutorialId.House), ItemNotificationManager.Missions),
            ];

            static bool IsOpen(TutorialId lesson, string feature) => IsStepCompleted(lesson) && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(feature);
        }
    }

    /// <summary>Centres the unlocked buttons. With animation, a new button stands in its place at once and the others move aside.</summary>
    public void RecalculateButtonsPositions(bool withAnimation)
    {
        // This reads the buttons' own state and not Menu, so SetLocked must have been called on
        // them before.
        var row = Array.FindAll(Row, static button => button.IsUnlocked);
        _rowMove?.Kill();
        _rowMove = new();
        foreach (var (index, button) in row.Index())
        {
            // The row is centred on 0: three buttons stand at -3.05, 0 and 3.05, two at -1.525 and
            // 1.525.
            var x = (index - (row.Length - 1) / 2f) * ButtonSpacing;
            // A button that was not in the last layout has no place to move from, so it is put
            // straight where it belongs.
            if (withAnimation && _unlockedButtons.Contains(button))
                _rowMove.Join(button.Transform.MoveLocalXTo(x, 0.2f));
            else
                button.SetLocalPositionX(x);
        }
        // Replaced only after the loop, which needs the previous layout.
        _unlockedButtons = row;
    }

    /// <summary>Remembers the people and outfits that stories unlock, to present them when the player is back on the main page.</summary>
    private void CollectNews()
    {
        PersonManager.PersonUnlocked += _chatButton.PersonUnlocked;
        SkinDataManager.Purchased += (category, skin, _) =>
        {
            // A suit is news only if it is gained while a story is running. Other categories are
            // passed over.
            if (category == SkinCategory.Suit && StoryManager.IsRunning)
                _lookButton.SuitUnlocked(SkinManager.GetIconName(category, skin));
        };
    }

    /// <summary>
    /// Must run after the page has renewed its WhileOpen token, because the wait for the special
    /// order depends on it.
    /// </summary>
    private void OpenMenu()
    {
        _menuBack.SetActive(!ConstantsConfig.IsMergelessFlow);
        // The locks come before the layout, which counts only unlocked buttons.
        foreach (var (button, isUnlocked, _) in Menu)
            button.SetLocked(!isUnlocked, withAnimation: false);
        RecalculateButtonsPositions(withAnimation: false);
        BindBadges();
        IsDecoreAvailableChanged += OnDecorAvailableChanged;

        _specialOrderButton.SetLocked(true, withAnimation: false);
        // The collections button takes the empty place of the special order, which also undoes the
        // shift from an earlier opening.
        _linearFlowCollectionsButton.SetLocalPositionX(_specialOrderButton.LocalPosition.X);
        if (ConstantsConfig.IsLinearFlow)
            AskForSpecialOrder(WhileOpen).Forget();
    }

    /// <summary>
    /// Runs after WhileOpen is cancelled. Removing OnBadgeDownloaded does no harm if it was never
    /// added.
    /// </summary>
    private void CloseMenu()
    {
        foreach (var (button, _, _) in Menu)
            button.NotificationView.StopFollowing();
        IsDecoreAvailableChanged -= OnDecorAvailableChanged;
        SpecialOrderDataManager.BadgeDownloaded -= OnBadgeDownloaded;
    }

    private void BindBadges()
    {
        foreach (var (button, _, counter) in Menu)
        {
            // Letting go first means that a button whose counter has become null no longer follows
            // the old one when its badge is set to 0.
            button.NotificationView.StopFollowing();
            if (counter is null)
                button.NotificationView.SetValue(0);
            else
                button.NotificationView.Follow(counter);
        }
    }

    /// <summary>
    /// The room counter in Menu depends on this state, so the badges are bound again. The argument
    /// isn't needed, since Menu reads the state itself.
    /// </summary>
    private void OnDecorAvailableChanged(bool isAvailable) => BindBadges();

    private async Task AskForSpecialOrder(CancellationToken whileOpen)
    {
        // If the page closes during the wait, the cancellation ends the method here and nothing
        // below runs. On false, the badge is left to the event.
        if (!await SpecialOrderDataManager.ShowBadge().WaitAsync(whileOpen))
        {
            SpecialOrderDataManager.BadgeDownloaded += OnBadgeDownloaded;
            return;
        }
        // The badge is ready, so the neighbour jumps aside without a move. OnBadgeDownloaded
        // slides it instead, as the page has been open for a while by then.
        _linearFlowCollectionsButton.SetLocalPositionX(BesideSpecialOrder);
        ShowSpecialOrder();
    }

    private void OnBadgeDownloaded()
    {
        _linearFlowCollectionsButton.Transform.MoveLocalXTo(BesideSpecialOrder, 0.3f).With(Eases.OutBack).EndWith(this);
        ShowSpecialOrder();
    }

    private void ShowSpecialOrder()
    {
        _specialOrderButton.SetLocked(false, withAnimation: false);
        // A fixed 1, because this button is not in Menu and follows no counter.
        _specialOrderButton.NotificationView.SetValue(1);
        // SetLocked has just put the button at full size, so it is hidden again to let the
        // animation start from the beginning.
        _specialOrderButtonAnimation.Hide();
        _specialOrderButtonAnimation.DoShow(0).Forget();
    }
}
