using System.IO.Compression;
using System.Text.Json;
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

/// <summary>Loads saves of a simulated player that earlier versions have written. Their names say what was special: "house" had no shop, "shop" no
/// lessons, "outfits" repeated a story from where it was left, and "missions" is the flow with missions. The number is the day. `play --from` of the
/// playthrough continues any of them.</summary>
public class OldSavesTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Saves");

    private sealed record SavedDay(Dictionary<string, byte[]> Files, DateTime Now, Belongings Owned);

    private static IEnumerable<string> Names => Directory.GetFiles(Folder).Select(static file => Path.GetFileName(file).Split('.')[0]).Order();

    [TestCaseSource(nameof(Names))]
    public void ThePlayerFindsWhatTheyHadAndNothingTwice(string name)
    {
        using var file = new GZipStream(File.OpenRead(Path.Combine(Folder, $"{name}.json.gz")), CompressionMode.Decompress);
        var save = JsonSerializer.Deserialize<SavedDay>(file)!;

        var first = Start(save, name, isNewVersion: true);
        Assert.That(save.Owned.LostIn(first, damagedFile: null), Is.Empty);
        Assert.That(first.Orders, Is.SupersetOf(save.Owned.Orders));
        // Missions now pay likes. The player gets those for rooms that are finished, and with them levels and their rewards.
        if (!HasMissions(name))
            Assert.That(first.LostIn(save.Owned, damagedFile: null).Where(item => IsGift(item, save.Owned)), Is.Empty);

        var second = Start(save, name, isNewVersion: false);
        Assert.That(first.LostIn(second, damagedFile: null).Concat(second.LostIn(first, damagedFile: null)), Is.Empty);
        Assert.That(second.Orders, Is.EqualTo(first.Orders));
    }

    // A difference is no gift if the older version did not list it yet: trend tickets of finished rooms come once, some looks now bring fewer likes,
    // one story has been split in two, and lessons that the player no longer needs are marked as completed.
    private static bool IsGift(string gained, Belongings owned) => !Array.Exists(["rewards of the ", "likes beside ", "trend tickets", Belongings.StoryParts, Belongings.Lessons], gained.StartsWith)
        && (gained.Contains(':') || owned.Items.Exists(item => gained.StartsWith(item.Name, StringComparison.Ordinal)));

    private static Belongings Start(SavedDay save, string name, bool isNewVersion)
    {
        using var run = GameTest.Start(TrialContent.WithoutRemote with
        {
            FilesInMemory = save.Files,
            FirstScene = SplashScreen.Address,
            BeforeFirstScene = [() => Clock.SetUtcNow(save.Now), .. Startup.BeforeFirstScene, () => TakeFlowOf(name)],
            AfterFirstScene = Startup.AfterFirstScene,
        });
        run.Game.Start();
        Assert.That(Version.CurrentConfigVersion != Version.PreviousConfigVersion, Is.EqualTo(isNewVersion));
        run.Play(static () => Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running));
        Assert.That(run.Errors, Is.Empty);
        return Belongings.Read(isActing: false);
    }

    private static bool HasMissions(string save) => save.StartsWith("missions", StringComparison.Ordinal);

    private static void TakeFlowOf(string save)
    {
        if (!HasMissions(save))
            return;
        var settings = RemoteConfig.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "flow_with_missions.remote_config.json"))).GameSettings;
        ConstantsConfig.Instance.FromJson(settings.ConstantsConfig);
        GameConfig.Instance.FromJson(settings.GameConfig);
    }
}
