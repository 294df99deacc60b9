/*
 * Starts the game with a data folder that can't be created, and checks that the player is told and
 * can go on once the cause is gone.
 */
namespace Lumora.Tests;

public class DataFolderCheckTests : PlayedGameTest
{
    // A file in place of the parent folder. No user can write below a file, not even root.
    private readonly string _obstacle = Path.GetTempFileName();

    protected override GameOptions Options => base.Options with { DataFolder = Path.Combine(_obstacle, "data") };

    /// <summary>
    /// When the test has passed, the game has made a folder where the file stood, so a directory is
    /// deleted here.
    /// </summary>
    [OneTimeTearDown]
    public void RemoveFolder() => Directory.Delete(_obstacle, true);

    [Test]
    public void ThePlayerHearsAtTheStartThatNothingCanBeSavedAndMayTryAgain()
    {
        ExpectedErrors.AddRange([_obstacle, "cannot be kept"]);
        Run.Play(async () =>
        {
            await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
            var said = ((SaveNotice)BaseMessageBox.Top!).ViewParam;
            Assert.That((said.Message, said.Details), Is.EqualTo(("Your progress will be lost. The game can't save here:", DataFolder.Path)));
            // The first answer tries again while the file is still in the way, so the notice must
            // be back.
            await Player.Tap("Answer");
            await Wait.Seconds(2, Game.Running);
            Assert.That(BaseMessageBox.Top is SaveNotice);

            // With the file gone the same path can become a folder, and the second answer lets the
            // game start.
            File.Delete(_obstacle);
            await Player.Tap("Answer");
            await Reach<MainPage>();
        });
        Assert.That(DataFolder.List(), Is.Not.Empty);
    }
}
