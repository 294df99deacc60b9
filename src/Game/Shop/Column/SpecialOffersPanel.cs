using Lumora.Data;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Shop;

/// <summary>The main page's column: a button for everything that runs now, in the order in which the recycler hands them over.</summary>
public sealed class SpecialOffersPanel : Element
{
    [Stored] private VerticalLayout _layout = null!;
    [Stored] private OfferColumnFit _fit = null!;

    /// <summary>By product id.</summary>
    private readonly Dictionary<string, OfferButton> _buttons = [];
    /// <summary>Counts up whenever the column is emptied; a button that was asked for before that comes too late.</summary>
    private int _filling;

    public IEnumerable<OfferButton> Buttons => _layout.Elements.OfType<OfferButton>();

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
        // The merge challenge goes here.
        AddPiggyBank();
        AddGiftMarathon();
        AddBattlePass();
    }

    public void DeInitialization()
    {
        StopListening();
        _layout.Clear(release: true);
        _buttons.Clear();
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

    private void AddNoAds() => Add<NoAdsButton>(NoAdsManager.Product, static () => NoAdsManager.IsAvailable).Forget();

    private void AddPiggyBank()
    {
        if (PiggyBankManager.IsUnlocked)
            Add<PiggyBankButton>(PurchaseManager.GetProduct<PiggyBankThresholdProduct>(PiggyBankManager.Config.GetThresholdData(0).ProductId), static () => PiggyBankManager.IsUnlocked).Forget();
    }

    private void AddGiftMarathon()
    {
        if (GiftMarathonDataManager.InProgress)
            Add<GiftMarathonButton>(PurchaseManager.GetProduct<GiftProduct>(GiftMarathonDataManager.Config.GetGiftProductId(0)), static () => GiftMarathonDataManager.InProgress).Forget();
    }

    private void AddBattlePass()
    {
        if (IsClubOpen())
            Add<BattlePassButton>(BattlePassDataManager.TicketProduct, IsClubOpen).Forget();

        static bool IsClubOpen() => BattlePassConfig.IsEnabledAndUnlocked && BattlePassDataManager.InProgress && TutorialController.IsStepCompleted(TutorialId.BattlePass);
    }

    /// <summary>The recycler knows the button by the name of its class. A feature without its product is left out.</summary>
    /// <param name="isRunning">Asked when the button has come.</param>
    private async Task Add<T>(Product? product, Func<bool> isRunning) where T : OfferButton
    {
        if (product is null || Buttons.OfType<T>().Any())
            return;
        var filling = _filling;
        var button = await AddressableRecycler.Get<T>(typeof(T).Name);
        if (button == null || filling != _filling || !isRunning() || Buttons.OfType<T>().Any() || !_buttons.TryAdd(product.Id, button))
        {
            AddressableRecycler.Release(button);
            return;
        }
        _layout.Add(button);
        _fit.Refresh();
        button.SetData(product);
        button.Hide();
        button.DoShow().Forget();
    }

    // By its class: a remote text may have renamed its product meanwhile.
    private async Task Remove<T>(bool animated) where T : OfferButton
    {
        var (id, button) = _buttons.FirstOrDefault(static entry => entry.Value is T);
        if (button == null)
            return;
        if (animated)
            await button.DoHide().WaitAsync(button.Alive);
        if (!_buttons.Remove(id))
            return;
        _layout.Remove(button, release: true);
        _fit.Refresh();
    }

    private void OnFeatureUnlocked(string feature)
    {
        if (feature == FeatureNames.NoADSOffer)
            AddNoAds();
    }

    private void OnNoAdsPurchased(NoAdsProduct product) => Remove<NoAdsButton>(animated: true).Forget();
    private void OnGiftMarathonFinished() => Remove<GiftMarathonButton>(animated: false).Forget();

    private void OnGiftMarathonStarted()
    {
        AddGiftMarathon();
        if (GiftMarathonDataManager.CanOpenTutorialPopup)
            OpenWhenFree<GiftMarathonTutorPopup>(static () => GiftMarathonDataManager.CanOpenTutorialPopup).Forget();
    }

    private void OnLessonComplete(TutorialId lesson)
    {
        if (lesson == TutorialId.BattlePass)
            AddBattlePass();
    }

    private void OnBattlePassFinished()
    {
        Remove<BattlePassButton>(animated: false).Forget();
        // After two popups it waits until the page opens again.
        if (BattlePassDataManager.ShowEndPopup)
            OpenWhenFree<SeasonEndedPopup>(static () => BattlePassDataManager.ShowEndPopup && BasePage.GetPage<MainPage>() is { PopupsSinceBoard: < 2 }).Forget();
    }

    // Whatever is on the page, such as the popup of the level that opens the marathon, is not to be pushed aside.
    private async Task OpenWhenFree<T>(Func<bool> isDue) where T : BasePopup
    {
        var filling = _filling;
        await Wait.Until(() => filling != _filling || (BasePopup.IsStackEmpty && BaseMessageBox.Top == null && !BasePage.OpenInProgress), Game.Running);
        if (filling == _filling && BasePage.IsOpened<MainPage>() && isDue())
            BasePopup.Open<T>();
    }
}
