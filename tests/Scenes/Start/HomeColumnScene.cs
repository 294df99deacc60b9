/*
 * Starts many events and offers at once and checks that the main page then has five buttons in
 * each of its two columns. Build adds HomeTester, which opens the main page. Play makes sure that
 * both columns begin empty, calls StartAll, leaves the page and returns to it, counts, and ends by
 * opening the piggy bank. StartAll sets the date first, then unlocks the features, and then starts
 * the events.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The main page while everything runs at once: a column on each side of Nola.</summary>
public sealed class HomeColumnScene : TestScene
{
    private static MainPage Home => BasePage.GetPage<MainPage>()!;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        // Counts are not negative, so a sum of zero proves both columns empty.
        Expect(Home.OffersPanel.Buttons.Count + Home.EventsPanel.Buttons.Count == 0, "a new player has nothing in the columns");
        await StartAll();
        foreach (var page in (Action[])[static () => TransitionManager.OpenPage<PhonePage>(), static () => TransitionManager.OpenPage<MainPage>()])
        {
            // Popups that the events have opened are closed before each change of page.
            await Popup.CloseAllAsync();
            page();
            await Wait.Seconds(3, Game.Running);
        }
        await Popup.CloseAllAsync();
        await TrialShop.Settle();
        Expect((Home.OffersPanel.Buttons.Count, Home.EventsPanel.Buttons.Count) == (5, 5), "all stand there");
        await player.Tap(Player.PlaceOf(Home.OffersPanel.Buttons.OfType<PiggyBankButton>().Single().Object));
        await TrialGifts.Opened<PiggyBankPopup>();
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(HomeTester)).Add<HomeTester>();

    public static async Task StartAll()
    {
        Player.SetDate(TrialCup.Wednesday);
        // The settings of HomeTester list Look, so its entry can be copied here. TryAdd keeps an
        // entry that is already there.
        FeaturesUnlockConfig.TriggersData.TryAdd("Default", FeaturesUnlockConfig.TriggersData[FeatureNames.Look]);
        foreach (var feature in (string[])[FeatureNames.NoADSOffer, FeatureNames.ChampionsCupEvent, FeatureNames.ChampionsCupEventBadge, FeatureNames.MergeChallenge, FeatureNames.SpawnThrowEvent, FeatureNames.MergeCatchEvent, FeatureNames.CurrencyFarmingEvent, FeatureNames.ThematicEventField, FeatureNames.KittyBank, FeatureNames.GiftMarathon, FeatureNames.BattlePass])
        {
            FeaturesUnlockConfig.TriggersData.TryAdd(feature, FeaturesUnlockConfig.TriggersData[FeatureNames.Look]);
            FeaturesUnlockDataManager.UnlockFeature(feature, forced: true);
        }
        TrialClub.Start();
        TrialGifts.FillBank(141);
        TrialGifts.StartMarathon();
        TrialBakeOff.Start();
        await Wait.Until(static () => ChampionsCupEventManager.IsRunning, Game.Running);
        // Either state ends the wait, because the event may hold back until its start popup was
        // shown. The next call reports it as shown.
        await Wait.Until(static () => MergeCatchEventManager.IsRunning || MergeCatchEventManager.ShowStartPopup, Game.Running);
        MergeCatchEventManager.OnStartPopupShown();
        TrialPicnic.Start();
        await Wait.Until(static () => AdditionalGridEventDataManager.IsEventRunning, Game.Running);
        AdditionalGridEventDataManager.OnStartScreenSeen();
        await TrialFlowers.StartAndGreet();
        await TrialHoops.StartAndGreet();
    }
}
