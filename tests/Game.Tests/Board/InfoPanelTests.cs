/*
 * Checks the panel that describes the selected token and offers its actions, such as selling,
 * removing, unlocking or skipping a recharge. A test lays out a row of tokens, selects one and
 * compares the panel's words and the list of visible offers with what is expected. Later tests
 * press the buttons and look at the row, the money and the save. Rows use a short notation in
 * which brackets mark a token under a web.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

public class InfoPanelTests : InfoPanelTest
{
    [Test]
    public void ItOpensForATokenChangesAtOnceAndClosesOnAnEmptyCell()
    {
        Open("p4 c1");
        var hidden = 0;
        Panel.Hidden += () => hidden++;
        Assert.That(Panel.Object.Active, Is.False);
        Select(0, 0);
        Assert.That((Words("Plain/Name"), Words("Plain/Level"), Words("Main/Title"), Panel.Button.Text.Value), Is.EqualTo((TokenHelper.Name((TokenType.Pie, 4)), "Level 4", "Sell", "+4")));

        // Moving from one token to another swaps the contents at full scale, with no second
        // opening. On an empty cell IsShown falls at once, but the object stays active until the
        // hiding has played out, and only then is Hidden raised.
        Tap(1, 0);
        Assert.That((Words("Plain/Level"), Offers, Panel.Transform.LocalScale.X), Is.EqualTo(("Level 1", "Remove", 1f)));
        Tap(3, 3);
        Assert.That((Panel.IsShown, Panel.Object.Active, hidden), Is.EqualTo((false, true, 0)));
        Pass(0.3);
        Assert.That((Panel.Object.Active, hidden), Is.EqualTo((false, 1)));
    }

    /// <summary>
    /// The panel is deselected one frame into its showing, which must jump to full scale before it
    /// hides. It is then selected again halfway through the hiding, so Hidden must never be raised,
    /// as listeners would take the panel for gone.
    /// </summary>
    [Test]
    public void ASelectionWhileItHidesKeepsItAndAHideWhileItShowsEndsIt()
    {
        Open("p4");
        var hidden = 0;
        Panel.Hidden += () => hidden++;
        Board.SelectedToken = Board.At(0, 0);
        Run.Step();
        Board.SelectedToken = null;
        Assert.That(Panel.Transform.LocalScale.X, Is.EqualTo(1).Within(0.001), "the showing is completed first");
        Pass(0.15);
        Board.SelectedToken = Board.At(0, 0);
        Pass(0.6);
        Assert.That((Offers, hidden, Panel.Transform.LocalScale.X), Is.EqualTo(("Main", 0, 1f)));
    }

    /// <summary>
    /// A webbed token has a different layout, with the web's picture, no plain name and a faded
    /// icon. A video is offered for the webbed c3 but not for the webbed p6, even with ads switched
    /// on.
    /// </summary>
    [TestCase("P2", "")]
    [TestCase("c1", "Remove")]
    [TestCase("c2", "Main")]
    [TestCase("(c3)", "Video Main")]
    [TestCase("(p6)", "Main")]
    public void ItOffersWhatTheTokenAllows(string token, string offers)
    {
        TrialAds.SwitchOn();
        Open(token);
        Select(0, 0);
        var isWebbed = token[0] == '(';
        Assert.That((Offers, Player.Find("Slot/Web") != null, Player.Find("Plain/Name") == null), Is.EqualTo((offers, isWebbed, isWebbed)));
        Assert.That(Panel.TokenInfo.Icon.Icon.Color.A, Is.EqualTo(isWebbed ? 0.65f : 1).Within(0.01));
    }

    /// <summary>
    /// The level is written straight into the save because no row of ordinary tokens would hold it.
    /// The panel must still name the level, but has nothing to offer.
    /// </summary>
    [Test]
    public void ATokenThatTheCatalogueHasLostStillGetsItsPanel()
    {
        Saved.SaveField([new TokenData { Type = TokenType.Pie, Level = 40 }]);
        OpenSaved();
        Run.Play(() => Player.TapCell(0, 0));
        Run.Step(30);
        Assert.That((Words("Plain/Level"), Offers), Is.EqualTo(("Level 40", "")));
    }

    [Test]
    public void AMergeShowsWhatHasComeOfIt()
    {
        Open("c1 c1");
        Drag((0, 0), (1, 0));
        Pass(1);
        Assert.That((Words("Plain/Level"), Offers), Is.EqualTo(("Level 2", "Main")));
    }

    /// <summary>
    /// The skip costs 2 gems at first and 1 after 35 seconds, while the video offer is not reported
    /// again. With the pie selected, two seconds pass to show that the waiting machine does not
    /// write its time over the pie's title.
    /// </summary>
    [Test]
    public void OnlyTheSelectedGeneratorWritesItsCountdownAndItsPriceFalls()
    {
        TrialAds.SwitchOn();
        OpenEmpty("M5 p4");
        Select(0, 0);
        var (time, price) = (Words("Main/Title"), Panel.Button.Text.Value);
        Assert.That((Offers, price), Is.EqualTo(("Video Main", "2")));
        var reports = Reported.Count();
        Pass(35);
        Assert.That(Reported.Count(), Is.EqualTo(reports), "the video has been offered once");
        Assert.That((Words("Main/Title") != time, Panel.Button.Text.Value), Is.EqualTo((true, "1")));

        Select(1, 0);
        Pass(2);
        Assert.That((Words("Main/Title"), Offers, Panel.AdsCallback), Is.EqualTo((Texts.Common.Sell, "Main", (Action?)null)));
        Select(0, 0);
        Pass(25);
        Assert.That(Offers, Is.Empty, "it has recharged");
    }

    /// <summary>
    /// Two machines make the selected one spare, and the overwritten settings allow its sale for 7.
    /// The main button keeps its usual offer, so the sale needs the additional one, and the panel
    /// then offers to undo it.
    /// </summary>
    [Test]
    public void InTheLinearFlowASecondButtonSellsASpareGeneratorThatWaits()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        OpenEmpty("M5 M5");
        var config = TokensConfig.GetConfig(TokenType.CoffeeMachine, 5)!;
        Json.Overwrite(config, """{ "_canBeSold": true, "_sellingPrice": 7 }""");
        Select(0, 0);
        Assert.That(Offers, Is.EqualTo("Additional Main"));
        Press("Additional");
        Pass(2);
        Assert.That((Board.Row(0), Bucks, Offers), Is.EqualTo((". M5", 7, "Undo")));
    }

    /// <summary>
    /// The price is 2 gems, so 5 leave 3, while 1 is too little and stays untouched. Reading after
    /// Restart proves that both payment and charges reached the save.
    /// </summary>
    [TestCase(5, 3, true)]
    [TestCase(1, 1, false)]
    public void ASkipCostsTheGemsShownOrNothingHappens(int gems, int left, bool isSkipped)
    {
        Gems = gems;
        OpenEmpty("M5");
        Select(0, 0);
        Press("Main");
        Assert.That(Panel.Button.IsEnabled);
        Restart();
        Assert.That((Gems, ((ParentTokenModifier)Saved.GetTokens()[0].Modifier!).ChargesLeft > 0), Is.EqualTo((left, isSkipped)));
    }

    [Test]
    public void ASkipByVideoIsFreeAndCounted()
    {
        TrialAds.SwitchOn();
        Gems = 5;
        OpenEmpty("M5");
        Select(0, 0);
        Press("Video");
        Play(() => TrialAds.Watch(Player));
        Pass(2);
        Assert.That((Gems, ((TokenParent)Board.At(0, 0).Token).HasCharges, Saved.ParentRechargeRewardData.AdRechargeDayLimit), Is.EqualTo((5, true, 2)));
    }

    /// <summary>
    /// The button's place is taken before the first tap, because the panel closes with it. The
    /// second tap hits the same spot; paying twice would leave 6 gems instead of 8.
    /// </summary>
    [Test]
    public void AWebIsPaidForOnceHoweverOftenItsButtonIsHit()
    {
        Gems = 10;
        Open("(c3)");
        Select(0, 0);
        var place = Player.PlaceOf(Panel.Button.Object);
        Play(() => Player.Tap(place));
        Play(() => Player.Tap(place));
        Assert.That((Board.Row(0), Gems, Panel.IsShown), Is.EqualTo(("c3", 8, false)));
    }

    /// <summary>
    /// The free p3 satisfies a demand for level 3, while the c3 does not count because it is under
    /// a web. The pie is asked for again at the end to show that the reused cell regains its tick.
    /// </summary>
    [Test]
    public void ADemandIsTickedWhileTheBoardHoldsTheTokenFree()
    {
        Open("P2 p3 (c3)");
        Select(0, 0);
        var flow = Panel.GetBelow<TokenInfoRansomFlow>(inactive: true)!;
        foreach (var (type, isThere) in ((TokenType, bool)[])[(TokenType.Pie, true), (TokenType.CoffeeToGo, false), (TokenType.Pie, true)])
        {
            flow.Set(new() { Title = Texts.Common.Unlock, TargetData = new() { TokenType = type, Level = 3 } });
            var cell = flow.GetBelow<TaskCell>()!;
            Assert.That((Offers, cell.Data.TokenType, cell.IsChecked), Is.EqualTo(("Ransom", type, isThere)));
        }
    }
}
