/*
 * Checks what the data folder, the preferences and the device id leave on disk when writes are
 * gathered, refused or cut off. Each test opens a TestGame on a temporary folder, writes through
 * the static DataFolder, ends frames with Step and then looks at the files themselves or through a
 * next game. A folder with the name of a file stands for a file that cannot be written, and a copy
 * of the files made while the game still runs stands for a kill. DataFolder serves the game that
 * is open, so games follow one another and are not nested.
 */
using System.Text;
using Trying;

namespace Engine.Tests;

public class StorageTests
{
    private string _folder = null!;

    [SetUp]
    public void Begin() => _folder = Directory.CreateTempSubdirectory("data").FullName;

    [TearDown]
    public void End() => Directory.Delete(_folder, true);

    [Test]
    public void PreferencesThatCannotBeOpenedStopNothingAndAreKeptOnceTheyCan()
    {
        var file = Path.Combine(_folder, "preferences.json");
        File.WriteAllText(file, """{ "old": 1 }""");
        using var game = new TestGame(new() { DataFolder = _folder });
        // FileShare.None keeps the game from opening the file until this block ends.
        using (File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Preferences.SetInt("new", 2);
            game.Step(20, 1);
        }
        game.Step(6, 1);

        // Many steps fail to write, but only one error may be told. The old value must survive as
        // well, so the file cannot simply be replaced by what was set while it was closed to the
        // game.
        Assert.That(game.Errors.Single(), Does.Contain("cannot be kept"));
        Assert.That(File.ReadAllText(file), Does.Contain("old").And.Contain("new"));
    }

    [Test]
    public void PreferencesThatAreInUseForAMomentOfTheStartAreReadAllTheSame()
    {
        var file = Path.Combine(_folder, "preferences.json");
        File.WriteAllText(file, """{ "old": 1 }""");
        using var game = new TestGame(new() { DataFolder = _folder });
        using var user = File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        // The other program is done right after the first try.
        Log.Written += _ => user.Dispose();
        Assert.That((Preferences.GetInt("old"), game.Errors), Is.EqualTo((1, Array.Empty<string>())));
    }

    [Test]
    public void FilesWrittenTogetherAreReadAtOnceAndReachTheFolderWithTheEndOfTheFrame()
    {
        using var game = new TestGame(new() { DataFolder = _folder });
        DataFolder.WriteTogether();
        foreach (var name in (string[])["a", "b", "gone"])
            DataFolder.Write(name, "new"u8);
        Assert.That(DataFolder.Delete("gone"));
        Assert.That(DataFolder.Read("a"), Is.EqualTo("new"u8.ToArray()));
        // Nothing is on disk yet, so the read above was answered from what is held back, and
        // "gone" was deleted without ever becoming a file.
        Assert.That(Directory.EnumerateFiles(_folder), Is.Empty);

        game.Step();
        // Gathering lasts for one frame only: this write comes after Step and must be on disk
        // without another one.
        DataFolder.Write("c", "alone"u8);
        Assert.That(Directory.EnumerateFiles(_folder).Select(Path.GetFileName), Is.EquivalentTo(["a", "b", "c"]));
    }

    [Test]
    public void WhatIsWrittenBehindIsReadAtOnceAndNeverOvertakesALaterWrite()
    {
        using (var game = new TestGame(new() { DataFolder = _folder }))
            for (byte round = 0; round < 50; round++)
            {
                DataFolder.WriteBehind();
                DataFolder.Write("a", [round]);
                DataFolder.Write("b", [round]);
                game.Step();
                // After Step the write behind may still be under way. A direct write to b must win
                // over it, and a read of a must already see it.
                if (round % 3 == 0)
                {
                    DataFolder.Write("b", "later"u8);
                    Assert.That(DataFolder.Read("b"), Is.EqualTo("later"u8.ToArray()));
                }
                else if (round % 3 == 2)
                {
                    Assert.That(DataFolder.Read("a"), Is.EqualTo([round]));
                }
            }

        // 49 % 3 is 1, so the last round makes no later write and both files end with the byte 49.
        // Single fails if the five bytes of "later" are still there, and the two items rule out
        // any leftover file.
        Assert.That(Directory.EnumerateFiles(_folder).Select(static file => File.ReadAllBytes(file).Single()), Is.EqualTo([49, 49]));
    }

    /// <summary>
    /// The list decides: without it b.unfinished is dropped and b stays old, with it the move is
    /// completed and b is new.
    /// </summary>
    [TestCase(false, "old")]
    [TestCase(true, "new")]
    public void AKillBetweenFilesWrittenTogetherLeavesAllOrNone(bool wasListed, string expected)
    {
        File.WriteAllText(Path.Combine(_folder, "a"), expected);
        File.WriteAllText(Path.Combine(_folder, "b"), "old");
        File.WriteAllText(Path.Combine(_folder, "b.unfinished"), "new");
        // The three names are a file already in place, one that points outside the folder and one
        // still to be moved. Neither of the first two may keep b from being finished.
        if (wasListed)
            File.WriteAllLines(Path.Combine(_folder, "together.unfinished"), ["a", "../outside", "b"]);
        File.WriteAllText(Path.Combine(_folder, "waiting.unfinished"), "damaged");

        using var game = new TestGame(new() { DataFolder = _folder });
        Assert.That(Encoding.UTF8.GetString(DataFolder.Read("b")!), Is.EqualTo(expected));
        Assert.That(DataFolder.List(), Is.EqualTo(["a", "b"]));
    }

    [Test]
    public void WhenOneOfTheFilesWrittenTogetherFailsAllStayAsTheyWere()
    {
        // This folder blocks the unfinished file of b, so the group fails before any file is put
        // in place. It does not show up below, because EnumerateFiles leaves out folders.
        Directory.CreateDirectory(Path.Combine(_folder, "b.unfinished"));
        using var game = new TestGame(new() { DataFolder = _folder });
        DataFolder.WriteTogether();
        DataFolder.Write("a", "new"u8);
        DataFolder.Write("b", "new"u8);
        game.Step();

        Assert.That(game.Errors.Count(), Is.EqualTo(1));
        Assert.That(Directory.EnumerateFiles(_folder), Is.Empty);
    }

    [Test]
    public void AHeldBackRecordIsAskedOnceAndOneThatFailsKeepsNoOtherBack()
    {
        using var game = new TestGame(new() { DataFolder = _folder });
        // Without gathering there is no end of frame to wait for, and the answer is false.
        Assert.That(DataFolder.WriteAtEndOfFrame("a", () => [0]), Is.False);
        var (asked, state) = (0, (byte)1);
        DataFolder.WriteBehind();
        // Four records are handed in for a, but only the last is asked, and only at Step. By then
        // the loop has left state at 5, so the file holds 1 for the single call and 5 for the
        // state.
        for (; state < 5; state++)
            Assert.That(DataFolder.WriteAtEndOfFrame("a", () => [(byte)++asked, state]));
        DataFolder.WriteAtEndOfFrame("b", () => throw new InvalidOperationException());
        game.Step();

        Assert.That(game.Errors.Count(), Is.EqualTo(1));
        Assert.That(DataFolder.Read("a"), Is.EqualTo([1, 5]));
        Assert.That(DataFolder.List(), Is.EqualTo(["a"]));
    }

    /// <summary>
    /// With b.unfinished blocked, nothing can be put in place. With b itself blocked, the
    /// unfinished files can be written and a gets to its place, while b cannot.
    /// </summary>
    [TestCase("b.unfinished", "", TestName = "{m}(a full disk)")]
    [TestCase("b", "a1", TestName = "{m}(a file in use)")]
    public void WhatTheDiskRefusesWaitsWithAllThatFollowsAndComesTogether(string inTheWay, string meanwhile)
    {
        // No file can be written where there is a folder.
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, inTheWay));
        using var game = new TestGame(new() { DataFolder = _folder });
        var state = "1";
        DataFolder.WriteTogether();
        foreach (var name in (string[])["a", "b"])
            DataFolder.WriteAtEndOfFrame(name, () => Encoding.UTF8.GetBytes(name + state));
        game.Step();
        // The records are half way through a step now, and this state must not reach the disk.
        state = "2";
        // Nothing blocks c itself, but it must not overtake the files that wait before it. Of its
        // two contents only the later one may arrive.
        DataFolder.Write("c", "old"u8);
        game.Step(20, 1);
        DataFolder.Write("c", "c"u8);
        // Reads answer with the newest content although the disk still lacks it.
        Assert.That((Text("a"), Text("b"), Text("c"), DataFolder.IsWaiting), Is.EqualTo(("a1", "b1", "c", true)));
        Assert.That(string.Join(' ', OnDisk()), Is.EqualTo(meanwhile));

        obstacle.Delete();
        game.Step(6, 1);
        Assert.That((string.Join(' ', OnDisk()), DataFolder.IsWaiting, game.Errors.Count()), Is.EqualTo(("a1 b1 c", false, 1)));
    }

    [TestCase(false, "new")]
    [TestCase(true, "restored")]
    public void WhatWaitsComesAtTheLatestWithTheEndAndNeverOnTopOfARestoredGame(bool isRestored, string expected)
    {
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, "a.unfinished"));
        using (var game = new TestGame(new() { DataFolder = _folder }))
        {
            DataFolder.Write("a", "new"u8);
            game.Step();
            Assert.That(DataFolder.CanWrite(), Is.False);
            DataFolder.Write("a", "new"u8);
            // No step follows once the way is free, so only the disposal of the game can bring the
            // waiting write to disk. After Replace that write is out of date and must be dropped.
            obstacle.Delete();
            if (isRestored)
                DataFolder.Replace(new Dictionary<string, byte[]> { ["a"] = "restored"u8.ToArray() });
        }
        Assert.That(OnDisk(), Is.EqualTo([expected]));
    }

    [Test]
    public void AKillWhileAFileIsInUseLosesNothingThatWasWrittenWithIt()
    {
        var (obstacle, killed) = (Directory.CreateDirectory(Path.Combine(_folder, "b")), Directory.CreateTempSubdirectory("data").FullName);
        using (var game = new TestGame(new() { DataFolder = _folder }))
        {
            DataFolder.WriteTogether();
            foreach (var name in (string[])["a", "b", "c"])
                DataFolder.Write(name, "new"u8);
            game.Step(20, 1);
            // The copy takes files only, so it has the unfinished ones but not the folder that
            // blocks b. The next run finds its way free and has to complete the group from them.
            CopyFiles(_folder, killed);
            obstacle.Delete();
        }
        using (new TestGame(new() { DataFolder = killed }))
            Assert.That(DataFolder.List().Select(Text), Is.EqualTo(["new", "new", "new"]));
        Directory.Delete(killed, true);
    }

    [Test]
    public void WhatIsWrittenWhileAFileIsInUseComesWithTheNextRunAndNeverOnTopOfLaterFiles()
    {
        var (data, killed) = (Path.Combine(_folder, "data"), new List<string>());
        // This also makes the data folder, which lies beside the numbered copies so that these are
        // not taken for data.
        var obstacle = Directory.CreateDirectory(Path.Combine(data, "b"));
        using (var game = new TestGame(new() { DataFolder = data }))
        {
            foreach (var (name, text) in (ReadOnlySpan<(string, string)>)[("a", "1"), ("b", "1"), ("gone", "1"), ("b", "2"), ("a", "2")])
                SaveAndKill(name, text);
            // Deleting has to be kept for the next run too, or "gone" would come back in the sixth
            // copy.
            DataFolder.Delete("gone");
            SaveAndKill("c", "1");
            obstacle.Delete();
            SaveAndKill("a", "3");
            game.Step(6, 1);
            SaveAndKill("a", "4");

            void SaveAndKill(string name, string text)
            {
                DataFolder.Write(name, Encoding.UTF8.GetBytes(text));
                game.Step();
                // The name is formed before Add, so the copies are numbered from 0 in the order of
                // the saves.
                killed.Add(Directory.CreateDirectory(Path.Combine(_folder, $"{killed.Count}")).FullName);
                CopyFiles(data, killed[^1]);
            }
        }

        // Each item is what a next run finds in one copy. In the second, b1 is there although b
        // was blocked, and from the fourth on b2 has taken its place. Copies made after the way is
        // free must not fall back to older content.
        Assert.That(killed.ConvertAll(FoundIn), Is.EqualTo(["a1", "a1 b1", "a1 b1 gone1", "a1 b2 gone1", "a2 b2 gone1", "a2 b2 c1", "a3 b2 c1", "a4 b2 c1"]));
        Assert.That(Directory.GetFiles(data).Select(Path.GetFileName), Is.EquivalentTo(["a", "b", "c"]));

        static string FoundIn(string folder)
        {
            using var next = new TestGame(new() { DataFolder = folder });
            return string.Join(' ', DataFolder.List().Select(static name => name + Text(name)));
        }
    }

    [Test]
    public void WhatCouldNotBeKeptForTheNextRunIsTriedAgain()
    {
        Directory.CreateDirectory(At("data/b"));
        // Two things are in the way: b cannot be put in place, and what waits for it cannot be
        // kept in a file either.
        var obstacle = Directory.CreateDirectory(At("data/waiting.next.unfinished"));
        using (var game = new TestGame(new() { DataFolder = At("data") }))
        {
            foreach (var text in (string[])["old", "new"])
            {
                DataFolder.Write("b", Encoding.UTF8.GetBytes(text));
                game.Step();
            }
            // Only the kept file becomes possible, b stays blocked. The copy therefore shows
            // whether keeping was tried again without a new write, and with the later text.
            obstacle.Delete();
            game.Step(6, 1);
            CopyFiles(At("data"), _folder);
        }
        using (new TestGame(new() { DataFolder = _folder }))
            Assert.That(Text("b"), Is.EqualTo("new"));
    }

    [Test]
    public void WhatIsSavedWhileTheKeptFileIsToBeEmptiedOutlivesAKill()
    {
        // A list that holds all that was kept goes before the kept file, which another program uses.
        Directory.CreateDirectory(At("data/waiting.unfinished"));
        File.WriteAllText(At("data/waiting.unfinished.unfinished"), "");
        File.WriteAllText(At("data/a.unfinished"), "new");
        File.WriteAllLines(At("data/together.unfinished"), ["waiting.unfinished", "a"]);
        using (var game = new TestGame(new() { DataFolder = At("data") }))
        {
            DataFolder.Write("b", "new"u8);
            game.Step();
            CopyFiles(At("data"), _folder);
        }
        // The next run may be killed at once, too.
        foreach (var frames in (int[])[0, 1, 0])
            using (var game = new TestGame(new() { DataFolder = _folder }))
            {
                game.Step(frames);
                // The pattern admits names of one character, which picks out a and b.
                Assert.That(DataFolder.List("?").Select(Text), Is.EqualTo(["new", "new"]));
            }
    }

    [Test]
    public void AKillBetweenTwoStepsOfWritingWhatWaitedLosesNothing()
    {
        LeaveWhatWaits();
        var (a, b, waiting, list) = (At("a"), At("b"), At("waiting.unfinished"), At("together.unfinished"));
        // The steps repeat by hand, one file operation at a time, how waiting files reach their
        // places. The first two finish the older group. Then the new contents are written beside
        // the old and listed before anything is moved, so up to the list the kept file holds them,
        // and from then on the list and the unfinished files do. The kept file is emptied by the
        // first move and deleted last.
        Action[] steps =
        [
            () => File.Move(b + ".unfinished", b),
            () => File.Delete(list),
            () => File.WriteAllText(waiting + ".unfinished", ""),
            () => File.WriteAllText(a + ".unfinished", "new"),
            () => File.WriteAllText(b + ".unfinished", "new"),
            () => File.WriteAllLines(list, ["waiting.unfinished", "a", "b"]),
            () => File.Move(waiting + ".unfinished", waiting, true),
            () => File.Move(a + ".unfinished", a, true),
            () => File.Move(b + ".unfinished", b, true),
            () => File.Delete(list),
            () => File.Delete(waiting),
        ];
        foreach (var (i, step) in steps.Index())
        {
            step();
            // Every step gets its own copy, since the runs below change the files and the next
            // step must start from an untouched state.
            var killed = Directory.CreateDirectory(At($"killed/{i}")).FullName;
            CopyFiles(_folder, killed);
            // The next run may be killed at once, too.
            foreach (var frames in (int[])[0, 1, 0])
                using (var game = new TestGame(new() { DataFolder = killed }))
                {
                    game.Step(frames);
                    Assert.That(DataFolder.List().Select(Text), Is.EqualTo(["new", "new"]), $"after {i + 1} steps");
                }
        }
    }

    [TestCase("waiting.unfinished")]
    [TestCase("together.unfinished")]
    public void WhatAnEarlierRunHasLeftWaitsUntilItCanBeRead(string file)
    {
        LeaveWhatWaits();
        // Taken before the game opens, by full path and text, so that any added, removed or
        // changed file shows up in the comparison below.
        var before = Directory.GetFiles(_folder).ToDictionary(static name => name, File.ReadAllText);
        using var game = new TestGame(new() { DataFolder = _folder });
        using (File.Open(At(file), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // As long as one file of the earlier run cannot be read, its content is unknown. The
            // game then has to refuse reading and leave the folder alone, and c is held in memory.
            Assert.That(DataFolder.CanRead(static _ => true), Is.False);
            DataFolder.Write("c", "new"u8);
            game.Step(20, 1);
        }
        Assert.That(Directory.GetFiles(_folder).ToDictionary(static name => name, File.ReadAllText), Is.EqualTo(before));

        Assert.That(DataFolder.CanRead(static _ => true));
        // Once the file is free, the first read already unites what was left with the new c,
        // before a step brings it to disk.
        Assert.That(DataFolder.List().Select(Text), Is.EqualTo(["new", "new", "new"]));
        game.Step();
        Assert.That(Directory.GetFiles(_folder).Select(File.ReadAllText), Is.EqualTo(["new", "new", "new"]));
    }

    [Test]
    public void AFolderThatGoesAwayWhileFilesArePutInPlaceIsMadeAnew()
    {
        Directory.CreateDirectory(At("data/b"));
        using var game = new TestGame(new() { DataFolder = At("data") });
        // The "1" of a was already in place and is lost with the folder. Only this handler can
        // supply a again, so "whole" proves that it was called.
        DataFolder.Remade += static () => DataFolder.Write("a", "whole"u8);
        DataFolder.WriteTogether();
        DataFolder.Write("a", "1"u8);
        DataFolder.Write("b", "1"u8);
        game.Step();
        Directory.Delete(At("data"), true);
        game.Step(6, 1);
        Assert.That((File.ReadAllText(At("data/a")), DataFolder.IsWaiting), Is.EqualTo(("whole", false)));
    }

    /// <summary>
    /// A blocked unfinished file makes Replace throw, and the two held files must remain. A blocked
    /// b only delays the last move, so Replace succeeds and the next run finds all three new.
    /// </summary>
    [TestCase(null, "new")]
    [TestCase("b.unfinished", "held")]
    [TestCase("b", "new")]
    public void ReplacedFilesAreAllOldOrAllNewInTheNextRun(string? inTheWay, string expected)
    {
        var obstacle = inTheWay is null ? null : Directory.CreateDirectory(Path.Combine(_folder, inTheWay));
        using (new TestGame(new() { DataFolder = _folder }))
        {
            DataFolder.WriteBehind();
            DataFolder.Write("a", "held"u8);
            DataFolder.Write("c", "held"u8);
            // Each character of "abc" becomes the name of a file.
            Assert.That(() => DataFolder.Replace("abc".ToDictionary(static name => $"{name}", static _ => "new"u8.ToArray())), expected == "new" ? Throws.Nothing : Throws.Exception);
        }
        obstacle?.Delete();

        using var next = new TestGame(new() { DataFolder = _folder });
        Assert.That(DataFolder.List().Select(static name => Encoding.UTF8.GetString(DataFolder.Read(name)!)), Is.All.EqualTo(expected).And.Exactly(expected == "new" ? 3 : 2).Items);
    }

    [TestCase(true)]
    [TestCase(false)]
    public void ADeviceIdIsTakenOverAndKeptFromOtherUsers(bool isKeptOutside)
    {
        var data = Directory.CreateDirectory(Path.Combine(_folder, "data"));
        var (inside, outside) = (Path.Combine(data.FullName, "device-id"), isKeptOutside ? Path.Combine(_folder, "elsewhere", "id") : null);
        File.WriteAllText(inside, "known");
        // The first run takes the id over, and the second proves that it is found again where the
        // first has left it. The folder "elsewhere" does not exist beforehand.
        for (var run = 0; run < 2; run++)
        {
            using (new TestGame(new() { DataFolder = data.FullName, DeviceIdFile = outside }))
                Assert.That(Device.Id, Is.EqualTo("known"));
            Assert.That(File.Exists(inside), Is.Not.EqualTo(isKeptOutside));
        }
        if (!OperatingSystem.IsWindows())
            Assert.That(File.GetUnixFileMode(outside ?? inside), Is.EqualTo(UnixFileMode.UserRead | UnixFileMode.UserWrite));
    }

    [Test]
    public void AFailedWriteLeavesNoUnfinishedFile()
    {
        // The unfinished file can be written here, but it cannot replace a folder that is not
        // empty. The write is not gathered, so the error is there without a step.
        Directory.CreateDirectory(Path.Combine(_folder, "taken", "inside"));
        using var game = new TestGame(new() { DataFolder = _folder });
        DataFolder.Write("taken", "x"u8);
        Assert.That(game.Errors.Count(), Is.EqualTo(1));
        Assert.That(Directory.EnumerateFiles(_folder), Is.Empty);
    }

    [Test]
    public void FilesStayInTheFolderAndLeaveNothingBehind([Values] bool onDisk)
    {
        using var game = new TestGame(new() { DataFolder = onDisk ? _folder : null });
        DataFolder.Write("saves/a.bin", "old and long"u8);
        // The second text is shorter, so a write that only overwrote the beginning would leave a
        // tail of the first.
        DataFolder.Write("saves/a.bin", "new"u8);
        DataFolder.Write("b.bin", "b"u8);

        Assert.That(DataFolder.Read("saves/a.bin"), Is.EqualTo("new"u8.ToArray()));
        Assert.That(DataFolder.List(), Is.EqualTo(["b.bin", "saves/a.bin"]));
        Assert.That(DataFolder.List("saves/*"), Is.EqualTo(["saves/a.bin"]));
        // The names climb out of the folder, start at the root, are empty or have an empty part,
        // or use a colon or backslash. Each must be refused on disk and without a disk alike.
        foreach (var name in new[] { "../a", "/a", "a/../../b", "", "a//b", "c:a", "..\\a" })
            Assert.That(() => DataFolder.Write(name, "x"u8), Throws.ArgumentException, name);

        Assert.That(DataFolder.Delete("b.bin"));
        Assert.That(DataFolder.Delete("b.bin"), Is.False);
        DataFolder.Clear();
        Assert.That(DataFolder.List(), Is.Empty);
        // This counts folders as well, so "saves" has to disappear along with its file.
        Assert.That(Directory.EnumerateFileSystemEntries(_folder), Is.Empty);
    }

    [Test]
    public void PreferencesAreInTheFileWhenTheFrameEnds()
    {
        using (var game = new TestGame(new() { DataFolder = _folder }))
        {
            Preferences.SetInt("starts", 3);
            Preferences.SetText("when", "2026-01-02T03:04:05Z");
            Assert.That(DataFolder.Exists("preferences.json"), Is.False, "several changes in a frame are one write");
            game.Step();
            Assert.That(File.ReadAllText(Path.Combine(_folder, "preferences.json")), Does.Contain("starts"));
            // No step follows, so this change reaches the file only when the game is disposed.
            Preferences.Delete("starts");
        }

        using var next = new TestGame(new() { DataFolder = _folder });
        Assert.That(Preferences.GetText("when"), Is.EqualTo("2026-01-02T03:04:05Z"));
        Assert.That(Preferences.GetInt("starts", 7), Is.EqualTo(7));
    }

    [Test]
    public void DamagedPreferencesAreSetAsideAndTheGameStartsWithDefaults()
    {
        // The closing brace is missing, so the text is no valid JSON.
        File.WriteAllText(Path.Combine(_folder, "preferences.json"), "{ \"starts\": 3");
        using var game = new TestGame(new() { DataFolder = _folder });

        Assert.That(Preferences.GetInt("starts"), Is.Zero);
        Preferences.SetInt("starts", 1);
        game.Step();

        Assert.That(game.Errors.Single(), Does.Contain("preferences.json is damaged"));
        // The new preferences take the old name, so the damaged text must have been moved to
        // another one to be still readable.
        Assert.That(Encoding.UTF8.GetString(DataFolder.Read("preferences.json.damaged")!), Does.Contain("3"));
    }

    /// <summary>
    /// Leaves the data of a run that was killed while another program used b: some of its files are listed, and later ones are kept apart.
    /// </summary>
    private void LeaveWhatWaits()
    {
        // The run has a folder of its own, because the folder that blocks b must not end up in
        // _folder. Call this before opening a game in the test, since it opens and closes one
        // itself.
        var data = Directory.CreateTempSubdirectory("data").FullName;
        Directory.CreateDirectory(Path.Combine(data, "b"));
        using (var game = new TestGame(new() { DataFolder = data }))
        {
            // The first group leaves a in place and b unfinished on a list. The second finds that
            // group still waiting and goes to the kept file, so "old" and "new" are both present
            // and "new" must win.
            foreach (var text in (string[])["old", "new"])
            {
                DataFolder.WriteTogether();
                DataFolder.Write("a", Encoding.UTF8.GetBytes(text));
                DataFolder.Write("b", Encoding.UTF8.GetBytes(text));
                game.Step();
            }
            CopyFiles(data, _folder);
        }
        Directory.Delete(data, true);
    }

    /// <summary>
    /// Takes only the files directly in the folder, and fails if the target already has one of
    /// them.
    /// </summary>
    private static void CopyFiles(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }

    private string At(string name) => Path.Combine(_folder, name);
    /// <summary>
    /// Reads through the running game, so it includes writes that have not reached the disk,
    /// whereas OnDisk sees only finished files in the folder itself.
    /// </summary>
    private static string Text(string name) => Encoding.UTF8.GetString(DataFolder.Read(name)!);
    private IEnumerable<string> OnDisk() => Directory.GetFiles(_folder).Order().Where(static file => !file.EndsWith(".unfinished")).Select(File.ReadAllText);
}
