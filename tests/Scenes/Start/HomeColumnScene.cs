using Lumora.Data;
using Lumora.Events;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Home on an evening on which everything runs: one thing in the lamp, and a column that folds.</summary>
public sealed class HomeColumnScene : TestScene
{
    private static HomeColumn Column => BasePage.GetPage<MainPage>()!.Column;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(!Column.Buttons.Any() && Column.Lit == null, "a new player has neither lamp nor column");
        await StartAll();
        foreach (var page in (Action[])[static () => TransitionManager.OpenPage<PhonePage>(), static () => TransitionManager.OpenPage<MainPage>()])
        {
            await Popup.CloseAllAsync();
            page();
            await Wait.Seconds(3, Game.Running);
        }
        await Popup.CloseAllAsync();
        await TrialShop.Settle();
        Expect(Column.Buttons.Count() == 10 && Column.Lit != null, "all stand there, one of them in the lamp");

        var folded = Column.Buttons.Where(Column.IsFolded).ToArray();
        Expect(folded.Length == 6, "three stay beside the pile");
        await player.Tap(Column.More.Object.Name);
        await Wait.Seconds(0.5, Game.Running);
        Expect(Column.IsOpen && folded.All(static button => button.Object.Active), "a tap unfolds the others");
        await player.Tap(Player.PlaceOf(Column.Buttons.OfType<PiggyBankButton>().Single().Object));
        await TrialGifts.Opened<PiggyBankPopup>();
        Expect(!Column.IsOpen, "a choice folds them");
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(HomeTester)).Add<HomeTester>();

    public static async Task StartAll()
    {
        Player.SetDate(TrialCup.Wednesday);
        FeaturesUnlockConfig.TriggersData.TryAdd("Default", FeaturesUnlockConfig.TriggersData[FeatureNames.Look]);
        foreach (var feature in (string[])[FeatureNames.NoADSOffer, FeatureNames.ChampionsCupEvent, FeatureNames.ChampionsCupEventBadge, FeatureNames.MergeChallenge, FeatureNames.SpawnThrowEvent, FeatureNames.MergeCatchEvent, FeatureNames.CurrencyFarmingEvent, FeatureNames.ThematicEventField, FeatureNames.KittyBank, FeatureNames.GiftMarathon, FeatureNames.BattlePass])
        {
            FeaturesUnlockConfig.TriggersData.TryAdd(feature, FeaturesUnlockConfig.TriggersData[FeatureNames.Look]);
            FeaturesUnlockDataManager.UnlockFeature(feature, forced: true);
        }
        TrialClub.Start();
        TrialGifts.FillBank(141);
        TrialGifts.StartMarathon();
        MergeChallengeDataManager.Begin(checkPoints: 2, TimeSpan.FromDays(2));
        await Wait.Until(static () => ChampionsCupEventManager.IsRunning, Game.Running);
        await Wait.Until(static () => MergeCatchEventManager.IsRunning || MergeCatchEventManager.ShowStartPopup, Game.Running);
        MergeCatchEventManager.OnStartPopupShown();
        TrialPicnic.Start();
        await Wait.Until(static () => AdditionalGridEventDataManager.IsEventRunning, Game.Running);
        AdditionalGridEventDataManager.OnStartScreenSeen();
        await TrialFlowers.StartAndGreet();
        await TrialHoops.StartAndGreet();
    }
}
