/*
 * Checks when a better cloud save is found and when it is offered to the player. Each test puts a
 * save on the test server, starts the game and follows the log, the flag IsPreferredDataAvailable
 * and the CloudSavePopup. Refusing the storage read through Server.Trouble delays the check until
 * the board is open; clearing it lets the check succeed at a chosen moment.
 */
using Lumora.Data;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tests;

public class CloudOfferTests : ServedGameTest
{
    /// <summary>
    /// One advantage in any of the three is enough. Level 9 and 500 bucks are stored in all four
    /// cases, also in the one that is not ahead, so they do not decide.
    /// </summary>
    [TestCase(1, 0, 0, true)]
    [TestCase(0, 1, 0, true)]
    [TestCase(0, 0, 1, true)]
    [TestCase(0, 0, 0, false)]
    public void EpisodesPurchasesAndLikesDecideWhoIsAhead(int episodes, int purchases, int likes, bool isAhead)
    {
        Server.Store(
            ("PlayerData", new PlayerData { Level = 9, Bucks = 500, Likes = likes }),
            ("NarrativeData", new NarrativeData { StoryData = [new() { Id = "begun" }, new() { Id = "other", IsCompleted = episodes > 0 }] }),
            ("PurchaseData", purchases > 0 ? """{ "PurchaseInfos": [{}] }""" : new PurchaseDataManager.PurchaseData()));
        Run.Play(async () =>
        {
            // Waits for the check that the game makes by itself. The call that follows must answer
            // from what was already read, which is why a single storage request is expected at the
            // end.
            await Wait.Until(() => Run.Log.Any(static line => line.Text.Contains("HasPreferredSaveData")), Game.Running);
            Assert.That(await CloudDataManager.HasPreferredSaveData(), Is.EqualTo((isAhead, true)));
        });
        Assert.That(Run.Log.Select(static line => line.Text), Does.Contain($"[Cloud Save] HasPreferredSaveData: {isAhead}"));
        Assert.That(Server.Requests.Count(static request => request.Line.StartsWith("GET storage")), Is.EqualTo(1));
    }

    [Test]
    public void AQuickCheckMakesTheOfferWhileLoadingAndOnlyThen()
    {
        StoreBetterSave();
        Run.Play(async () =>
        {
            await Wait.Until(static () => CloudDataManager.IsPreferredDataAvailable, Game.Running);
            await LetTheOfferPass();
            // The main page has not opened yet, so the offer came during loading. The second spent
            // on the board then shows that it is not made again.
            Assert.That(BasePage.IsOpened<MainPage>(), Is.False);
            await GoToBoard();
            await Wait.Seconds(1, Game.Running);
            Assert.That(BasePopup.IsOpen<CloudSavePopup>() || CloudDataManager.IsPreferredDataAvailable, Is.False);
        });
    }

    [Test]
    public void ASlowCheckMakesItOnTheBoardOnceNoMessageBoxIsUp()
    {
        StoreBetterSave();
        Server.Trouble = static line => line.StartsWith("GET storage") ? 503 : null;
        Run.Play(async () =>
        {
            await GoToBoard();
            // The box is opened before the server recovers, so the check succeeds while it is up.
            // After eight seconds the save is known but the popup is still held back; closing the
            // box lets it through.
            BaseMessageBox.Open<DebugMenu>();
            Server.Trouble = null;
            await Wait.Seconds(8, Game.Running);
            Assert.That((CloudDataManager.IsPreferredDataAvailable, BasePopup.IsOpen<CloudSavePopup>()), Is.EqualTo((true, false)));
            BaseMessageBox.CloseLast();
            await LetTheOfferPass();
        });
    }

    [Test]
    public void AnOfferThatIsDroppedWhileItStandsInLineEndsItsWait()
    {
        StoreBetterSave();
        Server.Trouble = static line => line.StartsWith("GET storage") ? 503 : null;
        Run.Play(async () =>
        {
            await GoToBoard();
            Task? offer = null;
            // Puts another popup in the way as soon as the box has closed, so the offer asked for
            // next cannot be shown at once and its task stays pending.
            BaseMessageBox.CloseComplete += _ =>
            {
                BasePopup.Open<MoreEnergyPopup>();
                offer = CloudDataManager.TryShowPopup(0);
                Assert.That((BasePopup.Stack.Count, offer.IsCompleted), Is.EqualTo((1, false)));
                // Empties the stack behind the offer's back. The task must then end by itself and
                // the flag must fall, or whoever awaits the offer would wait on.
                BasePopup.Stack.Clear();
            };
            BaseMessageBox.Open<DebugMenu>();
            Server.Trouble = null;
            await Wait.Seconds(8, Game.Running);
            BaseMessageBox.CloseLast();
            await Wait.Seconds(2, Game.Running);
            Assert.That((offer?.IsCompletedSuccessfully, CloudDataManager.IsPreferredDataAvailable, BasePopup.IsOpen<CloudSavePopup>()), Is.EqualTo((true, false, false)));
        });
    }

    [Test]
    public void DuringALessonTheOfferComesAllTheSame()
    {
        StoreBetterSave();
        Server.Trouble = static line => line.StartsWith("GET storage") ? 503 : null;
        Run.Play(async () =>
        {
            await GoToBoard();
            // Set before the server recovers, so that the check succeeds in the middle of a
            // lesson.
            Tutorials.TutorialController.CurrentTutorialId = Tutorials.TutorialId.Gems;
            Server.Trouble = null;
            await Wait.Until(static () => BasePopup.Top is CloudSavePopup { ViewState: ViewState.Opened }, Game.Running);
            await LetTheOfferPass();
        });
    }

    /// <summary>Closes the offer of the cloud save without choosing either game.</summary>
    private static Task LetTheOfferPass() => Wait.Until(static () =>
    {
        // The closing is part of the condition and is repeated until the flag falls, so a popup
        // that opens late is still caught. The flag must be up, or about to be checked against an
        // open popup, before this is called; otherwise the wait ends at once.
        BasePopup.Close(typeof(CloudSavePopup));
        return !CloudDataManager.IsPreferredDataAvailable;
    }, Game.Running);
}
