/*
 * Drives the one main top bar of a running game and checks which counters and buttons it shows,
 * where and on which layer they stand, and what taps on them do. Most tests call DoShow with a
 * layer, flags for the settings and shop buttons and a list of currencies, play it to its end, and
 * then read the result from the bar's objects or from GetShowedCurrencies. The bar keeps its state
 * from call to call, so within a test the order of Hide, DoShow and the changes to tutorials or
 * settings decides the outcome.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class TopBarTests : CountersTest
{
    private static MainTopBar Bar => MainTopBar.Instance!;
    /// <summary>
    /// The body's scale tells whether the counter can be seen: 1 when shown, 0 when hidden.
    /// </summary>
    private static float BucksSize => Bucks.Object.Find("Body")!.Transform.LocalScale.X;

    /// <summary>
    /// The last value says whether a tap is still answered while another popup is open, which is so
    /// for the stars alone.
    /// </summary>
    [TestCase("BucksBar", "FlowPopup", false)]
    [TestCase("StarsBar", "FlowPopup", true)]
    [TestCase("GemsBar", "ShopPopup", false)]
    [TestCase("ShopButton", "ShopPopup", false)]
    [TestCase("SettingsButton", "SettingsPopup", false)]
    public void ATapClosesBoxesAndAsksForItsPopup(string tapped, string popup, bool alsoOverPopups)
    {
        // Holds for each request whether all message boxes had closed by then. Popups without a template answer with a warning.
        var asked = new List<bool>();
        // A request shows itself either as this rejection in the log or as an opening popup of
        // that name, so both are listened to.
        Log.Written += entry => Note(entry.Text.Contains($"open {popup} rejected", StringComparison.Ordinal));
        BasePopup.OpenStart += opened => Note(opened.Name == popup);
        // The flags bring in the button only when it is the one to be tapped; passing the shown
        // currencies back leaves the counters as they are.
        Run.Play(() => Bar.DoShow(9, tapped == "SettingsButton", tapped == "ShopButton", false, MainTopBar.GetShowedCurrencies()));
        Open<QuestionBox>();
        Run.Play(() => Player.Tap(tapped));
        Rest(2.5);
        // One entry means one request, and true means that the question box had gone before it was
        // made.
        Assert.That(asked, Is.EqualTo([true]));

        BasePopup.CloseAll(null);
        Rest();
        Open<GiftPopup>();
        Run.Play(() => Player.Tap(tapped));
        Rest();
        // The list still holds the first request, so 2 means that the tap over the gift popup was
        // answered and 1 that it was not.
        Assert.That(asked, Has.Count.EqualTo(alsoOverPopups ? 2 : 1));

        void Note(bool isRequest)
        {
            if (isRequest)
                asked.Add(BaseMessageBox.Top == null);
        }
    }

    [Test]
    public void TheLevelBarAnswersOnceARoomIsDone()
    {
        // Both taps are made with the same handler in place, so a count of 1 shows that the tap
        // before the hall was complete went unanswered.
        var taps = 0;
        MainTopBar.LevelBar.Clicked += () => taps++;
        Run.Play(() => Player.Tap("LevelBar"));
        House.HouseDataManager.GetRoomDataManager(House.Room.Hall).Complete();
        Run.Play(() => Player.Tap("LevelBar"));
        Assert.That(taps, Is.EqualTo(1));
    }

    [Test]
    public void ACounterThatComesAloneStandsInTheMiddleUntilOthersCome()
    {
        // The counter's place among the others, to which it must return at the end.
        var place = Bucks.Transform.LocalPosition.X;
        Run.Play(() => Bar.DoShow(9, false, false, false, Currency.Bucks));
        Assert.That(Bucks.Transform.LocalPosition.X, Is.EqualTo(place), "the others have left it alone");
        Bar.Hide();
        Run.Play(() => Bar.DoShow(9, false, false, false, Currency.Bucks));
        // It is the middle of the collider that stands at zero, not the object's own origin: with
        // an offset of 10 the object would stand at -10.
        Assert.That(Bucks.Transform.LocalPosition.X + Bucks.Collider!.Offset.X, Is.Zero);
        Run.Play(() => Bar.DoShow(9, false, false, false, Currency.Bucks, Currency.Gems));
        Assert.That(Bucks.Transform.LocalPosition.X, Is.EqualTo(place));
    }

    /// <summary>
    /// Energy is what the lent place shows and Likes is what it hides, so the two cases would catch
    /// a late return that removes the one or adds the other.
    /// </summary>
    [TestCase(Currency.Energy)]
    [TestCase(Currency.Likes)]
    public void ThePlaceThatTheLevelLendsIsNotReturnedOnAnotherPage(Currency there)
    {
        StartupManager.InitOnLoad();
        Run.Play(() => Bar.LendLevelsPlace());
        Assert.That(MainTopBar.GetShowedCurrencies(), Does.Contain(Currency.Energy).And.Not.Contain(Currency.Likes));
        // This call sets a new list while the place is still lent, and the return after it must
        // leave that list alone.
        Run.Play(() => Bar.DoShow(9, false, false, false, Currency.Bucks, there));
        Run.Play(() => Bar.ReturnLevelsPlace());
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.EquivalentTo([Currency.Bucks, there]));
    }

    [Test]
    public void WhatWasNotTaughtStaysHidden()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Decor);
        TutorialDataManager.RemoveTutorialStep(TutorialId.IntroCartoonStory2);
        Bar.Hide();
        // The call is not awaited, so the checks see what it has settled before a frame passes.
        // Likes is dropped from the list, and the rest come in the bar's order, Bucks before Gems,
        // not in the order asked for.
        Bar.DoShow(9, true, true, false, Currency.Gems, Currency.Likes, Currency.Bucks).Forget();
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.EqualTo([Currency.Bucks, Currency.Gems]));
        Assert.That(Bar.AllBelow<TopBarBaseButton>().Select(b => b.IsShown), Is.All.False);
        Assert.That((MainTopBar.StarsBar.Collider!.Enabled, Bucks.Collider!.Enabled), Is.EqualTo((false, true)));
    }

    /// <summary>
    /// Both buttons are asked for in each flow. Where the shop exists it takes the place and
    /// SettingsButton is missing from the names; Linear differs from Default only by having no
    /// StarsBar.
    /// </summary>
    [TestCase("Default", "LevelBar EnergyBar EventEnergyBar EventExpBar BucksBar GemsBar StarsBar Offers ShopButton")]
    [TestCase("Linear", "LevelBar EnergyBar EventEnergyBar EventExpBar BucksBar GemsBar Offers ShopButton")]
    [TestCase("Mergeless", "SettingsButton")]
    public void TheFlowSaysWhatExistsAndTheShopWinsItsPlace(string flow, string seen)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        // Init must follow the change of flow, since the bar is set up anew from it here.
        MainTopBar.Init();
        Run.Play(() => Bar.DoShow(9, true, true, true, MainTopBarSettings.Default.Currencies));
        Assert.That(string.Join(' ', Bar.Object.Children.Where(c => c.Active).Select(c => c.Name)), Is.EqualTo(seen));
    }

    [TestCase(true, "ShopButton")]
    [TestCase(false, "SettingsButton")]
    public void SwitchedOffAndOnAgainTheButtonThatHadThePlaceComesBack(bool showShop, string button)
    {
        // The bar is shown on the popup layer, yet the button that returns is expected on the page
        // layer.
        Run.Play(() => Bar.DoShow(LayerHelper.Popup, true, showShop, false));
        foreach (var isOn in (bool[])[false, true])
        {
            // Both buttons are switched, though only one had the place; the other must not appear
            // when they are switched on.
            Bar.ToggleShop(isOn);
            Bar.ToggleSettings(isOn);
            // Switching off gets no time to play out, so touch and picture must be gone at once;
            // switching on may take 0.8 seconds.
            Rest(isOn ? 0.8 : 0);
            // A button is in reach if it can be touched or seen, so a hidden one needs both a
            // disabled collider and an image without size.
            var inReach = Bar.AllBelow<TopBarBaseButton>(inactive: false).Where(b => b.GetBelow<BoxCollider2D>()!.Enabled || b.GetBelow<Image>()!.Transform.WorldScale.X > 0);
            Assert.That(inReach.Select(b => (b.Name, b.Object.Layer)), isOn ? Is.EqualTo([(button, LayerHelper.Page)]) : Is.Empty);
        }
    }

    [Test]
    public void ALessonCanShowTheStarsBeforeTheyAreTaught()
    {
        TrialLessons.ForgetAll();
        Bar.Hide();
        // With the lessons forgotten, none of the four currencies asked for appears, which makes
        // the forced stars below the only counter.
        Run.Play(() => Bar.DoShow(9, false, false, false, Currency.Gems, Currency.Bucks, Currency.Stars, Currency.Energy));
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.Empty);
        Run.Play(() => MainTopBar.StarsBar.DoShowForce());
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.EqualTo([Currency.Stars]));
        Assert.That(MainTopBar.StarsBar.Object.Find("Body")!.Transform.LocalScale.X, Is.EqualTo(1));
    }

    [Test]
    public void ACurtainHidesAllButTheShop()
    {
        Run.Play(() => Fade.ShowRegular(0.5f));
        Assert.That((MainTopBar.GetShowedCurrencies().Length, BucksSize, MainTopBar.ShopButton.IsShown), Is.EqualTo((0, 0f, true)));
        // Only the shop button follows to layer 11 while the curtain is up; the bar itself stays
        // on 9.
        Run.Play(() => Bar.ChangeLayer(11));
        Assert.That((TopBar, MainTopBar.ShopButton.Object.Layer), Is.EqualTo((9, 11)));
    }

    /// <summary>
    /// The first call is always a move to layer 11. A later "show" or "hide" of the counter also
    /// ends that move, so the bar is back on 9, while "change 13" takes it to 13.
    /// </summary>
    [TestCase(0f, "change 9", 9, 1)]
    [TestCase(0f, "change 13", 13, 1)]
    [TestCase(0f, "show", 9, 1)]
    [TestCase(0.3f, "show", 9, 1)]
    [TestCase(0.3f, "change 9", 9, 1)]
    [TestCase(0f, "hide", 9, 0)]
    public void OfCallsThatOverlapTheLastDecides(float delay, string second, int layer, int size)
    {
        // Left running on purpose: three frames later the second call overlaps it, or meets it
        // still in its delay of 0.3 seconds.
        var first = Bar.ChangeLayer(11, delay);
        Run.Step(3);
        Run.Play(() => second switch { "show" => Bucks.DoShow(), "hide" => Bucks.DoHide(), _ => Bar.ChangeLayer(second == "change 9" ? 9 : 13) });
        Rest();
        // The overtaken call must end as a success, neither cancelled nor left hanging, because
        // callers may await it.
        Assert.That((TopBar, BucksSize, first.IsCompletedSuccessfully), Is.EqualTo((layer, (float)size, true)));
        // No camera may be left with a request to render from either call.
        Assert.That(CameraManager.CameraRenderRequest.Values, Is.All.Empty);
    }

    [Test]
    public void PlusesGoUntilTheNextPopupHasClosed()
    {
        // Collected before they are hidden, so the same objects are checked afterwards; the check
        // for a list that is not empty keeps the others from passing on nothing.
        var pluses = Bar.AllBelow<TopBarPlus>();
        Bar.HidePluses();
        Open<GiftPopup>();
        Assert.That(pluses.Select(p => p.Transform.LocalScale.X), Is.Not.Empty.And.All.Zero);
        Close<GiftPopup>();
        Assert.That(pluses.Select(p => p.Transform.LocalScale.X), Is.All.EqualTo(1));

        // Without its unlock entry the shop category gives the counter no plus, and that holds
        // before the unawaited show has played.
        FeaturesUnlockConfig.TriggersData.Remove(FeatureNames.BucksShopCategory);
        Bucks.DoShow().Forget();
        Assert.That(Bucks.GetBelow<TopBarPlus>(inactive: false), Is.Null);
    }

    [Test]
    public void AConfiguredRewardIsCountedWithoutBeingToldTo()
    {
        // The update type None asks for no change of the bar, but the counter still goes from 100
        // to 105.
        new RewardConfig { Currency = new() { Currency = Currency.Bucks, Amount = 5 } }.Apply(GamePlacement.Setup, CurrencyBarUpdateType.None);
        Rest();
        Assert.That(Shown, Is.EqualTo("105"));
    }
}
