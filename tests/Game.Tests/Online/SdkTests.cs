/*
 * Tests the SDK layer below the game's own reports: its start, its threads, its remote
 * configuration, consent, rating, frame rate, log and language codes. The SDK is initialised
 * before a test's body runs but is ready only after a step, so most tests call Run.Step first.
 * Events finds the reports of one name among those held in memory, and Restart shows what outlasts
 * a run.
 */
using Lumora.Online;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

public class SdkTests : GameTest
{
    private static IEnumerable<Report> Events(string name) => PKBridgeManager.Instance.Native.Reports.InMemory.Where(r => Equals(r["name"], name));

    [Test]
    public void ItStartsOnceAndStaysThroughSceneChanges()
    {
        var config = Pellkit.config;
        // This is the second call, since the SDK was initialised before the test. It must leave
        // the first configuration in place and be reported as an exception.
        Pellkit.init(new());
        Assert.That(PKManager.Instance.IsInitialized, Is.False);
        // The scene goes before the first step, so the start has to finish although the scene it
        // began in is gone.
        Scene.Active.Unload();
        Run.Step();

        Assert.That(PKManager.Instance.IsInitialized && RemoteConfigProvider.IsInitialized);
        Assert.That(Pellkit.config, Is.SameAs(config));
        Assert.That(Scene.FindAll<PellkitHost>().Select(host => host.Name), Is.EqualTo(["[Pellkit]"]));
        Assert.That(Run.Errors, Is.EqualTo(["Pellkit Initialize method has already been called."]));
        Assert.That(PKBridgeManager.Instance.Native.Reports.InMemory.Select(r => r["name"]), Is.EqualTo(["vantor_engine", "pk_version_vantor", "pk_vantor_exception"]));
        Assert.That(Events("pk_vantor_exception").Single()["extra1"], Is.EqualTo("Pellkit.init() method was called 2 times."));
    }

    [Test]
    public void CallsFromAnotherThreadAreHandledOnTheMainOne()
    {
        Run.Step();
        var callbacks = new PellkitBridgeCallbacks();
        var heardOn = 0;
        Pellkit.config.onDeepLinkReceived = _ => heardOn = Environment.CurrentManagedThreadId;
        var other = Task.Run(() =>
        {
            callbacks.OnDeepLinkReceived("house");
            return Pellkit.getCurrentLanguage();
        });
        // The main thread has to keep stepping while the other one waits. Blocking on the task
        // here would stop the steps that handle its calls.
        while (!other.IsCompleted)
            Run.Step();
        // The callback ran on the thread of the test, and the language still came back to the
        // other one.
        Assert.That((heardOn, other.Result), Is.EqualTo((Environment.CurrentManagedThreadId, PellkitLanguage.English)));
    }

    [Test]
    public void ExceptionsBecomeOneEventInSixSeconds()
    {
        foreach (var message in new[] { "first", "second", "third" })
        {
            // The exceptions come at 0, 3 and 6 seconds. The second falls within six seconds of
            // the first and is dropped; the third is far enough away.
            Task.FromException(new FormatException(message)).Forget();
            Run.Step(seconds: 3);
        }
        // The text after the fixed prefix is JSON, so the prefix is cut off before parsing.
        var records = Events("pk_vantor_exception").Select(r => JObject.Parse(((string)r["extra1"]!)["[DebugService]: exception: ".Length..])).ToArray();
        Assert.That(records.Select(r => (string?)r["message"]), Is.EqualTo(["FormatException: first", "FormatException: third"]));
        Assert.That((string?)records[0]["stackTrace"], Does.Contain("Forget"));
        Assert.That((string?)records[0]["scene"], Is.EqualTo(Scene.Active.Name));
    }

    [TestCase("")]
    [TestCase("[]")]
    public void ATextThatIsNoConfigurationIsReported(string text)
    {
        Run.Step();
        var before = PKManager.Instance.RemoteConfig;
        RemoteConfigManager.Instance.ConfigInitialized(text);
        // The same object must remain: a text that cannot be used replaces nothing, not even with
        // defaults.
        Assert.That(PKManager.Instance.RemoteConfig, Is.SameAs(before));
        Assert.That(Events("pk_vantor_exception").Single()["extra1"], Is.EqualTo($"[RemoteConfigManager] No data: {text}"));
    }

    [Test]
    public void ARevokedConsentStaysRevokedAndNoReportIsKept()
    {
        // Checked first, so that the false after the restart is known to come from the withdrawal.
        Assert.That(PKManager.Instance.IsGdprApplicable());
        PKManager.Instance.RevokeGdprConsent();
        Restart();
        Run.Step();
        Assert.That(PKManager.Instance.IsGdprApplicable(), Is.False);
        Assert.That(PKBridgeManager.Instance.Native.Reports.InMemory, Is.Empty);
    }

    [Test]
    public void ARatingIsKeptLocallyAndSendsNobodyToAStore()
    {
        Assert.That(Pellkit.showCustomRateAppPopup(5), Is.False);
        // The rating is read only after a restart, which shows that it was stored and not just
        // held in memory.
        Restart();
        Assert.That(Preferences.GetInt("Pellkit.Rating"), Is.EqualTo(5));
    }

    [TestCase(50, 0)]
    [TestCase(20, 1)]
    public void TheFirstMinutesFrameRateIsReportedOnceAndTaggedWhenPoor(int rate, int tags)
    {
        Run.Step();
        var settings = PKManager.Instance.RemoteConfig.Runtime;
        (settings.FpsTagEnabled, settings.FpsTagMinRate) = (1, 30);
        // The number of steps times their length is 130 seconds at either rate, for instance 6500
        // steps of 0.02 seconds at 50. Single() then shows that more than two minutes bring just
        // one report. Only 20 lies below the minimum of 30 and is tagged.
        Run.Step(130 * rate, seconds: 1.0 / rate);
        Assert.That((Events("pk_fps").Single()["param1"], Events("pk_fps_tag").Count()), Is.EqualTo((rate, tags)));
    }

    [Test]
    public void ItsOwnLogIsSilentUntilTheConfigurationAsksForIt()
    {
        Run.Step();
        PellkitDebug.Log("before");
        RemoteConfigManager.Instance.ConfigInitialized("""{ "runtime": { "debug": 1 } }""");
        PellkitDebug.Log(PKManager.Instance.RuntimeInfo.Language);
        // "before" was logged while the log was silent, and it must not turn up later either.
        Assert.That(Run.Log.Select(e => e.Text), Has.Member("[Pellkit Vantor]: en").And.None.Contains("before"));
    }

    /// <summary>
    /// Case and outer spaces do not matter, and an unknown region falls back to the language:
    /// "zh_Hans_CN" gives Chinese, though "ZH_hans" gives ChineseSimplified. An unknown code gives
    /// English, but a blank one gives Unknown.
    /// </summary>
    [TestCase("pt_BR", PellkitLanguage.Portuguese)]
    [TestCase(" ZH_hans ", PellkitLanguage.ChineseSimplified)]
    [TestCase("zh_Hans_CN", PellkitLanguage.Chinese)]
    [TestCase("xx", PellkitLanguage.English)]
    [TestCase("-", PellkitLanguage.English)]
    [TestCase(" ", PellkitLanguage.Unknown)]
    public void ACodeNamesItsLanguage(string code, PellkitLanguage language) => Assert.That(PellkitLanguageCodes.ToLanguage(code), Is.EqualTo(language));
}
