/*
 * Plays the merge page with its info panel: the locks of a first start, the room between panel,
 * sort and home buttons, and the Bucks bar after a sale. Saved boards and settings must be in
 * place before GoToBoard.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public class PanelOnThePageTests : PlayedGameTest
{
    private static GameController Board => GameService.MainGameContainer.GameController!;

    [Test]
    public void AFirstStartLocksTheLowerHalf() => Run.Play(async () =>
    {
        await GoToBoard();
        Assert.That(Board.Grid.Locks, Has.Count.EqualTo(6));
    });

    [Test]
    public void ThePanelLeavesHomeFreeAndItsPictureAsksForTheChain([Values] bool hasStorage) => Run.Play(async () =>
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_enableStorage": {{(hasStorage ? "true" : "false")}} }""");
        await GoToBoard();
        await Player.TapCell(3, 4);
        await Wait.Seconds(0.5, Game.Running);
        var (panel, home) = (Player.Find("InfoPanel/Back")!.Get<Renderer>()!.Bounds, Player.Find("HomeButton")!.Transform.Position);
        // Measures from the home button's centre to the panel's nearer edge, on whichever side the
        // button stands.
        Assert.That(MathF.Abs(home.X - panel.Center.X) - panel.Size.X / 2, Is.GreaterThan(0.7));
        var (sort, way) = (Board.SortButton.BoxCollider!.Bounds, Player.Find("HomeButton")!.Get<BoxCollider2D>()!.Bounds);
        // Half the sum of both heights is the distance at which the touch areas just meet, so they
        // may overlap by 0.1 at most. With storage this isn't checked.
        Assert.That(hasStorage || sort.Center.Y - way.Center.Y > (sort.Size.Y + way.Size.Y) / 2 - 0.1, "a tap for home must not pay for a sort");
        await Player.Tap("Token/Chain");
        await Player.See("Levels");
    });

    [Test]
    public void TheBarFollowsASaleAndAnUndoWhileItsCoinsStillFly([Values] bool isUndone) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        TrialBoard.Save("p8");
        PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.Apply);
        await GoToBoard();
        await Player.TapCell(0, 0);
        await Wait.Seconds(0.4, Game.Running);
        await Player.Tap("Main/Button");
        await Player.See("Undo/Button");
        // A tap before that would be the second half of a double click.
        await Wait.Seconds(0.3, Game.Running);
        if (isUndone)
            await Player.Tap("Undo/Button");
        await Wait.Seconds(4, Game.Running);
        // The sale brings 64 on top of the 100. Undone, the bar must end at 100 even though the
        // coins were still on their way when the undo was tapped.
        Assert.That(MainTopBar.BucksBar.AllBelow<Text>().Select(static text => text.Value), Has.Member(isUndone ? "100" : "164"));
    });
}
