/*
 * Plays with records in a real temporary folder, changes the files between two launches, and
 * checks what the player is told and which values survive. A test stores its change in
 * _betweenLaunches and calls Restart; the change runs when the next launch reads Options.
 * PlayUntil brings the game to a known state first: the likes lie in the Wallet file and the
 * unlocked person in another record, so harm to one must not touch the other. Each test has its
 * own folder below a root that is removed after the last.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Checks, in a real folder, that a player whose saved file is damaged reaches the main page, is told about it, and keeps the
/// rest.</summary>
public class DamagedFolderTests : PlayedGameTest
{
    private readonly DirectoryInfo _root = Directory.CreateTempSubdirectory("saves");

    private Action? _betweenLaunches;

    protected override GameOptions Options
    {
        // Reading the options runs the waiting action, before the new game gets its folder. The
        // action is then cleared, so that another read does not repeat it.
        get
        {
            _betweenLaunches?.Invoke();
            _betweenLaunches = null;
            return base.Options with { DataFolder = Folder };
        }
    }

    /// <summary>
    /// The ID differs for each test case, so cases do not find each other's files.
    /// </summary>
    private string Folder => Path.Combine(_root.FullName, TestContext.CurrentContext.Test.ID);
    private string Wallet => Path.Combine(Folder, "5e671acb92baf8602e9a952d177c67e1");

    [OneTimeTearDown]
    public void RemoveFolder() => _root.Delete(recursive: true);

    /// <summary>
    /// The first day ends with 40 likes and the second with 70. After the damage the likes are back
    /// at 40, from the earlier day, while the person is still unlocked.
    /// </summary>
    [TestCase("empty")]
    [TestCase("cut behind a field")]
    [TestCase("overwritten")]
    [TestCase("deleted")]
    [TestCase("impossible")]
    public void ADamagedRecordIsAsOnAnEarlierDayAndThePlayerIsToldOnce(string damage)
    {
        PlayUntil(likes: 40, person: true);
        Restart(TimeSpan.FromDays(1));
        PlayUntil(likes: 70, person: false);
        _betweenLaunches = () =>
        {
            // Read before the file is deleted or rewritten. The last case writes a well-formed
            // record whose negative Bucks cannot be right, so it has to be noticed by its content
            // and not by its form.
            var bytes = File.ReadAllBytes(Wallet);
            if (damage == "deleted")
                File.Delete(Wallet);
            else
                File.WriteAllBytes(Wallet, damage switch
                {
                    "empty" => [],
                    "cut behind a field" => bytes[..4],
                    "overwritten" => [.. bytes[..2], 1, .. bytes[3..]],
                    _ => Storage.ToFile(new PlayerData { Level = 3, Bucks = -5 }),
                });
        };

        Restart();
        Run.Play(async () =>
        {
            await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
            var said = ((SaveNotice)BaseMessageBox.Top!).ViewParam;
            Assert.That((said.Details, said.Mood), Is.EqualTo(("Level and purse", SaveNotice.Mood.Mended)));
            Assert.That(said.Message, Does.Contain("2026"));
            await Player.Tap("Answer");
            await Reach<MainPage>();
        });
        Assert.That(PlayerDataManager.Likes, Is.EqualTo(40));
        Assert.That(NarrativeDataManager.IsPersonUnlocked(Enum.GetValues<Person>()[^1]));

        // The notice was answered at the launch before. This one reaches the main page without an
        // answer and keeps the restored likes.
        Restart();
        Run.Play(Reach<MainPage>);
        Assert.That(PlayerDataManager.Likes, Is.EqualTo(40));
    }

    private void PlayUntil(int likes, bool person) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        // Another thread may still be copying the records, as it does at the first start of a day.
        DataFolder.Settle();
        PlayerDataManager.Likes = likes;
        if (person)
            NarrativeDataManager.UnlockPerson(Enum.GetValues<Person>()[^1]);
        // Lets the game run on, so that the changes are written before the caller restarts it or
        // touches its files.
        await Wait.Seconds(1, Game.Running);
    });

    [Test]
    public void AFolderThatIsDeletedDuringPlayIsWrittenAgainWhole()
    {
        PlayUntil(likes: 40, person: true);
        // The names are collected before the folder goes. Only the likes change afterwards, yet
        // each of these files must return, including the one with the person.
        var files = Directory.GetFiles(Folder).Where(static file => RecordFiles.IsOne(Path.GetFileName(file))).ToArray();
        Directory.Delete(Folder, true);
        PlayerDataManager.Likes = 41;
        Run.Step(10);
        Assert.That(files.Where(static file => !File.Exists(file)), Is.Empty);
        Restart();
        Run.Play(Reach<MainPage>);
        Assert.That((PlayerDataManager.Likes, NarrativeDataManager.IsPersonUnlocked(Enum.GetValues<Person>()[^1])), Is.EqualTo((41, true)));
    }

    [Test]
    public void RecordsOfAnOlderVersionAreWholeWithoutASeal()
    {
        PlayUntil(likes: 40, person: true);
        _betweenLaunches = () =>
        {
            // Cuts the seal off the end of each record, which leaves the older form.
            foreach (var file in Directory.GetFiles(Folder).Where(static file => RecordFiles.IsOne(Path.GetFileName(file))))
                File.WriteAllBytes(file, File.ReadAllBytes(file)[..^Seal.Length]);
        };

        // The first start reads the records without a seal, the second whatever the first has left
        // in the folder.
        for (var start = 0; start < 2; start++)
        {
            Restart();
            Run.Play(Reach<MainPage>);
            Assert.That(PlayerDataManager.Likes, Is.EqualTo(40));
        }
    }

    [TestCase(false)]
    [TestCase(true)]
    public void AFileThatCannotBeOpenedIsAskedAboutBeforeAnythingIsLost(bool playsAnyway)
    {
        PlayUntil(likes: 40, person: true);
        FileStream? inUse = null;
        Dictionary<string, byte[]> before = [];
        _betweenLaunches = () =>
        {
            // The bytes are copied before the lock below, which would bar this test from reading
            // the file too.
            before = Directory.GetFiles(Folder).ToDictionary(static name => name, File.ReadAllBytes);
            // Held open without sharing, so the game cannot open the file until the stream is
            // disposed.
            inUse = File.Open(Wallet, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        };
        Restart();
        Run.Play(async () =>
        {
            await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
            Assert.That(((SaveNotice)BaseMessageBox.Top!).ViewParam.Details, Is.EqualTo(Folder));
            // The file is still locked, so this answer must lead back to the notice instead of the
            // main page.
            await Player.Tap("Answer");
            await Wait.Seconds(2, Game.Running);
            Assert.That(BaseMessageBox.Top is SaveNotice);
            if (!playsAnyway)
                inUse!.Dispose();
            // "Answer" now finds the file free and loads 40 likes. "Other" goes on without it,
            // which gives 0 likes but keeps the person from the readable record.
            await Player.Tap(playsAnyway ? "Other" : "Answer");
            await Reach<MainPage>();
        });

        Assert.That((PlayerDataManager.Likes, NarrativeDataManager.IsPersonUnlocked(Enum.GetValues<Person>()[^1])), Is.EqualTo((playsAnyway ? 0 : 40, true)));
        PlayerDataManager.Likes = 7;
        // After playing anyway, the 7 likes must not have reached the folder: its files are
        // compared with the copies, and the next launch has 40 again. In the other case the 7 are
        // saved as usual. Disposing the stream a second time does nothing.
        _betweenLaunches = () =>
        {
            inUse!.Dispose();
            if (playsAnyway)
                Assert.That(before.Keys.Where(name => !before[name].SequenceEqual(File.ReadAllBytes(name))), Is.Empty);
        };
        Restart();
        Assert.That(PlayerDataManager.Likes, Is.EqualTo(playsAnyway ? 40 : 7));
    }
}
