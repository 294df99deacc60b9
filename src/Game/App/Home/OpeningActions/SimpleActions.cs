/*
 * Adapts the managers of several features to the walk through the main page's opening actions:
 * IsActive asks for a condition, and Perform starts the feature. Where Perform returns the task of
 * a manager or popup, the walk waits for it and then goes on, because PreventOther keeps its
 * default of false. The gift marathon and the bubbles return a completed task instead, and of
 * these two only the marathon ends the walk.
 */
using Lumora.House;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora;

// Opening actions that only call the manager of their feature.

public sealed class ShowLevelUpAction : IMainPageOpeningAction
{
    public bool IsActive => LevelManager.IsUpdateRequired;
    public Task Perform() => LevelManager.ShowLevelUp();
}

public sealed class SpecialOrderReceivedAction : IMainPageOpeningAction
{
    public bool IsActive => SpecialOrderDataManager.ShowRewardPopup;
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<SpecialOrderReceivedPopup>();
}

public sealed class UnlockRoomAction : IMainPageOpeningAction
{
    /// <summary>
    /// The order matters: RoomManager is asked only once the house is loaded.
    /// </summary>
    public bool IsActive => HouseManager.IsLoaded && RoomManager.IsRoomShouldBeUnlocked();
    public Task Perform() => RoomManager.UnlockNextRoom();
}

public sealed class OpenWelcomeBackGiftAction : IMainPageOpeningAction
{
    public bool IsActive => WelcomeBackManager.IsUnlocked;
    public Task Perform() => WelcomeBackManager.TryOpenGift();
}

public sealed class GiftMarathonOpenAction : IMainPageOpeningAction
{
    public bool IsActive => GiftMarathonDataManager.CanOpenTutorialPopup;
    /// <summary>
    /// Perform does not wait for its popup to close, so the walk has to end here, or the next
    /// action would start while the popup is still due or open.
    /// </summary>
    public bool PreventOther => true;

    public Task Perform()
    {
        BasePopup.Open<GiftMarathonTutorPopup>(new DueViewParam(() => IsActive));
        return Task.CompletedTask;
    }
}

public sealed class ShowDailyRewardAction : IMainPageOpeningAction
{
    public bool IsActive => DailyRewardDataManager.IsShowAvailable;
    public Task Perform() => DailyRewardDataManager.ShowDailyRewardPopup();
}

/// <summary>Shows what is new in bubbles over the menu's buttons. The opening actions behind it do not wait for them.</summary>
public sealed class ButtonsShowAction : IMainPageOpeningAction
{
    public bool IsActive => KnowsContacts || KnowsLooks;

    private static bool KnowsContacts => TutorialController.IsStepCompleted(TutorialId.NewContact);
    private static bool KnowsLooks => TutorialController.IsStepCompleted(TutorialId.Skins);

    public Task Perform()
    {
        // If another page is on top by now, no bubble is tried and the walk simply goes on.
        if (BasePage.TopPage is not MainPage page)
            return Task.CompletedTask;
        if (KnowsContacts)
            page.ChatButton.TryShowNewContactView().Forget();
        if (KnowsLooks)
            page.LookButton.TryShowNewSkinView().Forget();
        return Task.CompletedTask;
    }
}
