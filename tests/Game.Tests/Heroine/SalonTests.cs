/*
 * Plays through the page where Nola's looks are tried and bought, tapping as a player would. Enter
 * opens the page from the main page, Try taps a card so that the look is only shown, and Take also
 * taps the button on that card. Results are read from the panel, from the saved selection and from
 * the figure in the house. The waits between taps give animations and the camera time to finish,
 * so they belong to the steps.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;
using Lumora.Scenes;
using static Lumora.Heroine.SkinCategory;

namespace Lumora.Tests;

public class SalonTests : PlayedGameTest
{
    /// <summary>
    /// Looked up at each use, and only usable while the page exists.
    /// </summary>
    private static SkinShopPanel Panel => BasePage.GetPage<SkinsPage>()!.Panel;
    private static IEnumerable<string> Cards => Panel.ListView.Placeholders.Select(static slot => NameOf(slot.Data.Skin));
    private static float Zoom => CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!.ZoomFactor;

    /// <summary>
    /// Gives Duck for Costumes/Duck. Without a slash the search gives -1, so the whole text is
    /// kept.
    /// </summary>
    private static string NameOf(string skin) => skin[(skin.LastIndexOf('/') + 1)..];
    private static string Saved(SkinCategory category) => NameOf(SkinDataManager.GetSkinsDataManager(category).SelectedSkin!);
    private static ShopElementPlaceholder Slot(string name) => Panel.ListView.Placeholders.First(slot => NameOf(slot.Data.Skin) == name);

    /// <summary>
    /// Compares only the top slot, which is enough to tell outfits apart; false while the skin is
    /// not loaded.
    /// </summary>
    private static bool Wears(string outfit)
    {
        var nola = HouseManager.Girl.NolaView.Skeleton.Skeleton;
        var top = nola.FindSlot("top")!.Data.Index;
        return nola.Data.FindSkin("Costumes/" + outfit) is { } skin && nola.Skin!.Get(top, "top") == skin.Get(top, "top");
    }

    [Test]
    public void ALookIsTriedBoughtOnceAndStillWornAfterARestart()
    {
        Run.Play(async () =>
        {
            await Enter();
            Assert.That(Cards.Take(4), Is.EqualTo(["Blouse", "Uniform", "Cardigan", "Dungarees"]));
            await Take("Dungarees");
            Assert.That((Wears("Dungarees"), Saved(Suit), PlayerDataManager.Likes), Is.EqualTo((true, "Blouse", 0)), "without the money it is only tried");

            Give(100);
            await Take("Dungarees");
            await Take("Blouse");
            await Take("Dungarees");
            // Dungarees is taken twice but paid for once: 100 - 60 = 40. The 20 likes come only
            // once too.
            Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Likes, Saved(Suit)), Is.EqualTo((40, 20, "Dungarees")));
            Assert.That(Panel.CurrentItem, Is.SameAs(Slot("Dungarees")).And.SameAs(Panel.SelectedItem));

            await Take("Cardigan");
            // Cardigan costs nothing and still brings 20 likes.
            Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Likes), Is.EqualTo((40, 40)));
            // Uniform is only tried, so leaving the page has to bring back Cardigan, the last look
            // taken.
            await Try("Uniform");
            await Player.Tap("HomeButton");
            await Wait.Seconds(1, Game.Running);
            Assert.That(Wears("Cardigan"));
        });
        Restart();
        Run.Play(async () =>
        {
            await Wait.Until(static () => BasePage.TopPage is MainPage, Game.Running);
            await Wait.Seconds(1, Game.Running);
            Assert.That(Wears("Cardigan"));
        });
    }

    [Test]
    public void HerFeetStayAboveTheTabsWhenTheWindowChangesItsShape([Values(800, 1067)] int height) => Run.Play(async () =>
    {
        await Enter();
        Player.Resize(600, height);
        await Wait.Seconds(1, Game.Running);
        Assert.That(HouseManager.Girl.NolaView.Transform.Position.Y, Is.GreaterThan(Panel.TabButtons[0].Transform.Position.Y + 0.4f));
        await GoHome();
        await Wait.Seconds(1, Game.Running);
        // The limit follows the height of the window: about -7.7 for 800 and -11.2 for 1067.
        Assert.That(HouseManager.Girl.NolaView.Transform.Position.Y, Is.GreaterThan(3 - 8f * height / 600), "and above the menu");
    });

    [Test]
    public void AnotherTabBringsTheWornLookBackAndTheCameraAlwaysEndsWhereItBegan([Values] bool leavesFromTheWardrobe) => Run.Play(async () =>
    {
        await Enter();
        await Try("Cardigan");
        Assert.That(Zoom, Is.EqualTo(1));
        // Changing the tab drops the Cardigan that was only tried.
        await Player.Tap("Salon");
        Assert.That(Wears("Blouse"));
        // Waits for the camera to finish its way to the close-up.
        await Wait.Seconds(1.1, Game.Running);
        Assert.That((Zoom, Cards.First()), Is.EqualTo((1.75f, "Long")));

        // She is left either in the close-up or after it was undone, and the zoom has to end at 1
        // both ways.
        if (leavesFromTheWardrobe)
            await Player.Tap("Wardrobe");
        await GoHome();
        await Wait.Seconds(0.6, Game.Running);
        Assert.That(Zoom, Is.EqualTo(1));
    });

    [Test]
    public void TheCloseUpFindsHerBesideTheMiddleOfARoom() => Run.Play(async () =>
    {
        await Enter();
        var camera = CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!.Transform;
        // Both places are moved to the same spot, so the stick she stands at makes no difference.
        Json.Overwrite(HouseView.Instance!.CurrentRoom, """{ "_girlPositions": [[3, 0], [3, 0]] }""");
        HouseView.Instance.MoveGirlTo(HouseManager.CurrentRoom, HouseManager.CurrentStickIndex);
        await Player.Tap("Salon");
        await Wait.Seconds(1.1, Game.Running);
        // Not.Zero makes sure that she really stands aside; with both at 0 the comparison would
        // hold without any camera movement.
        Assert.That(camera.Position.X, Is.EqualTo(HouseManager.Girl.Position.X).Within(0.01f).And.Not.Zero);
        await GoHome();
        await Wait.Seconds(0.6, Game.Running);
        Assert.That(camera.LocalPosition.X, Is.Zero);
    });

    [Test]
    public void HerHatIsOffOnlyWhileSheIsInTheSalon() => Run.Play(async () =>
    {
        await Enter();
        var hat = HouseManager.Girl.NolaView.Skeleton.Skeleton.FindSlot("hat")!;
        await Player.Tap("Salon");
        await Try("Bob");
        // The hat is hidden by its tint and stays in its slot, so a hairstyle tried on cannot
        // bring it back.
        Assert.That(hat.Color, Is.EqualTo(Color.Clear));
        await Player.Tap("Wardrobe");
        Assert.That(hat.Color, Is.EqualTo(Color.White));
        await Player.Tap("Salon");
        // Leaving straight from the Salon has to restore the hat as well, without passing through
        // the Wardrobe.
        await GoHome();
        Assert.That(hat.Color, Is.EqualTo(Color.White));
    });

    [Test]
    public void AVideoGivesItsLookWithoutLikesAndOnlyWhenWatchedToTheEnd() => Run.Play(async () =>
    {
        await Enter();
        TrialAds.SwitchOn();
        await Player.Tap("Salon");
        await Take("Bob");
        await Player.See("Sheet/Leave");
        await Wait.Seconds(1, Game.Running);
        // Broken off before the end, so the player is told that there is no video and nothing is
        // saved.
        await TrialAds.Leave(Player);
        await Player.See(Localization.Texts.Common.VideoNotAvailable);
        Assert.That(Saved(Hair), Is.EqualTo("Long"));

        await Wait.Seconds(3, Game.Running);
        await Take("Bob");
        List<string> putOn = [];
        // Subscribed after the try, so the list holds only what the watched video puts on.
        NolaViewController.SkinApplied += putOn.Add;
        await TrialAds.Watch(Player);
        await Wait.Until(static () => Saved(Hair) == "Bob", Game.Running);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(putOn.Select(NameOf), Is.EqualTo(["Bob"]), "once more, though it was being tried");
        Assert.That(PlayerDataManager.Likes, Is.Zero);
    });

    [Test]
    public void ALevelLockLeadsToTheFlowPopupAndAStorysLookToNothing() => Run.Play(async () =>
    {
        // Owned without being worn, so Tennis can be put on later without money.
        SkinDataManager.Purchase(Suit, "Costumes/Tennis", Online.SourceType.Free);
        await Enter();
        await Try("Baker");
        // The tap on Baker opens no popup, unlike the one on Sequins below.
        Assert.That(BasePopup.Top, Is.Null);

        await Player.Tap("Suits/Sport");
        await Take("Tennis");
        await Player.Tap("Suits/Casual");
        // Tennis is worn but not listed under Casual, so no card there is the current one.
        Assert.That((Panel.CurrentItem, Wears("Tennis")), Is.EqualTo(((ShopElementPlaceholder?)null, true)), "the blouse has lost its mark");

        await Player.Tap("Suits/All");
        Assert.That((Cards.Count(), Cards.First(), Panel.CurrentItem), Is.EqualTo((24, "Tennis", (ShopElementPlaceholder?)null)));
        await Try("Sequins");
        Assert.That(Panel.ListView.Placeholders.Count(static slot => slot.Element != null), Is.InRange(4, 6), "only what is on screen has a card");
        // Sequins is locked by level, and trying it opens the popup that names level 4.
        Assert.That(((FlowPopup)BasePopup.Top!).ViewParam, Has.Property("RequiredLevel").EqualTo(4));

        // The popup is closed only once it has fully opened.
        await Wait.Until(static () => BasePopup.Top is { ViewState: ViewState.Opened }, Game.Running);
        BasePopup.Top!.Close();
        await Wait.Seconds(1, Game.Running);
        await Player.Tap(Player.PlaceOf(Slot("Sequins").Element!.Button!.Object));
        await Wait.Seconds(0.4, Game.Running);
        Assert.That(BasePopup.Top, Is.Null, "the lock itself only announces the tap");
    });

    [Test]
    public void NewLooksAreMarkedUntilTriedOrUntilTheirTabIsLeft([Values] bool areMarksOn) => Run.Play(async () =>
    {
        ItemNotificationManager.NotificationsEnabled = areMarksOn;
        await Enter();
        await Try("Cardigan");
        // Trying a look removes its own mark and leaves the others alone.
        Assert.That((Slot("Cardigan").Data.IsNew, Slot("Dungarees").Data.IsNew), Is.EqualTo((false, areMarksOn)));
        await Player.Tap("Salon");
        // Dungarees was never tried; leaving its tab was enough to remove the mark, while Bun in
        // the new tab still has one.
        Assert.That((SkinManager.IsSkinNew(Suit, "Costumes/Dungarees"), Slot("Bun").Data.IsNew), Is.EqualTo((false, areMarksOn)));
    });

    private static void Give(int bucks) => PlayerDataManager.Receive(bucks, Currency.Bucks, GamePlacement.SkinPage, CurrencyBarUpdateType.ApplyInstantly);

    /// <summary>
    /// The look feature is unlocked first; going to the board and back then shows the main page
    /// anew before its look button is tapped.
    /// </summary>
    private async Task Enter()
    {
        await Reach<MainPage>();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Look);
        await GoToBoard();
        await GoHome();
        await Wait.Seconds(1, Game.Running);
        await Player.Tap(Player.PlaceOf(BasePage.GetPage<MainPage>()!.LookButton.Object));
        await Reach<SkinsPage>();
    }

    private async Task Try(string name)
    {
        // Only slots on screen have a card, so the slot is brought to the middle before anything
        // is tapped.
        Panel.ListView.Show(Panel.ListView.Items.IndexOf(Slot(name)), ListView.AnchorPosition.Center);
        await Wait.Seconds(0.1, Game.Running);
        await Player.Tap(Player.PlaceOf(Slot(name).Object));
        await Wait.Seconds(0.4, Game.Running);
    }

    /// <summary>
    /// Relies on Try having scrolled the slot into view; otherwise Element would be null. What the
    /// button does depends on the item: buy, put on or start a video.
    /// </summary>
    private async Task Take(string name)
    {
        await Try(name);
        await Player.Tap(Player.PlaceOf(Slot(name).Element!.Button!.Object));
        await Wait.Seconds(0.4, Game.Running);
    }
}
