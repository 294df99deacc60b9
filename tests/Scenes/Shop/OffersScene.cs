/*
 * Brings special offers to life on the main page and checks which one is live after events,
 * purchases and the passing of time. OffersTester unlocks two features and opens the main page.
 * The buttons then start events, unlock offers or move the clock through TrialOffers and
 * TrialHoops. Each step of Play builds on the state that the earlier ones left, so the steps can't
 * be reordered freely.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>Starts each kind of offer on the main page, moves the clock, and shows the category that no tab has.</summary>
public sealed class OffersScene : TestScene
{
    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        await Do("Hoops");
        // Exactly one button in the bar's list shows that no other offer is running at the same
        // time.
        Expect(TrialOffers.Live == "TroysHoops" && MainTopBar.OffersList.Buttons.Count() == 1, "the basketball event brings its offer");

        await Do("Category");
        // This purchase has two effects: it empties the category, and it decides which offer
        // follows after the clock has moved.
        await player.Buy(Scene.FindFirst<SpecialOfferView>()!);
        Expect(Scene.FindFirst<SpecialOffersCategoryView>() == null, "the category leaves with its last offer");
        await Do("Day");
        Expect(TrialOffers.Live == "TroysSlamDunk", "the larger one follows a purchase");
        await Do("Final");
        await player.Tap("OK");

        await Do("Picnic");
        // Waits for the offer's popup on the event's board. The count of one shows that the
        // earlier offers are gone.
        Expect((await TrialOffers.AwaitPopup()).CurrentCard!.Product.OfferId == "BaronsPicnic" && OfferManager.Count == 1, "the event's board shows its offer");

        // Lets the page settle before the tap, and gives the offer two seconds to appear before
        // the caller checks it.
        async Task Do(string label)
        {
            await TrialShop.Settle();
            await player.Tap($"Do {label}");
            await Wait.Seconds(2, Game.Running);
        }
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(OffersTester)).Add<OffersTester>();
        (string Label, Action Deed)[] buttons =
        [
            ("Welcome", static () => TrialOffers.Unlock(FeatureNames.DailyWelcomeOffer)),
            ("Packs", static () => TrialOffers.Unlock(FeatureNames.StarterPack_1, FeatureNames.StarterPack_2, FeatureNames.StarterPack_3)),
            ("Energy", static () => BasePopup.Open<Meta.MoreEnergyPopup>()),
            ("Hoops", static () => TrialHoops.StartAndGreet().Forget()),
            ("Final", static () => TrialHoops.WaitForTheEnd().Forget()),
            ("Picnic", SwitchBoard),
            ("Day", static () => TrialOffers.Pass(24).Forget()),
            ("Category", static () => TrialOffers.ShowCategory()),
        ];
        // One column, 1.8 apart: the first button is at y 7 and the eighth at -5.6.
        foreach (var (i, (label, deed)) in buttons.Index())
            AddButton(label, new(-2, 7 - 1.8f * i, -10), deed);
    }

    private static void SwitchBoard()
    {
        // The event is started only if none is running. A second press just changes boards.
        if (!AdditionalGridEventDataManager.IsEventRunning)
            TrialOffers.StartPicnic();
        if (BasePage.TopPage is MainPage)
        {
            TransitionManager.OpenPage<EventMergePage>();
            return;
        }
        // The main board's container is made current before the page that shows it is opened.
        GameService.SetCurrentGameContainer(GameService.MainContainerId);
        TransitionManager.OpenPage<MainPage>();
    }
}

public sealed class OffersTester : ShortStart
{
    protected override void Begin()
    {
        // Unlocked before the main page opens, so the page finds both features available from its
        // start.
        TrialOffers.Unlock(FeatureNames.OutOfJuiceOffer, FeatureNames.LastChancePopUp);
        TransitionManager.OpenPage<MainPage>();
    }
}
