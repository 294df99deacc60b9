using Engine;
using Velmoran.AssetManagement;
using Velmoran.UI;

namespace Trying;

/// <summary>A component that templates can carry.</summary>
public sealed class Lamp : Component
{
    [Stored] private Notice? _notice;
    public Notice? Notice => _notice;
}

public sealed class Notice : SettingsAsset
{
    [Stored] private string _text = "";
    public string Text => _text;
}

public sealed class TrialIcons : BaseAssetManager;

/// <summary>A widget that notes what its recycler tells it.</summary>
public sealed class TrialWidget : ListElement, ICreatable, IReceivable, IReleasable
{
    public const string Kept = "KeptBadge", Passing = "PassingBadge";

    public List<string> Heard { get; } = [];

    public static void Register() => AddressableRecycler.Objects.AddRange(
        new() { Key = Kept, AssetRef = new(TrialContent.Badge) },
        new() { Key = Passing, AssetRef = new(TrialContent.Badge), UnloadOnRelease = true });

    public void OnCreate() => Heard.Add("made");
    public void OnReceived() => Heard.Add("taken");
    public void OnReleased() => Heard.Add(Object.ActiveSelf ? "back" : "back too late");
}

/// <summary>The content of "tests/Content", packed like the game's own, with a bundle that its server lacks, a damaged one and a large one. Its
/// assets lie below "Trials".</summary>
public sealed class TrialContent : IDisposable
{
    public const string Kitchen = "Trials/Rooms/Kitchen", Notice = "Trials/Shared/Notice", Bare = "Trials/Bare/Bare";
    public const string Missing = "Trials/Missing/Gone", Damaged = "Trials/Damaged/Cracked", Large = "Trials/Large/Heavy";
    public const string Badge = "Trials/Widgets/Badge", Icons = "Trials/TrialIcons";
    /// <summary>The address of an asset that ships with the program and is in no bundle.</summary>
    public const string Stool = "Trials/Stool";

    private static readonly string Files = Path.Combine(AppContext.BaseDirectory, "trials");

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("trials");

    public TrialContent()
    {
        foreach (var file in Directory.EnumerateFiles(Files, "*", SearchOption.AllDirectories))
            Write(Path.GetRelativePath(Files, file), File.ReadAllText(file));
        // Random data, which packing cannot make smaller.
        var noise = new byte[30_000];
        new Random(1).NextBytes(noise);
        Write($"Remote/{Large}.json", $$"""{ "$type": "Notice", "_text": "{{Convert.ToBase64String(noise)}}" }""");
        Pack();
    }

    /// <summary>Options for a game that downloads nothing, with the shipped content and that of "tests/Content/Resources".</summary>
    public static GameOptions WithoutRemote => new() { Seed = 1, ContentFolders = [.. new GameOptions().ContentFolders, Files] };

    /// <summary>The content folder of the working copy from which this program was built.</summary>
    public static string WorkingCopy
    {
        get
        {
            for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
                if (File.Exists(Path.Combine(folder.FullName, "content", "content.targets")))
                    return Path.Combine(folder.FullName, "content");
            throw new DirectoryNotFoundException("This program runs inside the repository.");
        }
    }

    /// <summary>The game's data folder, which keeps what has been downloaded from one start to the next.</summary>
    public string DataFolder => Path.Combine(_folder.FullName, "data");
    /// <summary>The folder of bundles that the content source offers.</summary>
    public string RemoteFolder => Path.Combine(Content, "Remote");

    private string Content => Path.Combine(_folder.FullName, "content");

    public GameOptions Options(DeviceServices? device = null) => new()
    {
        Seed = 1,
        Device = device ?? new(),
        ContentFolders = [.. new GameOptions().ContentFolders, Content],
        DataFolder = DataFolder,
    };

    public void Write(string name, string text)
    {
        var file = Path.Combine(Content, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    public void Pack()
    {
        ContentPacker.Pack(Content, Content);
        File.Delete(BundleOf("Missing"));
        Spoil(BundleOf("Damaged"));

        string BundleOf(string name) => Directory.GetFiles(RemoteFolder, $"Trials-{name}.*").Single();
    }

    /// <summary>Changes one byte in the middle of a file.</summary>
    public static void Spoil(string file)
    {
        var bytes = File.ReadAllBytes(file);
        bytes[bytes.Length / 2] ^= 0xFF;
        File.WriteAllBytes(file, bytes);
    }

    public void Dispose() => _folder.Delete(recursive: true);
}
