/*
 * Checks what restoring the cloud save does to the files of the computer, and that a failed
 * restore leaves them alone. The tests store a save on the server, by playing or directly, call
 * Restore and usually restart, because the restored records are meant for the next start. Until
 * then the running game still holds its old records, and after a successful restore its changes
 * must no longer reach the files.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tests;

public class CloudRestoreTests : ServedGameTest
{
    [TestCase(true)]
    [TestCase(false)]
    public void ALostGameComesBackWhole(bool isTokenRefusedMidway)
    {
        Run.Play(GoToBoard);
        // Changes the records of several managers, so that a restore which misses one of them
        // shows up.
        PlayerDataManager.Likes = 40;
        HouseDataManager.PurchaseRoomFurniture(Room.Kitchen, "Table", 2, default);
        SkinDataManager.UseSkin(SkinCategory.Hair, "Bob", null, useSkin: false);
        NarrativeDataManager.UnlockPerson(Enum.GetValues<Person>()[^1]);
        GameService.MainGameContainer.MergeDataManager.AddQueueItem(TokenType.Pie, 3, "kept");
        Run.Play(BackendManager.WriteAllSaveDataForced);
        // Keeps the file content of each record as it was uploaded, by path, for a byte comparison
        // after the restore.
        var saved = CloudDataManager.MakeAll().Values.ToDictionary(static manager => manager.RelativeFilePath, static manager => Storage.ToFile(manager.DataObject));

        Restart();
        // Only the device id stays, and the restart after this begins a new game from otherwise
        // empty storage. The names are copied first, because the loop removes entries from the
        // collection they come from.
        foreach (var name in Files.Keys.Where(static name => name != "device-id").ToArray())
            Files.Remove(name);
        Restart();
        Pass(2);
        if (isTokenRefusedMidway)
            Server.MoveClock(TimeSpan.FromDays(8));
        Assert.That(Restore());
        // A change made between restore and restart must be lost: the files still have to equal
        // the snapshot, and Likes is 40 after the restart.
        PlayerDataManager.Likes = 1;

        Assert.That(saved.Keys.Where(name => !Files[name].SequenceEqual(saved[name])), Is.Empty);
        Restart();
        Assert.That(Version.PreviousConfigVersion, Is.EqualTo("1.0.0"));
        Run.Play(GoToBoard);
        Assert.That(PlayerDataManager.Likes == 40 && HouseDataManager.IsFurniturePurchased(Room.Kitchen, "Table", 2) && SkinDataManager.IsSkinPurchased(SkinCategory.Hair, "Bob"));
        Assert.That(Lines, Does.Contain("[Cloud Save] HasPreferredSaveData: False"));
    }

    [Test]
    public void ThePlayersEventsComeAlongAndTheComputerKeepsItsOwnRecordsButTheTownsCup()
    {
        Run.Play(GoToBoard);
        // The value 5 reaches the cloud. The values set after the upload exist only on this
        // computer, which shows for each record whose version wins.
        MergeChallengeDataManager.Instance.Data.CollectedCurrency = 5;
        Run.Play(BackendManager.WriteAllSaveDataForced);
        (MergeChallengeDataManager.Instance.Data.CollectedCurrency, CurrencyFarmingEventDataManager.Instance.Data.CollectedCurrency) = (1990, 70);
        (TownCupDataManager.Instance.Data.Score, StoreLedger.Instance.Data.Payments, GiftMarathonDataManager.Instance.Data.CurrentGiftIndex) = (300, [new()], 2);
        // The data was changed directly, so each manager must be saved before the values are in
        // the files.
        foreach (var manager in (ReadOnlySpan<BaseDataManager>)[MergeChallengeDataManager.Instance, CurrencyFarmingEventDataManager.Instance, TownCupDataManager.Instance, StoreLedger.Instance, GiftMarathonDataManager.Instance])
            manager.Save();
        Assert.That(Restore());

        Restart();
        // The events return to the cloud's 5 and 0 in place of 1990 and 70. Below, the cup's 300
        // is gone, while the payment and the gift index 2 remain.
        Assert.That((MergeChallengeDataManager.CollectedCurrency, CurrencyFarmingEventDataManager.CurrentCurrency), Is.EqualTo((5, 0)));
        Assert.That((TownCupDataManager.Instance.Data.Score, StoreLedger.Instance.Data.Payments.Count, GiftMarathonDataManager.Instance.Data.CurrentGiftIndex), Is.EqualTo((0, 1, 2)));
    }

    [Test]
    public void TheOldKeyStandsInForARecordThatDoesNotFitButNeverOnAnEventsBoard()
    {
        // A number where the tokens belong makes MainMergeData unreadable, so the main board must
        // take the record under MergeData. The settings lack Sound, which has to keep its default
        // of true.
        Server.Store(("MainMergeData", """{ "Tokens": 5 }"""), ("MergeData", new MergeData { SavedGridSize = (3, 4) }), ("SettingsData", """{ "Music": false }"""));
        ExpectedErrors.Add("[Cloud Save] Read MainMergeData skipped: unrecoverable deserialization error.");
        Run.Play(Reach<MainPage>);
        GameService.EventBoardSettings = BoardSettings.Main;
        // Gives an event board its own merge record, to show that the old key does not fill that
        // one as well.
        var eventBoard = GameService.TryCreateGameContainer("Regatta", resetManagersData: false)!.MergeDataManager;

        Assert.That(Restore());

        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
        Assert.That(Storage.LoadData<MergeData>(GameService.MainGameContainer.MergeDataManager.RelativeFilePath)!.SavedGridSize, Is.EqualTo((3, 4)));
        Assert.That(Storage.LoadData<MergeData>(eventBoard.RelativeFilePath)?.SavedGridSize, Is.Not.EqualTo((3, 4)));
        Assert.That(Storage.LoadData<SettingsData>(SettingsDataManager.Instance.RelativeFilePath) is { Music: false, Sound: true });
    }

    [TestCase("the save never comes")]
    [TestCase("the server has stopped")]
    [TestCase("there is no login")]
    public void NothingIsReplacedWhen(string trouble)
    {
        Server.Store(("SettingsData", """{ "Music": false }"""), ("PlayerData", new PlayerData { Gems = 77 }));
        Run.Play(Reach<MainPage>);
        ExpectedErrors.AddRange(["[Cloud Save]", "[Backend]"]);
        // Storage reads get no answer, and the short timeout below keeps the retries brief. The
        // other two cases stop the server altogether, and the last also logs out first.
        Server.Trouble = static line => line.StartsWith("GET storage") ? TrialGameServer.Silence : null;
        GameServerClient.RequestTimeout = TimeSpan.FromSeconds(0.2);
        if (trouble != "the save never comes")
            Server.Stop();
        if (trouble == "there is no login")
            BackendManager.Logout();

        Assert.That(Restore(), Is.False);

        // Unlike after a successful restore, this change must be saved as usual. Gems stays 0 and
        // Music on, so nothing of the stored save has come through.
        PlayerDataManager.Likes = 1;
        Restart();
        Assert.That((PlayerDataManager.Likes, PlayerDataManager.Gems, SettingsDataManager.Music), Is.EqualTo((1, 0, true)));
    }

    /// <summary>
    /// Plays the restore to its end in frames of 0.1 and passes its result out through the captured
    /// variable, which the tests can then assert directly.
    /// </summary>
    private bool Restore()
    {
        var isRestored = false;
        Run.Game.Play(async () => isRestored = await BackendManager.RestoreSaveAsync(), frame: 0.1);
        return isRestored;
    }
}
