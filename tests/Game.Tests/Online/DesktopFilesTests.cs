/*
 * Runs the game on a temporary data folder and a device whose language can be set. Most tests put
 * files into the folder, let StartAgain restart the game so that it reads them, and check what the
 * configuration or the language tables then deliver; the last ones read the report file back.
 * Clean has to dispose of the run before it deletes the folder, and it resets the fields because
 * the tests share one instance.
 */
using System.Text;
using Lumora.Online;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

/// <summary>Tests the desktop layer with a real data folder: remote configuration, tables of texts, and the file of reports.</summary>
public class DesktopFilesTests : GameTest
{
    private const string Constants = """{ "game_settings": { "ConstantsConfig": "{}" } }""";

    private readonly TestDevice _device = new();
    private DirectoryInfo? _folder;
    private int _updates;

    /// <summary>
    /// The folder is made at first use and kept over restarts, so files written before one are
    /// found after it. Clean sets it to null, which gives the next test a new one.
    /// </summary>
    protected override GameOptions Options => base.Options with { Device = _device, DataFolder = (_folder ??= Directory.CreateTempSubdirectory("data")).FullName };

    private static JObject Settings => JObject.Parse(RemoteConfigProvider.GetGameSettingsJson());
    private static IEnumerable<string> Tables => PKLocalizationService.Instance.LocalizedMessages.Select(table => table.Language);

    [TearDown]
    public void Clean()
    {
        Run.Dispose();
        _folder!.Delete(recursive: true);
        (_folder, _updates, _device.Language) = (null, 0, "en-US");
    }

    [Test]
    public void AFileInTheDataFolderGoesFirstAndEachGoodEditIsRaisedOnce()
    {
        Write(RemoteConfigFile.Name, Constants);
        StartAgain();
        // Settings that the file does not name are still there, with an empty text.
        Assert.That(Settings.Count, Is.EqualTo(39));
        Assert.That(Settings.Properties().Where(p => (string?)p.Value != "").Select(p => p.Name), Is.EqualTo(["ConstantsConfig"]));
        Assert.That(_updates, Is.Zero);

        string? seen = null;
        // The handler reads the settings itself, so the new values must be in place before the
        // event is raised.
        Pellkit.config.remoteConfigUpdated += () => seen = (string?)Settings["TipsConfig"];
        Write(RemoteConfigFile.Name, """{ "game_settings": { "TipsConfig": "new" } }""");
        Run.Step(5, seconds: 1);
        Assert.That((_updates, seen), Is.EqualTo((1, "new")));

        // The first 20 characters are no complete JSON. The last good values stay, and the error
        // is logged once although five more steps follow.
        Write(RemoteConfigFile.Name, Constants[..20]);
        Run.Step(5, seconds: 1);
        Assert.That((_updates, (string?)Settings["TipsConfig"]), Is.EqualTo((1, "new")));
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
    }

    /// <summary>
    /// No text, a list in place of an object, a word in place of a truth value, and a null in a
    /// list: one such fault is enough to drop the whole file.
    /// </summary>
    [TestCase("")]
    [TestCase("[]")]
    [TestCase("""{ "runtime": { "debug": "yes" } }""")]
    [TestCase("""{ "ads_places": [null] }""")]
    public void ABrokenFileIsLoggedAndTheShippedOneDelivered(string text)
    {
        Write(RemoteConfigFile.Name, text);
        StartAgain();
        Assert.That(PKManager.Instance.RemoteConfig.AdsPlaces, Is.Not.Empty);
        Assert.That(Run.Errors.Single(), Does.Contain(RemoteConfigFile.Name));
    }

    /// <summary>
    /// A usable saved language wins over the machine's, and "zh_hans" finds the table zh. "../x" is
    /// ignored. English always comes last as the fallback, and Polish, which has no table here, is
    /// served by it alone.
    /// </summary>
    [TestCase("de-DE", "", "de en", PellkitLanguage.German)]
    [TestCase("de-DE", "zh_hans", "zh en", PellkitLanguage.Chinese)]
    [TestCase("de-DE", "../x", "de en", PellkitLanguage.German)]
    [TestCase("en-GB", "", "en", PellkitLanguage.English)]
    [TestCase("pl-PL", "", "en", PellkitLanguage.Polish)]
    [TestCase("", "", "en", PellkitLanguage.English)]
    public void TheSavedLanguageGoesBeforeTheMachines(string locale, string saved, string tables, PellkitLanguage language)
    {
        _device.Language = locale;
        Preferences.SetText(PellkitConfig.OverrideLanguageKey, saved);
        StartAgain();
        Assert.That(Tables, Is.EqualTo(tables.Split(' ')));
        Assert.That(Pellkit.getCurrentLanguage(), Is.EqualTo(language));
    }

    [Test]
    public void ADownloadedTableAnswersFirstAndTheNextFillsItsGaps()
    {
        _device.Language = "de-DE";
        WriteTable("pellkit_localization_de", """{ "hash": "1", "strings": { "Sum": "{0} {1} {2}", "Common/Support": "", "Blank": "" } }""");
        StartAgain();
        // Places count from 1 and are filled one after the other: {1} becomes "{2}", then both {2}
        // become x, while {0} stays.
        Assert.That(Pellkit.getLocalizedString("Sum", "{2}", "x"), Is.EqualTo("{0} x x"));
        Assert.That(Pellkit.getLocalizedString("Sum"), Is.EqualTo("{0} {1} {2}"));
        // An empty text counts as a gap, which a later table fills. "Blank" is in no other table
        // and stays empty, and an unknown key answers with itself.
        Assert.That(Pellkit.getLocalizedString("Common/Support"), Is.EqualTo("Support"));
        Assert.That(Pellkit.getLocalizedString("Blank"), Is.Empty);
        Assert.That(Pellkit.getLocalizedString("No/Such"), Is.EqualTo("No/Such"));
        Assert.That(Memory.Taken(() => Pellkit.getLocalizedString("Common/Support")), Is.Zero);

        var english = PKLocalizationService.Instance.LocalizedMessages[1];
        Run.Play(() => PKBridgeManager.Instance.Native.ChangeLanguage("fr"));
        Assert.That(Tables, Is.EqualTo(["fr", "en"]));
        // Only the table of the language is exchanged. The English one stays the same object and
        // is not loaded again.
        Assert.That(PKLocalizationService.Instance.LocalizedMessages[1], Is.SameAs(english));
    }

    /// <summary>
    /// A name that does not fit, JSON that breaks off, and an empty file: each time the shipped
    /// German text still answers.
    /// </summary>
    [TestCase("german", """{ "hash": "1", "strings": { "Common/Continue": "Los" } }""")]
    [TestCase("pellkit_localization_de", """{ "hash": """)]
    [TestCase("pellkit_localization_de", "")]
    public void ABadTableLeavesThoseInUse(string name, string text)
    {
        _device.Language = "de-DE";
        WriteTable(name, text);
        StartAgain();
        Assert.That(Pellkit.getLocalizedString("Common/Continue"), Is.EqualTo("Weiter"));
        Assert.That(Lines(ReportFile.Name), Has.Some.Contains("pk_localization_vantor"));
    }

    [Test]
    public void ReportsAreWrittenInOrderUpToTheLastOneAndAFullFileBecomesTheOldOne()
    {
        Run.Step();
        Write(ReportFile.OldName, "older");
        // The file is already as large as it may be, so the next report moves it to the old name,
        // where it replaces "older".
        Write(ReportFile.Name, new string('x', (int)ReportFile.MostBytes));
        Analytics.Event("bubble_taken", 1, 2, "a", 3, 4, "b", "ads");
        // The expected line has the price but not "worn": the false value is left out.
        Pellkit.trackItem("hat", 2, SourceType.Ads, new() { ["price"] = 1.5, ["worn"] = false });
        Analytics.TrackEvent("said", "{not JSON");
        // No frame runs after the reports, so the restart itself must bring the last of them to
        // the file.
        Restart();

        Assert.That(DataFolder.Read(ReportFile.OldName), Has.Length.EqualTo(ReportFile.MostBytes));
        // What stands before "method" in a line is cut off. A raw string cannot begin with a quote
        // after its three, so the expected ones begin with a space that [1..] removes.
        Assert.That(Lines(ReportFile.Name).Select(line => line[line.IndexOf("\"method\"", StringComparison.Ordinal)..]), Is.EqualTo([
            """ "method":"trackEvent","name":"bubble_taken","param1":1,"param2":2,"param3":3,"param4":4,"extra1":"a","extra2":"b","tag":"ads"}"""[1..],
            """ "method":"trackItem","name":"hat","ownedItems":2,"sourceType":2,"customData":{"price":1.5}}"""[1..],
            """ "method":"trackEvent","name":"said","extra1":"{not JSON"}"""[1..],
        ]));
    }

    [Test]
    public void ReportsThatCannotBeWrittenWarnOnceAndGoOnWhenTheyCan()
    {
        Run.Step(3);
        var path = Path.Combine(_folder!.FullName, ReportFile.Name);
        File.Delete(path);
        // A directory of the same name makes every write fail until the loop removes it before
        // "kept".
        var obstacle = Directory.CreateDirectory(path);
        foreach (var name in (string[])["lost", "lost too", "kept"])
        {
            if (name == "kept")
                obstacle.Delete();
            Analytics.TrackEvent(name, "");
            Run.Step(3);
        }
        Assert.That(Run.Log.Where(e => e.Level >= LogLevel.Warning).Select(e => e.Text), Has.One.Items.And.All.Contain("cannot be written"));
        // Reports lost in the meantime are not written later.
        Assert.That(Lines(ReportFile.Name), Has.One.Items.And.All.Contain("kept"));
    }

    private static void Write(string name, string text) => DataFolder.Write(name, Encoding.UTF8.GetBytes(text));
    private static void WriteTable(string name, string text) => Write($"{DesktopLanguages.DownloadFolder}/{name}.json", text);
    private static string[] Lines(string name) => Encoding.UTF8.GetString(DataFolder.Read(name)!).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    private void StartAgain()
    {
        Restart();
        // Assigned after the restart, so that only updates from then on are counted. It also
        // replaces handlers added by a test.
        Pellkit.config.remoteConfigUpdated = () => _updates++;
        Run.Step(3, seconds: 1);
    }
}
