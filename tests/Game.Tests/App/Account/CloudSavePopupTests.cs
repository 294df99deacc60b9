/*
 * Plays the choice between the local game and a better save on the server, and follows a changed
 * name to the server. The first two tests store that save before the run and wait for the popup to
 * open by itself; they then tap an answer and check what was kept, in one case after a restart.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

public class CloudSavePopupTests : ServedGameTest
{
    [Test]
    public void AFailedDownloadChangesNothingAndASecondOneEndsTheRunOnTheServersSave()
    {
        StoreBetterSave();
        Run.Play(async () =>
        {
            await SeeTheOffer();
            Assert.That(BasePopup.Top!.AllBelow<Text>(inactive: false).Select(static text => text.Value), Does.Contain("120").And.Contain("35"));
            // Only reads of the storage fail, with status 503; null lets other requests through.
            Server.Trouble = static line => line.StartsWith("GET storage") ? 503 : null;
            ExpectedErrors.Add("[Cloud Save]");
            await Player.Tap("Take");
            await Player.See("Spinner");
            // Escape during the download must neither quit the game nor close the popup, which
            // offers its choice again after the failure.
            Player.Press(Key.Escape);
            await Player.See("Again", 60);
            Assert.That((Application.IsQuitAsked, Player.Find("Keep") != null), Is.EqualTo((false, true)));

            Server.Trouble = null;
            await Player.Tap("Again");
            await Wait.Until(static () => Application.IsQuitAsked, Game.Running);
            // A change made after the quit was asked for must not be saved over the download:
            // after the restart the gems are 35, not 1.
            PlayerDataManager.Set(1, Currency.Gems, CurrencyBarUpdateType.None);
        });
        Restart();
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Likes), Is.EqualTo((35, 300)));
    }

    [Test]
    public void KeepingThisGameClosesThePopupAndReplacesTheServersSave()
    {
        StoreBetterSave();
        Run.Play(async () =>
        {
            await SeeTheOffer();
            await Player.Tap("Keep");
            await Reach<MainPage>();
            await Wait.Until(() => Server.Writes.Count > 0, Game.Running);
            // Gives further writes time to arrive before the stored save is read. This game has no
            // likes, so zero means that its own save won.
            await Wait.Seconds(1, Game.Running);
        });
        Assert.That(Server.Stored<PlayerData>("PlayerData")!.Likes, Is.Zero);
    }

    [Test]
    public void TheServerGetsTheNameThatWasTyped() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await Wait.Until(static () => BackendManager.Authenticated, Game.Running);
        BaseMessageBox.Open<ChangeNameMessageBox>();
        await Wait.Seconds(1, Game.Running);
        BaseMessageBox.Get<ChangeNameMessageBox>()!.InputField.Value = "Jo";
        await Player.Tap("Ok");
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        // Single also demands that the name is sent just once. The leaderboard record has to carry
        // it too.
        Assert.That(Server.Requests.Single(static request => request.Line == "PUT account").Body, Does.Contain("\"Jo\""));
        await BackendManager.UpdateLeaderboardRecord("harbour_cup", 7);
        Assert.That((await BackendManager.GetLeaderboardRecords("harbour_cup", 20)).Records.Single().Metadata, Does.Contain("\"Jo\""));
    });

    /// <summary>
    /// Waits until the popup has fully opened, not merely until it exists, before a test goes on to
    /// tap it.
    /// </summary>
    private static Task SeeTheOffer() => Wait.Until(static () => BasePopup.Top is CloudSavePopup { ViewState: ViewState.Opened }, Game.Running);
}
