/*
 * Checks when the game writes its records to the cloud, which records a write holds, and when it
 * must not write at all. Most tests call BeginInStep, change something with SetGems, let time go
 * by with Pass and then look at the server's writes and stored records. Changes are gathered for a
 * period of about 30 seconds, so waits of 31 seconds cover one write. Tests that put a foreign
 * save on the server expect the game to stop writing until the player has chosen.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Tests;

public class CloudSaveTests : ServedGameTest
{
    /// <summary>
    /// The number of keys in a complete write, which tells it from one that holds only changed
    /// records.
    /// </summary>
    private static int Records => CloudDataManager.MakeAll().Count;

    private int? CloudGems => Server.Stored<PlayerData>("PlayerData")?.Gems;

    [Test]
    public void NothingGoesOutUntilLevelTwoAndThenEverythingAtOnce()
    {
        Run.Play(Reach<MainPage>);
        SetGems(5);
        // Longer than a save period, so the missing write is due to the level and not to the wait.
        Pass(40);
        Assert.That(Server.Writes, Is.Empty);

        PlayerDataManager.SetLevel(2);
        LevelManager.OnClaimRewards();
        Pass(3);
        Assert.That(Server.Writes.Single().Keys, Is.EquivalentTo(CloudDataManager.MakeAll().Keys).And.Contain("RoomData_Kitchen").And.Contain("MainMergeData"));
    }

    [Test]
    public void TheSavesOfAPeriodAreOneWriteOfTheLatestRecordsInTheOrderOfTheirKeys()
    {
        BeginInStep();
        // This save starts the period. The 29 seconds of saves that follow must neither send
        // anything nor push the end of the period back.
        SettingsDataManager.Instance.Save();
        for (var second = 1; second <= 29; second++)
        {
            SetGems(second);
            SettingsDataManager.Instance.Save();
            Pass(1);
        }
        Assert.That(Server.Requests, Is.Empty);

        // The record is changed but not saved, as during a lesson.
        PlayerDataManager.Instance.Data.Gems = 99;
        // Takes the time past 30 seconds. The write must hold 29 gems, the last value saved, and
        // not the 99 that only the live object has.
        Pass(2);
        // Intersect keeps the order of the request's keys, so this also checks that SettingsData
        // comes before PlayerData.
        Assert.That(Server.Requests.Single().Keys.Intersect(["PlayerData", "SettingsData"]), Is.EqualTo(["SettingsData", "PlayerData"]));
        Assert.That(CloudGems, Is.EqualTo(29));
    }

    [Test]
    public void WhatARunHasLeftGoesOutAtTheNextLogin()
    {
        BeginInStep();
        SetGems(8);
        // The game ends before the period does, so the change has to be remembered across the
        // restart. The write after login holds fewer than half of the records, so it is not a
        // complete one.
        Restart();
        Pass(4);
        Assert.That(Server.Writes.Single().Keys, Does.Contain("PlayerData").And.Length.LessThan(Records / 2));
        Assert.That(CloudGems, Is.EqualTo(8));
    }

    [Test]
    public void ARefusingServerSeesFiveAttemptsAndNothingIsLost()
    {
        BeginInStep();
        Server.Trouble = static line => line == "PUT storage" ? 500 : null;
        BackendManager.DebugMode = true;
        SettingsDataManager.Music = false;
        // The attempts fall at about 30, 40, 60, 90 and 130 seconds. The gems change at 45, in the
        // midst of the retries, and 245 seconds pass in all, long enough to reveal a sixth
        // attempt.
        Pass(45);
        SetGems(3);
        Pass(200);
        var times = Server.Writes.ConvertAll(static write => write.Time);
        Assert.That(times.Zip(times.Skip(1), static (before, after) => after - before), Is.EqualTo([10, 20, 30, 40]).Within(0.6));
        Assert.That(Lines.Count(static line => line == "[Cloud Save] Batch write failed. Retrying..."), Is.EqualTo(4));

        Server.Trouble = null;
        // Saving an unrelated record starts a new period, and its write must also bring what the
        // failed attempts left behind.
        AnalyticsDataManager.Instance.Save();
        Pass(31);
        Assert.That((Server.Stored<SettingsData>("SettingsData")!.Music, CloudGems), Is.EqualTo((false, 3)));
    }

    [Test]
    public void ASecondWriteWaitsForTheFirstAndIsNotOverwrittenByIt()
    {
        BeginInStep();
        Server.Trouble = static line => line == "PUT storage" ? 500 : null;
        SetGems(1);
        Pass(31);
        Server.Trouble = null;
        // The first write has failed and waits about ten seconds for its retry when the forced one
        // is asked for. Three writes are expected: the failure, its retry and then the complete
        // one, which must come last so that 2 gems remain.
        SetGems(2);
        Run.Play(BackendManager.WriteAllSaveDataForced);
        Pass(20);
        Assert.That((Server.Writes.Count, Server.Writes[^1].Keys.Length, CloudGems), Is.EqualTo((3, Records, 2)));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void AServerThatIsAwayIsAskedOnceAPeriodAndGetsAllThatItMissed(bool hasToken)
    {
        BeginInStep();
        // Without a token the game has to log in first, so both the login and the write are tried
        // against a server that is away.
        if (!hasToken)
            BackendManager.Logout();
        Server.Trouble = static _ => 502;
        ExpectedErrors.AddRange(["502", "failed after 5 retries"]);
        Restart();
        Run.Play(Reach<MainPage>);
        SettingsDataManager.Music = false;
        Pass(30);

        Server.Requests.Clear();
        var lines = Run.Log.Count;
        // Saves once a second for 125 seconds, about four periods, hence three or four requests
        // apart from those ending in "/list". The log must stay silent meanwhile.
        for (var second = 0; second < 125; second++)
        {
            SetGems(second);
            Pass(1);
        }
        Assert.That(Server.Requests.Count(static request => !request.Line.EndsWith("/list")), Is.InRange(3, 4));
        Assert.That(Lines.Skip(lines), Is.Empty);

        Server.Trouble = null;
        SetGems(500);
        Pass(33);
        // Music was changed before the counted stretch and must still arrive together with the
        // latest gems.
        Assert.That((Server.Stored<SettingsData>("SettingsData")!.Music, CloudGems), Is.EqualTo((false, 500)));
        Assert.That(LeaderboardsService.Data, Is.Not.Null);
    }

    [TestCase(true)]
    [TestCase(false)]
    public void AnotherGamesSaveIsLeftAloneUntilThePlayerKeepsThisOneAlsoWhenThisOneIsAhead(bool keeps)
    {
        BeginInStep();
        SetGems(8);
        StoreBetterSave();
        Restart();
        Pass(40);
        SetGems(9);
        Pass(40);
        // Two waits longer than a period, with a change between them, bring no write while the
        // other game's save is in the cloud.
        Assert.That(Server.Writes, Is.Empty);

        if (keeps)
            BackendManager.WriteAllSaveDataForced().Forget();
        else
            PlayerDataManager.Likes = 300;
        // A forced write does not wait for a period, so one second is enough; the other case needs
        // a whole period to show that nothing goes out.
        Pass(keeps ? 1 : 31);
        if (!keeps)
        {
            Assert.That((Server.Writes.Count, CloudGems), Is.EqualTo((0, 35)));
            Restart();
            Pass(2);
            Assert.That(CloudDataManager.IsPreferredDataAvailable);
            return;
        }
        Assert.That((Server.Writes.Single().Keys.Length, CloudGems), Is.EqualTo((Records, 9)));

        // After the player has kept this game, ordinary periodic writes work again.
        SetGems(10);
        Pass(31);
        Assert.That(CloudGems, Is.EqualTo(10));
    }

    /// <summary>
    /// One case gives no answer at all, the other a success status in place of the stored save.
    /// Neither may count as proof that the cloud is empty, since the game would then fill it and
    /// destroy the save.
    /// </summary>
    [TestCase(TrialGameServer.Silence)]
    [TestCase(200)]
    public void ACloudThatCouldNotBeAskedIsNotTakenForAnEmptyOne(int answer)
    {
        BeginInStep();
        StoreBetterSave();
        Server.Trouble = line => line.StartsWith("GET storage") ? answer : null;
        ExpectedErrors.Add("Read failed after 5 retries");
        Restart();
        // With silence each attempt lasts until the timeout, so a short one lets all the retries
        // fit into the 25 seconds.
        GameServerClient.RequestTimeout = TimeSpan.FromSeconds(answer == TrialGameServer.Silence ? 0.1 : 5);
        Pass(25);

        Run.Play(static async () => Assert.That(await BackendManager.TryGetCloudSaveInfoAsync(), Is.EqualTo(((BackendManager.CloudSaveInfo?)null, false))));
        Assert.That(Server.Writes, Is.Empty);
        // Four failed attempts are logged this way; the fifth ends in the error that was expected
        // above.
        Assert.That(Lines.Count(static line => line.StartsWith("[Cloud Save] Read failed. error: ")), Is.EqualTo(4));
    }

    [Test]
    public void AComputerThatWasLeftBehindStopsWritingAndOffersTheChoiceAtItsNextStart()
    {
        BeginInStep();
        PlayerDataManager.Likes = 5;
        Pass(31);
        Server.Requests.Clear();
        // Another computer goes on playing with the same save.
        Server.Store(("SettingsData", """{ "Music": false }"""));
        // This write meets a save that has changed since the game last wrote. It is the one write
        // counted: it must leave the other computer's records as they are, and the later change to
        // 4 gems must not cause another.
        SetGems(3);
        Pass(31);
        SetGems(4);
        Pass(62);
        Assert.That((Server.Writes.Count, CloudGems, Server.Stored<SettingsData>("SettingsData")!.Music), Is.EqualTo((1, 0, false)));
        Assert.That(CloudDataManager.IsPreferredDataAvailable, Is.False);

        Restart();
        Run.Play(async () =>
        {
            await Wait.Until(static () => BasePopup.Top is CloudSavePopup { ViewState: ViewState.Opened }, Game.Running);
            // Keeping this game writes all of it, so the other computer's Music setting gives way
            // to the local one along with the gems.
            await Player.Tap("Keep");
            await Reach<MainPage>();
        });
        Pass(2);
        Assert.That((CloudGems, Server.Stored<SettingsData>("SettingsData")!.Music), Is.EqualTo((4, true)));
    }

    [Test]
    public void AWriteWhoseAnswerWasLostIsKnownAgainAfterAKill()
    {
        BeginInStep();
        // The server stores the write, but the game never learns of it. After the restart it must
        // recognise that save as its own, or it would stop writing and offer a choice.
        Server.LosesAnswers = true;
        SetGems(3);
        Pass(31);
        Server.LosesAnswers = false;
        Restart();
        SetGems(4);
        Run.Play(Reach<MainPage>);
        Pass(40);
        Assert.That((CloudGems, BackendManager.IsCloudSaveOthers), Is.EqualTo((4, false)));
    }

    /// <summary>
    /// Three signs of a newer game: a modifier of an unknown type, an unknown member, and a higher
    /// version number with a board that reads well. A null version stands for the game's own.
    /// </summary>
    [TestCase(null, """{ "Tokens": [{ "Modifiers": [{ "$type": "RainbowTokenModifier" }] }] }""")]
    [TestCase(null, """{ "Rainbows": 3 }""")]
    [TestCase("99.0.0", "{}")]
    public void ASaveOfANewerVersionIsNeitherRestoredNorReplaced(string? version, string board)
    {
        Server.Version = version ?? Application.VersionText;
        StoreBetterSave();
        Server.Store(("MainMergeData", board));
        Run.Play(async () =>
        {
            await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
            Assert.That(((SaveNotice)BaseMessageBox.Top!).ViewParam.Message, Is.EqualTo("This progress was saved by a newer version of the game."));
            Assert.That(await BackendManager.RestoreSaveAsync(), Is.False);
            await Player.Tap("Answer");
            await Reach<MainPage>();
        });
        // Opens the feature, so that a lock on it cannot explain the missing writes. Even a forced
        // write must leave the stored 35 gems alone.
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Cloudsave);
        SetGems(3);
        Run.Play(BackendManager.WriteAllSaveDataForced);
        Pass(62);
        Assert.That((Server.Writes.Count, CloudGems), Is.EqualTo((0, 35)));
    }

    [Test]
    public void TheSaveOfAFinishedHouseIsKnownAgainAtTheNextStart()
    {
        BeginInStep();
        // Completes all rooms, so that unlocking the next one finds none left. The save of that
        // state must not look newer than the game that wrote it, or the later gems would not go
        // out.
        foreach (var room in RoomManager.RoomConfigs)
            HouseDataManager.CurrentRoomComplete(room.Room);
        Run.Play(RoomManager.UnlockNextRoom);
        Pass(31);
        Restart();
        Run.Play(Reach<MainPage>);
        SetGems(6);
        Pass(40);
        Assert.That((BackendManager.IsCloudSaveNewer, CloudGems), Is.EqualTo((false, 6)));
    }

    /// <summary>
    /// Goes through the manager and so also saves the record, unlike an assignment to the Data
    /// object.
    /// </summary>
    private static void SetGems(int gems) => PlayerDataManager.Set(gems, Currency.Gems, CurrencyBarUpdateType.None);

    /// <summary>Brings the game into a state in which the feature is open, the cloud save equals the game, and no save period is running.</summary>
    private void BeginInStep()
    {
        Run.Play(Reach<MainPage>);
        // The feature must be open before the forced write, or nothing would go out. The pauses
        // let each write finish, and the requests are cleared last so that the tests count only
        // their own.
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Cloudsave);
        Pass(2);
        BackendManager.WriteBatchForced();
        Pass(2);
        Server.Requests.Clear();
    }
}
