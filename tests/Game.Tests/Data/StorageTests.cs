/*
 * Tests how records are saved, loaded and recovered, with files on a real disk. A small record,
 * Shelf, and its manager stand for any saved data, and Restart forces the manager to read its file
 * again. Each test works in a folder of its own below one temporary root. A missing file is
 * normal, a damaged one is set aside and replaced, and one that cannot be opened must stay as it
 * is.
 */
using Lumora.Data;
using ProtoBuf;

namespace Lumora.Tests;

/// <summary>Tests saved records in a real folder.</summary>
public class StorageTests : GameTest
{
    /// <summary>
    /// Several members start with something other than zero or empty. A loader that ignores stored
    /// zeros, or adds to a list instead of replacing it, would therefore be noticed.
    /// </summary>
    [ProtoContract]
    public sealed class Shelf
    {
        [ProtoMember(1)] public bool IsOpen = true;
        [ProtoMember(2)] public int Count = 7;
        [ProtoMember(3)] public Currency Currency = Currency.Gems;
        [ProtoMember(4)] public string Label = "new";
        [ProtoMember(5)] public List<int> Sizes = [1];
        [ProtoMember(6)] public Dictionary<int, int> Stock = [];
        [ProtoMember(7)] public DateTime Dusted;
        [ProtoMember(8)] public List<string?> Notes = [];
        [ProtoMember(9)] public HashSet<int> Hooks { get; } = [];
    }

    private sealed class ShelfManager : SingletonBaseDataManager<ShelfManager, Shelf>;

    private readonly DirectoryInfo _root = Directory.CreateTempSubdirectory("saves");

    /// <summary>
    /// The test's ID names the folder, so a restart within a test finds its files again while other
    /// tests do not see them.
    /// </summary>
    protected override GameOptions Options => base.Options with { DataFolder = Path.Combine(_root.FullName, TestContext.CurrentContext.Test.ID) };

    private static string ShelfFile => Path.Combine(DataFolder.Path!, ShelfManager.Instance.RelativeFilePath);
    /// <summary>
    /// Counts warnings and errors alike, since both lie above Info.
    /// </summary>
    private IEnumerable<LogEntry> Complaints => Run.Log.Where(static e => e.Level > LogLevel.Info);

    [OneTimeTearDown]
    public void RemoveFolder() => _root.Delete(recursive: true);

    [Test]
    public void ARecordComesBackExactlyAsSavedWhateverANewOneStartsWith()
    {
        // Zero, false and empty values replace the starting ones. If the loader merely added to
        // Sizes, it would give 1, 0, 3, 2.
        var saved = ShelfManager.Instance.Data = new()
        {
            IsOpen = false,
            Count = 0,
            Currency = Currency.Unknown,
            Label = "",
            Sizes = [0, 3, 2],
            Stock = { [0] = 0 },
            Dusted = Clock.UtcNow,
            Hooks = { 4 },
        };
        ShelfManager.Instance.Save();
        Restart();

        Assert.That(ShelfManager.Instance.Data, Is.Not.SameAs(saved).And.EqualTo(saved).UsingPropertiesComparer());
        // Checked separately because comparing two DateTime values ignores their kind.
        Assert.That(ShelfManager.Instance.Data.Dusted.Kind, Is.EqualTo(DateTimeKind.Utc));
    }

    /// <summary>
    /// The first text holds a Count of 8. The second breaks off before the value, so it gives no
    /// record and one load error, while a missing file gives no record and no complaint.
    /// </summary>
    [TestCase("\x10\x08", 8, 0)]
    [TestCase("\x10", null, 1)]
    [TestCase(null, null, 0)]
    public void ARecordCanComeWithTheGame(string? file, int? count, int complaints)
    {
        using var content = new ContentFolder(file is null ? [] : [("Shelf.bytes", file)]);
        // The game from the set-up must end before another one starts on the prepared content.
        Run.Dispose();
        using var run = Start(content.Options);
        Assert.That((Storage.LoadConfig<Shelf>("Shelf.bytes")?.Count, run.Log.Count(static e => e.Text.StartsWith("[Storage] Load error"))), Is.EqualTo((count, complaints)));
    }

    [Test]
    public void AMissingFileGivesAFreshRecordSilently()
    {
        Assert.That(ShelfManager.Instance.Data.Count, Is.EqualTo(7));
        // Reading alone must not create a file.
        Assert.That(File.Exists(ShelfFile), Is.False);
        Assert.That(Complaints, Is.Empty);
    }

    [TestCase(0)]
    [TestCase(3)]
    public void ADamagedFileIsKeptAsideWithOneWarning(int length)
    {
        const string Wallet = "5e671acb92baf8602e9a952d177c67e1";
        DataFolder.Write(Wallet, Enumerable.Repeat((byte)0xFF, length).ToArray());
        // Adding to Likes first reads the damaged record. The file is put aside, a fresh record
        // starts at zero, and the 5 reaches the new file without a call to Save here.
        PlayerDataManager.Likes += 5;

        Assert.That(Complaints.Single(), Has.Property("Level").EqualTo(LogLevel.Warning).And.Property("Text").StartsWith("[Storage] Load error: "));
        Assert.That(DataFolder.Read(Wallet + ".damaged"), Has.Length.EqualTo(length));
        Assert.That(Storage.LoadData<PlayerData>(Wallet)!.Likes, Is.EqualTo(5));
    }

    [Test]
    public void AFileThatCannotBeOpenedIsNeverReplaced()
    {
        ShelfManager.Instance.Data.Count = 99;
        ShelfManager.Instance.Save();
        Restart();

        using (File.Open(ShelfFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // Nothing has been loaded after the restart, so a Save at this point could only write
            // a fresh record over the 99. It has to log one error and leave the file alone.
            Assert.That(() => ShelfManager.Instance.Data, Throws.InstanceOf<IOException>());
            ShelfManager.Instance.Save();
        }
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
        Assert.That(ShelfManager.Instance.Data.Count, Is.EqualTo(99));
    }

    [Test]
    public void AWriteThatFailsHalfWayIsLoggedAndSpoilsNeitherFileNorRecord()
    {
        var shelves = ShelfManager.Instance;
        shelves.Save();
        shelves.Data.Count = 8;
        // The serializer cannot write a null inside a list, so this save fails after it has begun.
        // The file still holds 7, and the record in memory keeps its 8 for the next save.
        shelves.Data.Notes = ["written", null];
        shelves.Save();
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
        Assert.That(Storage.LoadData<Shelf>(shelves.RelativeFilePath)!.Count, Is.EqualTo(7));

        shelves.Data.Notes.Clear();
        shelves.Save();
        Assert.That(Storage.LoadData<Shelf>(shelves.RelativeFilePath)!.Count, Is.EqualTo(8));
    }

    [Test, Platform(Exclude = "Win", Reason = "Links need a right of their own there")]
    public void DeletingAllDataFollowsNoLinkOutOfTheFolder()
    {
        var outside = _root.CreateSubdirectory("photos").FullName;
        File.WriteAllText(Path.Combine(outside, "holiday"), "");
        ShelfManager.Instance.Save();
        // The switch is stored as a preference. Its return to true below shows that preferences
        // are deleted as well.
        DebugConfig.ShowBanner = false;
        // Deleting may remove the link but not go through it, so the file in the outer folder has
        // to survive.
        Directory.CreateSymbolicLink(Path.Combine(DataFolder.Path!, "link"), outside);

        Storage.DeleteAllData();

        Assert.That(Directory.GetFileSystemEntries(DataFolder.Path!), Is.Empty);
        Assert.That(DebugConfig.ShowBanner);
        Assert.That(Directory.GetFiles(outside), Has.Length.EqualTo(1));
    }
}
