using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>Tests of tokens whose pictures are downloaded. One of them lies on the board, and an order asks for it.</summary>
public class RemotePictureTests : PlayedGameTest
{
    private TrialContent? _content;
    private NotedSource _source = null!;

    protected override GameOptions Options => (_content ??= new()).Options() with { FirstScene = SplashScreen.Address };

    private static GameController Board => GameService.MainGameContainer.GameController!;
    private static TaskListElement Card => Board.Orders.TaskList.TaskListElements.Single(card => card.Data.Id == "o1");
    private static TokenSpriteElement[] Icons => [((Token)Board.At(0, 0).Token).Icon, Card.GetBelow<TaskCell>()!.Icon];

    [TearDown]
    public void RemoveContent()
    {
        Run.Game.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void TheFallbackGivesWayWhenTheDownloadGetsThrough([Values(SourceTrouble.Offline, SourceTrouble.Failing, SourceTrouble.Stalled)] SourceTrouble trouble) => Run.Play(async () =>
    {
        await OpenBoard(trouble);
        await Wait.Until(static () => Icons.All(icon => icon.IsIconShown), Game.Running);
        Assert.That(Icons.Select(icon => icon.IconSprite), Is.All.SameAs(await TokenHelper.LoadDebugIcon()));

        _source.Trouble = SourceTrouble.None;
        await Wait.Seconds(20, Game.Running);
        var shown = Icons.Select(icon => icon.IconSprite).ToList();
        Assert.That(shown, Is.All.SameAs(await TokenHelper.LoadIcon(TokenType.OutdoorGames, 1, Game.Running)).And.All.Not.SameAs(await TokenHelper.LoadDebugIcon()));
    }, limit: 300);

    [Test]
    public void ACellStaysEmptyWhileItsPictureDoesNotComeAndTheOrderIsCollected() => Run.Play(async () =>
    {
        await OpenBoard(SourceTrouble.Stalled);
        Assert.That(Icons.Select(icon => icon.IsIconShown), Is.All.False);
        await Player.Collect(Card.Data);
        await Wait.Seconds(3, Game.Running);
        Assert.That((Data.PlayerDataManager.Bucks, Board.Row(0)), Is.EqualTo((10, "")));
    });

    [Test]
    public void ALatePictureDoesNotReachAnIconThatShowsAnotherByNow([Values(SourceTrouble.Offline, SourceTrouble.Stalled)] SourceTrouble trouble) => Run.Play(async () =>
    {
        await OpenBoard(trouble);
        await Icons[0].LoadIcon(TokenType.Pie, 1);
        _source.Trouble = SourceTrouble.None;
        await Wait.Seconds(20, Game.Running);
        Assert.That(Icons.Select(icon => icon.IconSprite), Is.EqualTo([TokenHelper.ShippedIcon(TokenType.Pie, 1), await TokenHelper.LoadIcon(TokenType.OutdoorGames, 1, Game.Running)]));
    });

    private async Task OpenBoard(SourceTrouble trouble)
    {
        await Reach<MainPage>();
        _source = NotedSource.Install(trouble);
        TriggerEntries.Rise(2);
        TrialBoard.Save("o1");
        TrialOrders.Add("o1");
        await GoToBoard();
    }
}
