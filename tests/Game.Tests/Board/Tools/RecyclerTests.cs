/*
 * Feeds tokens to the recycler, takes out the token it rolls and rerolls that token for gems or a
 * video. A thing dropped on it is counted in the save at once, while its holder stays locked until
 * the animation ends. A filled level lets it roll a token, which remains in its saved state until
 * the player takes it from the tooltip. Many tests tap twice, close the page or restart in
 * between, since nothing may be paid, given or lost twice.
 */
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of the shipped recycler, which stands in the first cell. Its levels hold 12, 24 and 48 energy, which tokens bring.</summary>
public class RecyclerTests : ToolTest
{
    private TokenRecycler Recycler => (TokenRecycler)Board.At(0, 0).Token;
    private string Clip => Recycler.GetBelow<SkeletonAnimation>()!.State.GetCurrent(0)!.Clip.Name;
    /// <summary>
    /// Hidden bars are left out, so the number of values also tells how many bars are on show.
    /// </summary>
    private IEnumerable<float> Bars => Recycler.Object.AllBelow<Image>(inactive: false).Where(static i => i.Name is "Bar1" or "Bar2" or "Bar3").Select(static i => MathF.Round(i.FillAmount, 2));
    /// <summary>
    /// Looked up in the save on each use, so it stays valid after a restart. It fails if the board
    /// has no recycler.
    /// </summary>
    private static RecyclerTokenModifier State => (RecyclerTokenModifier)Array.Find(Saved.GetTokens(), static t => t.Type == TokenType.Recycler)!.Modifier!;
    private static string Rolled => $"{State.Token?.Type}{State.Token?.Level}";
    private static TokenRecyclerTooltip? Tooltip => Scene.FindFirst<TokenRecyclerTooltip>();

    /// <summary>
    /// A cup's worth doubles with each level: c3 brings 4, and 4 of 12 is 0.33. c5 brings 16, which
    /// fills the first bar and puts 4 of 24 into the second. c7 brings 64, leaving 28 of 48 for the
    /// third, and c8 overfills them all.
    /// </summary>
    [TestCase("c3", 0, new[] { 0.33f }, "^$")]
    [TestCase("c5", 1, new[] { 1, 0.17f }, "^CoffeeToGo[34]$")]
    [TestCase("c7", 2, new[] { 1, 1, 0.58f }, "^CoffeeToGo[56]$")]
    [TestCase("c8", 3, new[] { 1f, 1, 1 }, "^CoffeeToGo[67]$")]
    public void AThingFillsItsBarsAndItRollsAmongWhatThePlayerCanMake(string thing, int level, float[] bars, string rolled)
    {
        // The player has seen a pie, but not the generator that makes pies.
        Open($"Recycler1 {thing} M4 p3");
        PickUp(1);
        HoverOver(0);
        Assert.That(Clip, Is.EqualTo("TakeInsideOpenDoor"));
        DropOn(0);
        // Level and charge are saved at the drop, before the animation has run.
        Assert.That((Things, State.Level, Recycler.Wrapper.DragEnabled), Is.EqualTo(("CoffeeMachine4 Pie3 Recycler1", level, false)));
        Pass(2);
        Assert.That((Clip, Recycler.Wrapper.DragEnabled), Is.EqualTo((level > 0 ? "IdleAction" : "TakeInsideCloseDoor", true)));
        Assert.That(Bars, Is.EqualTo(bars));

        RestartAndOpen();
        Assert.That(Bars, Is.EqualTo(bars));
        Assert.That(Rolled, Does.Match(rolled));
        Assert.That(Player.Find("Body/Mark") != null, Is.EqualTo(level > 0));
    }

    [TestCase(0, 1, TokenType.Pie)]
    [TestCase(1, 0, TokenType.CoffeeToGo)]
    public void TheRollWeighsWantedChainsByTheLevelReachedWithinTheRangeOfTheOneCompleted(int plain, int wanted, TokenType expected)
    {
        _ = Saved;
        // The two entries carry opposite weights, so reading the wrong one would roll the other
        // token. The recycler has reached level 1 and takes its weights from the second entry, but
        // the spawn range, level 3 alone, from the first, which it has completed.
        TrialTooltips.AddChain(TokenType.Recycler, "{ '$type': 'RecyclerTokenConfig', '_levelParams': ["
            + $"{{ 'MinSpawnLevel': 3, 'MaxSpawnLevel': 3, 'DefaultWeight': {wanted}, 'ModifiedWeight': {plain} }},"
            + $"{{ 'ChargeLevel': 1, 'Capacity': 9, 'DefaultWeight': {plain}, 'ModifiedWeight': {wanted} }}] }}");
        TrialOrders.Add("p6");
        Open("Recycler1 c1 M4 p1");
        // Finds the generator that makes pies and places it on the board, so that pies can be
        // rolled beside cups.
        var bar = ((TokenConfig)TokensConfig.GetConfig(TokenType.Pie, 3)!).Parent!;
        Grid.Spawn(4, 0, TokensConfig.GetConfig(bar.Type, bar.Level), showAnimation: false);
        for (var roll = 0; roll < 8; roll++)
        {
            (State.Level, State.Token) = (1, null);
            // The level and the empty token were just written into the save; reopening makes the
            // board start from them.
            Reopen();
            TapTwice();
            Assert.That(Rolled, Is.EqualTo($"{expected}3"));
        }
    }

    [Test]
    public void AFullOneRefusesAndOtherKindsOnlySwap()
    {
        Open("Recycler1 c8 c1 M3");
        // c8 is worth more than the 84 that the three levels hold together, so nothing more fits
        // and the c1 after it is refused.
        Drag((1, 0), (0, 0));
        Pass(1);
        Drag((2, 0), (0, 0));
        Assert.That(Labels, Does.Contain("Full to the brim!"));
        Drag((3, 0), (0, 0));
        Assert.That((Things, Board.At(3, 0).TokenData.Type), Is.EqualTo(("CoffeeMachine3 CoffeeToGo1 Recycler1", TokenType.Recycler)));
    }

    [TestCase(false)]
    [TestCase(true)]
    public void TwoQuickThingsBothCountOnceWhateverBecomesOfThePage(bool closes)
    {
        Open("Recycler1 c1 c2 c3");
        Drag((1, 0), (0, 0));
        Drag((2, 0), (0, 0));
        if (closes)
            Reopen();
        Pass(0.4);
        // The page that closed has ended the animation, so the recycler is free at once. Otherwise
        // it is still swallowing at 0.4 seconds.
        Assert.That(Recycler.Wrapper.DragEnabled, Is.EqualTo(closes));
        Drag((3, 0), (0, 0));
        Pass(1);

        // The worths 1, 2 and 4 add up to 7, so the drop made during the animation counts as well.
        Assert.That((Things, State.Charges, Recycler.Wrapper.DragEnabled), Is.EqualTo(("Recycler1", 7, true)));
        Assert.That(Scene.FindAll<TokenWrapper>().Count(), Is.EqualTo(1));
    }

    [Test]
    public void AThingWithoutAWorthIsTakenForNothing()
    {
        _ = Saved;
        TrialTooltips.AddChain(TokenType.Recycler, "{ '$type': 'RecyclerTokenConfig', '_levelParams': [{ 'Capacity': 1 }] }");
        Open("Recycler1 c5");
        Drag((1, 0), (0, 0));
        // The cup is gone, yet the charge is 0: with a capacity of 1, even one unit would have
        // raised the level.
        Assert.That((Things, State.Level, State.Charges), Is.EqualTo(("Recycler1", 0, 0)));
    }

    [Test]
    public void WithNothingToRollItAsksForMoreAndTriesAgainAtTheNextTap()
    {
        // There is no generator on the board, so the level fills up but no token can be chosen.
        Open("Recycler1 c5");
        Drag((1, 0), (0, 0));
        Pass(1);
        TapTwice();
        Assert.That((State.Level, Rolled, Offers, Tooltip == null, Player.Find("Container/Bubble") != null), Is.EqualTo((1, "", "", true, true)));
        Assert.That(Scene.FindFirst<CallToActionPopupBubble>()!.Transform.Position.Z, Is.EqualTo(-14), "from the top row it reaches over the edge of the board");

        Grid.Spawn(1, 0, TokensConfig.GetConfig(TokenType.CoffeeMachine, 4), showAnimation: false);
        // The level was kept when the first roll failed, so a tap is enough once a generator has
        // arrived.
        Tap(0, 0);
        Assert.That((Tooltip != null, Offers, Player.Find("Container/Bubble") == null), Is.EqualTo((true, "Main", true)));
    }

    [TestCase(false, "CoffeeMachine4 CoffeeToGo3 Recycler1", "")]
    [TestCase(true, "CoffeeMachine4 Recycler1", "CoffeeToGo3")]
    public void TakingTheTokenEmptiesItOnce(bool isFull, string things, string queued)
    {
        OpenTooltip(isFull);
        // The place is noted beforehand because the button may be gone at the second tap, which
        // must not hand out another cup.
        var button = Player.PlaceOf(Player.Find("Content/Get")!);
        Play(() => Player.Tap(button));
        Play(() => Player.Tap(button));
        Pass(0.4);
        Assert.That((Tooltip == null, IsBlocked, Recycler.Wrapper.DragEnabled), Is.EqualTo((true, false, true)));

        RestartAndOpen();
        Assert.That((Things, Queued, State.Level, Rolled), Is.EqualTo((things, queued, 0, "")));
    }

    [Test]
    public void APageThatClosesBeforeTheThrowLeavesTheTokenInside()
    {
        OpenTooltip();
        Play(() => Player.Tap("Content/Get"));
        // Closes the page after the tap but before the cup is thrown, so it is still in the saved
        // state.
        Reopen();
        Pass(1);
        Assert.That((Things, Rolled, Tooltip == null, IsBlocked), Is.EqualTo(("CoffeeMachine4 Recycler1", "CoffeeToGo3", true, false)));
    }

    /// <summary>
    /// The first tap pays one gem and swaps the cup for the other choice, and the second must not
    /// pay again. Without gems the tooltip closes and the cup stays.
    /// </summary>
    [TestCase(5, 4, "CoffeeToGo4")]
    [TestCase(0, 0, "CoffeeToGo3")]
    public void ARerollIsPaidOnceAndSavedAtOnce(int gems, int left, string rolled)
    {
        Gems = gems;
        OpenTooltip();
        // With no video on offer, the gem button stands alone in the middle.
        Assert.That((Player.Find("Rerolls/Video") == null, Player.Find("Rerolls/Gems")!.Transform.LocalPosition.X), Is.EqualTo((true, 0f)));
        Play(() => Player.Tap("Rerolls/Gems"));
        Play(() => Player.Tap("Rerolls/Gems"));
        Pass(0.6);
        Assert.That(Tooltip != null, Is.EqualTo(gems > 0));

        RestartAndOpen();
        Assert.That((Gems, Rolled), Is.EqualTo((left, rolled)));
    }

    [TestCase(true, "CoffeeToGo4")]
    [TestCase(false, "CoffeeToGo3")]
    public void AVideoRerollsEvenWhenABoxOpensMeanwhile(bool watches, string rolled)
    {
        TrialAds.SwitchOn();
        OpenTooltip();
        Play(() => Player.Tap("Rerolls/Video"));
        Pass(1);
        // The box takes the tooltip's place while the video runs, so the reroll must not depend on
        // the tooltip still being there.
        if (watches)
            TokenInfoMessageBox.Show(TokenType.Pie, 1);
        Play(() => watches ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
        Pass(2);
        Assert.That((Rolled, Tooltip == null, IsBlocked), Is.EqualTo((rolled, watches, false)));
    }

    [Test]
    public void NoRerollIsOfferedWithoutAnotherTokenAndATapBesideCloses()
    {
        _ = Saved;
        // A range of level 3 alone leaves the cup inside as the only candidate.
        TrialTooltips.AddChain(TokenType.Recycler, "{ '$type': 'RecyclerTokenConfig', '_levelParams': [{ 'MinSpawnLevel': 3, 'MaxSpawnLevel': 3 }] }");
        OpenTooltip();
        Assert.That((Tooltip != null, Player.Find("Rerolls") == null), Is.EqualTo((true, true)));

        Tap(6, 8);
        Pass(0.4);
        Assert.That(Tooltip == null);
    }

    /// <summary>
    /// The first tap selects the recycler, and the second acts on it as the selected token.
    /// </summary>
    private void TapTwice()
    {
        Select(0, 0);
        Select(0, 0);
    }

    /// <summary>Opens the tooltip of a recycler that holds a paper cup. Its only other choice is the frappé.</summary>
    private void OpenTooltip(bool isFull = false)
    {
        if (isFull)
            SaveFull("Recycler1 M4");
        else
            TrialBoard.Save("Recycler1 M4");
        (State.Level, State.Token) = (1, TokensConfig.GetConfig(TokenType.CoffeeToGo, 3)!.CreateData());
        // The state can only be set once a row with a recycler has been saved, and must be stored
        // before the board opens and builds its view from it.
        Saved.SaveState();
        OpenSaved();
        Select(0, 0);
        Press("Main");
        Pass(0.4);
    }
}
