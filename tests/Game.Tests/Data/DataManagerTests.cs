/*
 * Pins down how data managers name, load and write their records, and when a save is written, held
 * back or refused. Counted is a manager that counts its writes and can run an action during one;
 * Disk is a device whose free storage the tests set. RestrictSave belongs to BaseDataManager and
 * not to a single manager, so one release writes what several have held back. Restart shows what
 * really reached the files.
 */
using Lumora.Data;
using Lumora.Online;
using Lumora.Tutorials;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

public class DataManagerTests : GameTest
{
    private sealed class Counted(string board, bool isEvent = false) : CloudSavableDataManager<PlayerData>(board)
    {
        /// <summary>
        /// Counts actual writes and not calls of Save, which is how the tests see that saves were
        /// held back or merged.
        /// </summary>
        public int Writes;
        public Action? Writing;

        public override string RelativeFilePath { get; } = board;
        protected override string OldRelativeFilePath => "old";
        protected override bool IsEventManager => isEvent;

        protected override void WriteDataStorage()
        {
            Writes++;
            // Runs before the base writes, so a save requested here arrives while this one is
            // still under way.
            Writing?.Invoke();
            base.WriteDataStorage();
        }
    }

    private sealed class Disk : DeviceServices
    {
        public int Free = -1, Asked;

        public override int FreeStorage
        {
            get
            {
                // Counts the reads, so that a test can show that the device was not asked.
                Asked++;
                return Free;
            }
        }
    }

    private readonly Disk _disk = new();

    protected override GameOptions Options => base.Options with { Device = _disk };

    /// <summary>
    /// The device object is kept in a field of the fixture, so values set by one test would
    /// otherwise reach the next.
    /// </summary>
    [SetUp]
    public void FreeTheDisk() => (_disk.Free, _disk.Asked) = (-1, 0);

    [Test]
    public void FilesAndCloudKeysKeepTheirNames()
    {
        ICloudSavableData[] managers = [PlayerDataManager.Instance, SettingsDataManager.Instance, TutorialDataManager.Instance, FeaturesUnlockDataManager.Instance];
        Assert.That(managers.Select(m => m.NewDataKey), Is.EqualTo(["PlayerData", "SettingsData", "TutorialData", "FeaturesUnlockData"]));
        Assert.That(managers.Select(m => CloudDataManager.Instances[m.NewDataKey]), Is.EqualTo(managers));
        Assert.That(PlayerDataManager.Instance.RelativeFilePath, Is.EqualTo("5e671acb92baf8602e9a952d177c67e1"));

        var board = new Counted("Main");
        // The key is the board's name followed by that of the data class; the old key lacks the
        // board.
        Assert.That((board.NewDataKey, board.OldDataKey), Is.EqualTo(("MainPlayerData", "PlayerData")));
    }

    [Test]
    public void ARecordThatIsUsedBeforeAnythingElseStandsIsOwedToTheCloudToo()
    {
        // Replaces the running game with one in which SaveEarly comes before all other startup
        // steps.
        Run.Dispose();
        using var run = Start(Options with { BeforeFirstScene = [SaveEarly, .. Startup.BeforeFirstScene] });
        run.Game.Start();
        Assert.That(CloudDataManager.Instances, Does.ContainKey("EarlyPlayerData"));
        Assert.That(BackendManager.Instance.Data.LastBatchKeys, Does.Contain("EarlyPlayerData"));

        static void SaveEarly()
        {
            FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures.Add(FeatureNames.Cloudsave);
            new Counted("Early").Save();
        }
    }

    [TestCase(false, 7)]
    [TestCase(true, 0)]
    public void OnlyTheMainBoardTakesOverTheOldFile(bool isEvent, int gems)
    {
        Storage.SaveData(new PlayerData { Gems = 7 }, "old");
        Assert.That(new Counted("a", isEvent).Data.Gems, Is.EqualTo(gems));
    }

    [Test]
    public void NothingButSavingWrites()
    {
        // Setting the data writes nothing. RemoveFile also resets the data in memory, hence zero
        // gems afterwards.
        var manager = new Counted("a") { Data = new() { Gems = 3 } };
        Assert.That(Files, Does.Not.ContainKey("a"));
        manager.Save();
        manager.RemoveFile();
        Assert.That(manager.Data.Gems, Is.Zero);
        Assert.That(Files, Does.Not.ContainKey("a"));
    }

    [Test]
    public void HeldBackSavesBecomeOneWriteAtTheFirstRelease()
    {
        var manager = new Counted("a");
        BaseDataManager.RestrictSave = true;
        // Restricting twice does not add up: a single release below is enough.
        BaseDataManager.RestrictSave = true;
        for (var i = 0; i < 10; i++)
            manager.Save();
        Assert.That(manager.Writes, Is.Zero);

        // Writes what was held back but leaves the restriction on. The next save therefore waits,
        // and the count stays 1 until RestrictSave is set to false.
        BaseDataManager.SaveRestricted();
        manager.Save();
        Assert.That(manager.Writes, Is.EqualTo(1));
        BaseDataManager.RestrictSave = false;
        Assert.That(manager.Writes, Is.EqualTo(2));
    }

    [Test]
    public void ASaveAskedForDuringTheReleaseIsWrittenToo()
    {
        var other = new Counted("b");
        // Writing the first record asks for a save of the second in the middle of the release,
        // which must not be lost.
        var first = new Counted("a") { Writing = other.Save };
        BaseDataManager.RestrictSave = true;
        first.Save();
        BaseDataManager.SaveRestricted();
        Assert.That((first.Writes, other.Writes), Is.EqualTo((1, 1)));
    }

    [Test]
    public void ClosingTheGameWritesNothingThatIsHeldBack()
    {
        BaseDataManager.RestrictSave = true;
        TutorialDataManager.AddKey("gift");
        Restart();
        Assert.That(TutorialDataManager.HasKey("gift"), Is.False);
    }

    [Test]
    public void AfterACloudRestoreNothingIsWrittenUntilTheNextLaunch()
    {
        BaseDataManager.RestrictSave = true;
        PlayerDataManager.Likes = 1;
        // Written past the manager, as a restore does, while the manager still holds 1 like in
        // memory.
        Storage.SaveData((object)new PlayerData { Likes = 500 }, PlayerDataManager.Instance.RelativeFilePath);
        // From here neither the release, the new value nor SaveRestricted may replace the 500
        // likes in the file.
        BaseDataManager.LockSavesAfterCloudRestore();
        BaseDataManager.RestrictSave = false;
        PlayerDataManager.Likes = 2;
        BaseDataManager.SaveRestricted();

        Restart();
        // The lock ends with the launch: 500 is loaded, raised to 501 and saved, and the second
        // restart reads it back.
        PlayerDataManager.Likes++;
        Restart();
        Assert.That(PlayerDataManager.Likes, Is.EqualTo(501));
    }

    [TestCase(0)]
    [TestCase(Alert.Dismissed)]
    public void WithStorageLowAllThatFitsIsSavedAndOneQuestionIsEnoughUntilThereHasBeenRoom(int answer)
    {
        SetThreshold(50);
        Counted[] managers = [new("a"), new("b")];
        // With a threshold of 50, 49 raises the question and 48 does not repeat it. 50 already
        // counts as room, so the next 49 asks again. Both managers save each time, but only one
        // alert opens.
        foreach (var (free, gems) in ((int, int)[])[(49, 1), (48, 2), (50, 3), (49, 4)])
        {
            _disk.Free = free;
            foreach (var manager in managers)
            {
                manager.Data.Gems = gems;
                manager.Save();
            }
            Assert.That(managers.Select(static manager => Storage.LoadData<PlayerData>(manager.RelativeFilePath)!.Gems), Is.All.EqualTo(gems));
            Assert.That(Alert.Open, Has.Count.EqualTo(gems is 1 or 4 ? 1 : 0));
            Alert.Open.FirstOrDefault()?.Choose(answer);
            Run.Step(2);
        }
    }

    [Test]
    public void WhatHasWaitedForRoomIsNeverWrittenOverARestoredGame()
    {
        Files.IsFull = true;
        new Counted("a").Save();
        // The disk is full, so the save cannot be written and waits. The restore fails as well
        // until there is room.
        Run.Step();
        Assert.That(() => Restore(gems: 1), Throws.Exception);
        Files.IsFull = false;
        Restore(gems: 7);
        BaseDataManager.LockSavesAfterCloudRestore();
        // These steps give the waiting save its chance; the restored 7 gems must still be there.
        Run.Step(10, 1);
        Assert.That(Storage.LoadData<PlayerData>("a")!.Gems, Is.EqualTo(7));

        static void Restore(int gems) => DataFolder.Replace(new Dictionary<string, byte[]> { ["a"] = Storage.ToFile(new PlayerData { Gems = gems }) });
    }

    [Test]
    public void WithoutAThresholdTheDeviceIsNotAsked()
    {
        SetThreshold(0);
        // Reset here because the device may have been asked while the game started.
        _disk.Asked = 0;
        new Counted("a").Save();
        Assert.That(_disk.Asked, Is.Zero);
    }

    /// <summary>
    /// With two dollar signs, single braces are plain JSON and only the doubled ones insert the
    /// number.
    /// </summary>
    private static void SetThreshold(int megabytes) => Json.Overwrite(AssetManagementConfig.Instance, $$"""{ "_lowStorageSpaceThreshold": {{megabytes}} }""");
}
