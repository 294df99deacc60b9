using Lumora.Events;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Shop;

/// <summary>The panel on the main page with the buttons for running offers, the bake-off and the Lantern Club.</summary>
public sealed class SpecialOffersPanel : HomePanel
{
    public override void Initialization()
    {
        base.Initialization();
        GiftMarathonDataManager.EventStarted += OnGiftMarathonStarted;
        BattlePassDataManager.Finished += OnBattlePassFinished;

        if (NoAdsManager.Product != null)
            Add<NoAdsButton>(static () => !NoAdsManager.IsPurchased);
        Add<MergeChallengeButton>(static () => MergeChallengeDataManager.IsEventBadgeAvailable, static button => button.SetData(MergeChallengeDataManager.TimeLeft));
        Add<PiggyBankButton>(static () => PiggyBankManager.IsUnlocked);
        Add<GiftMarathonButton>(static () => GiftMarathonDataManager.InProgress);
        Add<BattlePassButton>(static () => BattlePassConfig.IsEnabledAndUnlocked && BattlePassDataManager.InProgress && TutorialController.IsStepCompleted(TutorialId.BattlePass));
    }

    public override void DeInitialization()
    {
        base.DeInitialization();
        GiftMarathonDataManager.EventStarted -= OnGiftMarathonStarted;
        BattlePassDataManager.Finished -= OnBattlePassFinished;
    }

    private static void OnGiftMarathonStarted() => OpenIfDue<GiftMarathonTutorPopup>(static () => GiftMarathonDataManager.CanOpenTutorialPopup);

    private static void OnBattlePassFinished() => ShowSeasonEnd().Forget();

    private static async Task ShowSeasonEnd()
    {
        // The season's own popups close in this frame, and must not come back behind this one.
        await Wait.NextFrame(Game.Running);
        OpenIfDue<SeasonEndedPopup>(static () => BattlePassDataManager.ShowEndPopup);
    }

    /// <summary>Opens a popup over whatever is open at home. What falls due during a lesson or a change of pages waits for the next opening.</summary>
    private static void OpenIfDue<T>(Func<bool> isDue) where T : BasePopup
    {
        if (isDue() && BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress && !TutorialController.IsRunning)
            BasePopup.Open<T>(new DueViewParam(isDue));
    }

    private void Add<T>(Func<bool> isOn) where T : OfferButton => Add<T>(isOn, static button => button.SetData(null));
}
