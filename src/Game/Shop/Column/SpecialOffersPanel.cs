using Lumora.Data;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Shop;

/// <summary>Says which offers have a button on the main page, and hands it to the column there.</summary>
public sealed class SpecialOffersPanel : Element
{
    [Stored] private HomeColumn _column = null!;

    /// <summary>Counts up whenever the panel stops listening.</summary>
    private int _filling;

    public IEnumerable<OfferButton> Buttons => _column.Buttons.OfType<OfferButton>();

    /// <summary>Asks the features once, and then listens to them.</summary>
    public void Initialization()
    {
        DeInitialization();
        FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
        NoAdsManager.Purchased += OnNoAdsPurchased;
        PiggyBankManager.EventStarted += AddPiggyBank;
        GiftMarathonDataManager.EventStarted += OnGiftMarathonStarted;
        GiftMarathonDataManager.EventFinished += OnGiftMarathonFinished;
        BattlePassDataManager.Started += AddBattlePass;
        BattlePassDataManager.Finished += OnBattlePassFinished;
        TutorialController.Complete += OnLessonComplete;

        AddNoAds();
        AddPiggyBank();
        AddGiftMarathon();
        AddBattlePass();
    }

    public void DeInitialization()
    {
        StopListening();
        _column.Clear(this);
    }

    protected override void OnDestroy() => StopListening();

    private void StopListening()
    {
        _filling++;
        FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
        NoAdsManager.Purchased -= OnNoAdsPurchased;
        PiggyBankManager.EventStarted -= AddPiggyBank;
        GiftMarathonDataManager.EventStarted -= OnGiftMarathonStarted;
        GiftMarathonDataManager.EventFinished -= OnGiftMarathonFinished;
        BattlePassDataManager.Started -= AddBattlePass;
        BattlePassDataManager.Finished -= OnBattlePassFinished;
        TutorialController.Complete -= OnLessonComplete;
    }

    private void AddNoAds() => Add<NoAdsButton>(NoAdsManager.Product, static () => NoAdsManager.IsAvailable, new(HomeRank.Kind.NoAds));

    private void AddPiggyBank()
    {
        if (PiggyBankManager.IsUnlocked)
            Add<PiggyBankButton>(PurchaseManager.GetProduct<PiggyBankThresholdProduct>(PiggyBankManager.Config.GetThresholdData(0).ProductId), static () => PiggyBankManager.IsUnlocked, new(HomeRank.Kind.Bank));
    }

    private void AddGiftMarathon()
    {
        if (GiftMarathonDataManager.InProgress)
            Add<GiftMarathonButton>(PurchaseManager.GetProduct<GiftProduct>(GiftMarathonDataManager.Config.GetGiftProductId(0)), static () => GiftMarathonDataManager.InProgress, new(HomeRank.Kind.Event, GiftMarathonDataManager.TimeLeft));
    }

    private void AddBattlePass()
    {
        if (IsClubOpen())
            Add<BattlePassButton>(BattlePassDataManager.TicketProduct, IsClubOpen, new(HomeRank.Kind.Club, BattlePassDataManager.Timer.TimeLeft, IsUrgent: BattlePassDataManager.GetNotificationsCount() > 0));

        static bool IsClubOpen() => BattlePassConfig.IsEnabledAndUnlocked && BattlePassDataManager.InProgress && TutorialController.IsStepCompleted(TutorialId.BattlePass);
    }

    /// <summary>A feature without its product is left out.</summary>
    private void Add<T>(Product? product, Func<bool> isRunning, HomeRank rank) where T : OfferButton
    {
        if (product is not null && isRunning())
            _column.Add<T>(this, rank, isRunning, button =>
            {
                button.SetData(product);
                return Task.CompletedTask;
            }).Forget();
    }

    private void OnFeatureUnlocked(string feature)
    {
        if (feature == FeatureNames.NoADSOffer)
            AddNoAds();
    }

    private void OnNoAdsPurchased(NoAdsProduct product) => _column.Remove<NoAdsButton>(animated: true).Forget();
    private void OnGiftMarathonFinished() => _column.Remove<GiftMarathonButton>(animated: false).Forget();

    private void OnGiftMarathonStarted()
    {
        AddGiftMarathon();
        OpenWhenFree<GiftMarathonTutorPopup>(static () => GiftMarathonDataManager.CanOpenTutorialPopup).Forget();
    }

    private void OnLessonComplete(TutorialId lesson)
    {
        if (lesson == TutorialId.BattlePass)
            AddBattlePass();
    }

    private void OnBattlePassFinished()
    {
        _column.Remove<BattlePassButton>(animated: false).Forget();
        OpenWhenFree<SeasonEndedPopup>(static () => BattlePassDataManager.ShowEndPopup).Forget();
    }

    // Whatever is on the page, such as the popup of the level that opens the marathon, is not to be pushed aside. After two popups it waits
    // until the page opens again.
    private async Task OpenWhenFree<T>(Func<bool> isDue) where T : BasePopup
    {
        if (!isDue())
            return;
        var filling = _filling;
        await Wait.Until(() => filling != _filling || (BasePopup.IsStackEmpty && BaseMessageBox.Top == null && !BasePage.OpenInProgress), Game.Running);
        if (filling == _filling && BasePage.IsOpened<MainPage>() && !MainPage.HadEnoughPopups && isDue())
            BasePopup.Open<T>();
    }
}
