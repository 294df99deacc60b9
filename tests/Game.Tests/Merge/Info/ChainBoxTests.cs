/*
 * Checks the box that shows a token's chain of levels, its generator, its yields and a sale. SetUp
 * opens a board whose tokens count as seen; Ask or a tap on the info panel opens the box, and Tap
 * or a button's name acts on it. Read turns a part of the box into a line of text through Cells
 * and Has, so that a layout can be compared as a string, while Asked tells which token the box is
 * about.
 */
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

public sealed class ChainBoxTests : InfoPanelTest
{
    private static TokenInfoMessageBox Box => (TokenInfoMessageBox)BaseMessageBox.Top!;
    private static (TokenType, int) Asked => (Box.ViewParam.Type, Box.ViewParam.Level);

    [SetUp]
    public void OpenTheBoard() => Open("p1 p2 p3 p5 c1");

    private static List<TokenInfoMessageBoxItem> Cells(string place) => Box.AllBelow<TokenInfoMessageBoxItem>().FindAll(cell => IsBelow(cell.Object, place));
    /// <summary>
    /// Climbs from parent to parent up to the root, so depth does not matter. The thing's own name
    /// does not count.
    /// </summary>
    private static bool IsBelow(SceneObject thing, string place) => thing.Parent is { } parent && (parent.Name == place || IsBelow(parent, place));
    private static bool Has(Component cell, string mark) => cell.AllBelow<Image>().Exists(image => image.Name == mark && image.Object.Active);

    /// <summary>The cells in a part of the box: "[2]" is selected, "(2)" grey with its button, "?" unseen, and an arrow stands for itself.</summary>
    private static string Read(string place) => string.Join(' ', Cells(place).Select(static cell =>
        (Has(cell, "Question") ? "?" : Has(cell, "Selection") ? $"[{cell.Param.Level}]" : Has(cell, "Letter") ? $"({cell.Param.Level})" : $"{cell.Param.Level}") + (Has(cell, "Arrow") ? ">" : "")));

    private void Ask(TokenType type, int level)
    {
        BaseMessageBox.CloseLast();
        TokenInfoMessageBox.Show(type, level);
        Pass(1);
    }

    private void Tap(Component thing)
    {
        // The tap goes to a place on the screen, so whatever lies in front receives it, unlike a
        // direct OnClick.
        Play(() => Player.Tap(Player.PlaceOf(thing.Object)));
        Pass(1);
    }

    [Test]
    public void ThePanelsPictureOpensTheChainAndOnlyItsGeneratorLeadsOn()
    {
        Select(1, 0);
        Tap(Panel.TokenInfo.IconButton);
        // The board has no p4, so level 4 is unseen although 5 is known. Cells stand four to a
        // row, and the fourth and eighth end theirs without an arrow.
        Assert.That(Read("Levels"), Is.EqualTo("1> [2]> 3> ? 5> ?> ?> ?"));
        Assert.That((Saved.IsTokenViewed(TokenType.Pie, 4), Saved.IsTokenViewed(TokenType.CoffeeMachine, 5)), Is.EqualTo((false, true)));
        Tap(Cells("Levels")[0]);
        Assert.That(Asked, Is.EqualTo((TokenType.Pie, 2)));

        var generator = Cells("Generator").Single().Get<BaseButton>()!;
        generator.OnClick();
        generator.OnClick();
        Pass(1);
        Assert.That(Asked, Is.EqualTo((TokenType.CoffeeMachine, 5)));
        // Four columns 3.24 apart, and the fifth level alone in the middle of the next row.
        Assert.That(Cells("Levels").Select(static cell => cell.LocalPosition.X), Is.EqualTo([-4.86f, -1.62f, 1.62f, 4.86f, 0]).Within(0.001));
        Tap(Box.BackButton!);
        Assert.That(BaseMessageBox.Top, Is.Null, "the second tap has queued nothing");
    }

    /// <summary>
    /// Level 3 of the generator is still a piece, so level 4 is shown in its place; level 5 is
    /// shown as it is.
    /// </summary>
    [TestCase(3, 4)]
    [TestCase(5, 5)]
    public void TheGeneratorIsThePlayersBestUnlessThatIsAPiece(int best, int shown)
    {
        Saved.TokenUnlocked(TokenType.CoffeeMachine, best);
        Ask(TokenType.CoffeeToGo, 1);
        Assert.That(Cells("Generator").Single().Param.Level, Is.EqualTo(shown));
    }

    [Test]
    public void YieldsStandByRarityThenAsThisLevelsTheNextLevelsAndTheUnseen()
    {
        TrialTooltips.AddKinds();
        Ask(TokenType.CoffeeMachine, 4);
        // Within a rarity come this level's yields, the next level's in brackets, then the unseen.
        // The order starts over at 5, so another rarity has begun there.
        Assert.That(Read("Circles"), Is.EqualTo("1 (2) (1) ? 5 (3) ? ?"));
        var (cells, circles) = (Scene.FindAll<TokenInfoMessageBoxItem>().ToHashSet(), Scene.FindAll<RarityCircle>().ToHashSet());

        Play(() => Player.Tap("Later"));
        Assert.That(TooltipManager.IsShown);
        // The open tooltip takes this tap, and the next one hits an unseen yield, which leads
        // nowhere. With the tooltip gone, the same cell opens its token.
        Tap(Cells("Circles")[1]);
        Tap(Cells("Circles")[3]);
        Assert.That((Asked, TooltipManager.IsShown), Is.EqualTo(((TokenType.CoffeeMachine, 4), false)));
        Tap(Cells("Circles")[1]);
        Assert.That(Asked, Is.EqualTo((TokenType.Pie, 2)));
        // The cells were used before in a box with grey ones. An icon left grey would add a second
        // pair of alpha and material.
        Assert.That(Box.AllBelow<TokenSpriteElement>().Select(static icon => (icon.Icon.Color.A, icon.Icon.Material)).Distinct().Count(), Is.EqualTo(1), "nothing stays grey");

        Ask(TokenType.CoffeeMachine, 4);
        Assert.That(cells.SetEquals(Scene.FindAll<TokenInfoMessageBoxItem>()) && circles.SetEquals(Scene.FindAll<RarityCircle>()), "nothing new is made");
    }

    [Test]
    public void OtherKindsHaveADescriptionAResultTheirOwnYieldsOrNothing()
    {
        TrialTooltips.AddKinds();
        TrialTooltips.AddChain(TokenType.Toast, "{ '$type': 'PiecesTokenConfig', '_nextTokenType': 'Pie' }");
        TrialTooltips.AddChain(TokenType.Purse, "{ '$type': 'ParentConfig', '_childItems': [{ '_item': ['Pie', 3] }] }", "{ '$type': 'TokenConfig' }");
        Ask(TokenType.LevelDownFirework, 1);
        Assert.That(Words("Description/Words"), Is.EqualTo(Localization.Texts.ToolTip.LevelDownFirework));
        Ask(TokenType.Purse, 1);
        Assert.That(Read("Footer"), Is.EqualTo("3"));
        Ask(TokenType.Toast, 1);
        // This chain runs on into Pie, so its second cell belongs to another chain and can be
        // tapped, unlike the levels of the box's own.
        Tap(Cells("Levels")[1]);
        Assert.That(Asked, Is.EqualTo((TokenType.Pie, 1)));
        // The enum has no such value; the box must still open, empty, and close again.
        Ask((TokenType)9999, 1);
        Assert.That((Read("Window"), Player.Find("Description")), Is.EqualTo(("", (SceneObject?)null)));
        Tap(Box.BackButton!);
        Assert.That(BaseMessageBox.Top, Is.Null);
    }

    [Test]
    public void ASeenLevelOnSaleIsBoughtOnceATapUntilItIsSoldOut()
    {
        Gems = 30;
        TrialTooltips.PutOnSale(TokenType.Pie, 4, gems: 12, stock: 2);
        Ask(TokenType.Pie, 1);
        Assert.That(Player.Find("Sale"), Is.Null, "unseen");
        TrialTooltips.PutOnSale(TokenType.Pie, 3, gems: 12, stock: 2);
        Box.UpdateItemsSaleState();
        Box.UpdateItemsSaleState();
        // Counted back from the next refresh, so the watch's fill does not depend on when the test
        // begins.
        Pass((Shop.ShopDataManager.GetNextTokensRefreshTime() - Clock.Now).TotalSeconds - 119.5);
        Assert.That(Player.Find("Watch/TimeLeft")!.Get<Image>()!.FillAmount, Is.EqualTo(0.5).Within(0.01));

        var risen = new HashSet<FloatingReward>();
        foreach (var left in (int[])[18, 6])
        {
            Play(() => Player.Tap("Buy"));
            Pass(0.3);
            // Single needs the reward while it is still rising, hence the short wait. The set ends
            // with one entry, so the same object has served both purchases.
            risen.Add(Scene.FindAll<FloatingReward>().Single());
            Assert.That(Gems, Is.EqualTo(left));
            Pass(1);
        }
        Assert.That((Board.TaskRewardsDataManager.Rewards.Count(), risen.Count, Player.Find("Sale")), Is.EqualTo((2, 1, (SceneObject?)null)));

        TrialTooltips.PutOnSale(TokenType.Pie, 3, gems: 12, stock: 1);
        Box.UpdateItemsSaleState();
        // The 6 gems left do not cover the price of 12, so they stay as they are.
        Tap(Player.Find("Buy")!.Get<BaseButton>()!);
        Assert.That((Gems, BaseMessageBox.Top), Is.EqualTo((6, (BaseMessageBox?)null)), "the box makes way for the shop");
    }
}
