/*
 * Plays a whole game with ads switched on and follows them from the pages where they arise. The
 * first test moves the clock to see when an interstitial holds up the way to the board, the second
 * watches a video for a cell in a web and reads the reports that follow. In both, AdsAvailable is
 * set before the main page is reached.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests ads in a whole game, with the providers and pauses that players have.</summary>
public class PlayedAdsTests : PlayedGameTest
{
    [Test]
    public void AnInterstitialComesOnlyAfterTheFirstHourAndTheBoardWaitsForIt() => Run.Play(async () =>
    {
        PellkitBridge.AdsAvailable = true;
        await Reach<MainPage>();
        // The popup with the daily gift would open at home otherwise.
        Lumora.Data.GameConfig.DailyRewardsConfig.DailyRewards.Clear();
        TriggerEntries.Rise(6);
        // The limit of 700 seconds for this test has to stay above this wait.
        await Wait.Seconds(601, Game.Running);
        // This visit finishes without a tap on Continue, so no ad holds it up yet.
        await GoToBoard();
        await GoHome();

        Player.SetDate(Clock.UtcNow.AddHours(1));
        // The way is deliberately not awaited here: it ends only after Continue is tapped below,
        // so awaiting it now would hang.
        var way = GoToBoard();
        await Wait.Seconds(5, Game.Running);
        Assert.That((TrialAds.OnScreen != null, way.IsCompleted), Is.EqualTo((true, false)));
        await Player.Tap(Texts.Common.Continue);
        await way;
        await GoHome();
        // A second visit straight after the ad must finish with no tap at all.
        await GoToBoard();
    }, limit: 700);

    [Test]
    public void AVideoFreesAWebAndOnlyReportsFromTheBoardNameIt() => Run.Play(async () =>
    {
        PellkitBridge.AdsAvailable = true;
        await Reach<MainPage>();
        TrialBoard.Save("(c2)");
        await GoToBoard();
        var board = GameService.MainGameContainer.GameController!;
        board.At(0, 0).Token.GetInfoPanelParams()!.AdsButtonParams!.ClickCallback();
        await TrialAds.Watch(Player);
        await Wait.Seconds(1, Game.Running);
        // The drag proves the web is gone: the item leaves the first cell, and the row reads ".
        // c2".
        await Player.DragCell((0, 0), (1, 0));
        Assert.That(board.Row(0), Is.EqualTo(". c2"));

        var offer = PKBridgeManager.Instance.Native.Reports.InMemory.First(r => r.Method.StartsWith("trackRewardedOffer"));
        Assert.That((string)offer["extra"]!, Does.Contain("\"field_id\":\"Main\""));
        await GoHome();
        // Once the player is home, the context names no field any more.
        Assert.That(Analytics.Context, Does.Contain("\"field_id\":\"None\""));
    });
}
