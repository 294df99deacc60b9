/*
 * Tests the player's switches, the remotely changeable constants, the debug switches and the
 * popups that introduce a game flow. Settings and debug values are changed through static
 * properties, and Restart shows what was stored. Configurations are changed with FromJson on their
 * shared instance, and the test then reads the static properties that draw on it. Token
 * replacements also need GameConfig.Init before a new text takes effect.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Tests;

public class SettingsTests : GameTest
{
    /// <summary>
    /// Reads the properties at each access, so it can be compared again after a restart.
    /// </summary>
    private static bool[] Switches => [SettingsDataManager.Sound, SettingsDataManager.Music, SettingsDataManager.Vibration, SettingsDataManager.Notifications];

    [Test]
    public void SwitchesStartOnAreAnnouncedOnceAndHoldFromTheFirstSoundOfTheNextStart()
    {
        Assert.That(Switches, Is.All.True);
        List<string> heard = [];
        SettingsDataManager.SoundChanged += on => heard.Add($"sound {on}");
        SettingsDataManager.MusicChanged += on => heard.Add($"music {on}");
        SettingsDataManager.NotificationChanged += on => heard.Add($"notifications {on}");
        // A chained assignment runs from right to left, so Sound is set first and Notifications
        // last, which gives the order expected below. The second round changes nothing and must
        // announce nothing.
        for (var i = 0; i < 2; i++)
            SettingsDataManager.Notifications = SettingsDataManager.Vibration = SettingsDataManager.Music = SettingsDataManager.Sound = false;
        Assert.That(heard, Is.EqualTo(["sound False", "music False", "notifications False"]));

        Restart();
        // Both sounds still play when switched off, but at volume 0. A single step is enough to
        // show that nothing is heard before the stored settings apply.
        Sounds.Home.home_theme_2.PlayMusic(fadeIn: 0);
        Sounds.Click.click.PlaySound();
        Run.Step();
        Assert.That(Switches, Is.All.False);
        Assert.That(VibrationManager.IsEnabled, Is.False);
        Assert.That(Playing().Select(s => s.Volume), Is.EqualTo([0, 0]));

        // The music was started while muted and must come back without being started again. Single
        // also demands that the click has ended by then.
        SettingsDataManager.Music = true;
        Run.Step(90);
        Assert.That(Playing().Single().Volume, Is.EqualTo(1));

        static IEnumerable<SoundSource> Playing() => Scene.FindAll<SoundSource>().Where(s => s.IsPlaying);
    }

    [Test]
    public void ARemoteTextChangesWhatItNamesOrNothingAtAll()
    {
        var shipped = Json.Write(ConstantsConfig.Instance);
        // The period is valid and comes first, but the unknown flow name makes the whole text
        // fail. Comparing the written configuration shows that the 7 was not left behind.
        Assert.That(() => ConstantsConfig.Instance.FromJson("""{ "_savePeriod": 7, "_flowType": "Round" }"""), Throws.TypeOf<ContentException>());
        Assert.That(Json.Write(ConstantsConfig.Instance), Is.EqualTo(shipped));

        ConstantsConfig.Instance.FromJson("""{ "_savePeriod": 7 }""");
        Assert.That(ConstantsConfig.SavePeriod, Is.EqualTo(7));
        // Counts the lines that are not in the shipped text. Exactly one may differ, so the fields
        // that the text does not name keep their values.
        Assert.That(Json.Write(ConstantsConfig.Instance).Split('\n').Except(shipped.Split('\n')).Count(), Is.EqualTo(1));
    }

    /// <summary>
    /// Flow 0 is the default one, 1 and 2 are both linear, and 3 is mergeless.
    /// </summary>
    [TestCase(0, true, false, false)]
    [TestCase(1, false, true, false)]
    [TestCase(2, false, true, false)]
    [TestCase(3, false, false, true)]
    public void EachFlowIsOneOfThreeKinds(int flow, bool isDefault, bool isLinear, bool isMergeless)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": {{flow}} }""");
        Assert.That((ConstantsConfig.IsDefaultFlow, ConstantsConfig.IsLinearFlow, ConstantsConfig.IsMergelessFlow), Is.EqualTo((isDefault, isLinear, isMergeless)));
    }

    [Test]
    public void TokenReplacementsCountFromTheNextInitialisationAndTheLastWholePairHolds()
    {
        GameConfig.Init();
        // The first two pairs replace the same token, so the later one wins and gives Purse 3. The
        // third has no replacement and is passed over without spoiling the others.
        GameConfig.Instance.FromJson("""
            { "_tokenReplacementConfig": { "_replacementPairs": [[["Pie", 1], ["Purse", 2]], [["Pie", 1], ["Purse", 3]], { "_from": ["Pie", 1] }] } }
            """);
        Assert.That(GameConfig.TokenReplacementConfig.TryGetValue(TokenType.Pie, 1, out _), Is.False);

        GameConfig.Init();
        GameConfig.TokenReplacementConfig.TryGetValue(TokenType.Pie, 1, out var found);
        Assert.That((found?.Type, found?.Level), Is.EqualTo((TokenType.Purse, 3)));
        Assert.That(GameConfig.TokenReplacementConfig.TryGetValue(TokenType.Pie, 2, out _), Is.False);
    }

    [Test]
    public void AnyStoredNumberAboveZeroIsOnExceptForTheFastTime()
    {
        // A stored 2 turns the analytics log on but leaves the fast time off. ShowBanner was not
        // stored and reads as on.
        Preferences.SetInt("DebugConfig.EnableAnalyticsLog", 2);
        Preferences.SetInt("DebugManager.FastTimeForEpisode", 2);
        DebugConfig.ShowReward = false;
        Restart();
        Assert.That((DebugConfig.EnableAnalyticsLog, DebugConfig.FastTimeForEpisode, DebugConfig.ShowReward, DebugConfig.ShowBanner), Is.EqualTo((true, false, false, true)));
    }

    [Test]
    public void AMasterBuildIgnoresAllDebugSwitchesButTheFastTime()
    {
        // The environment is a private static field, so the test reaches it by reflection.
        typeof(Version).GetField("_environment", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Static)!.SetValue(null, VersionEnvironment.Master);
        DebugVariables.NextPurchase = Shop.PurchaseTrouble.Fails;
        Assert.That(DebugVariables.NextPurchase, Is.EqualTo(Shop.PurchaseTrouble.None));
        (DebugConfig.ShowReward, DebugConfig.EnableAnalyticsLog, DebugConfig.FastTimeForEpisode) = (false, true, true);
        // ShowReward was set to false and the log to true, yet both read the opposite. Only the
        // fast time keeps what was assigned.
        Assert.That((DebugConfig.ShowReward, DebugConfig.EnableAnalyticsLog, DebugConfig.FastTimeForEpisode), Is.EqualTo((true, false, true)));
    }

    [Test]
    public void EveryFlowHasThreePicturedStepsItsTextsAndAPage([Values] FlowPopupConfig.FlowType type)
    {
        var flow = FlowPopupConfig.FlowConfigs[type];
        Assert.That(flow.Type, Is.EqualTo(type));
        // Distinct runs before the count, so a picture used for two steps would leave fewer than
        // three.
        Assert.That(flow.Params.SlotParams.Select(s => FlowPopupConfig.Sprites[s.SpriteId]).Distinct().Count(), Is.EqualTo(3));
        // The page is stored as a class name. Renaming a page class without changing the flow's
        // entry fails here.
        Assert.That(ViewConfigTable.PathsOf<BasePage>().Keys.Select(page => page.Name), Has.Member(flow.Params.PageToOpen));
        // A text without a translation shows up either as empty or as its own key, and both are
        // refused.
        foreach (var key in flow.Params.SlotParams.Select(s => s.Description).Concat([flow.Params.Title, flow.Params.Description, flow.Params.ButtonLabel]))
            Assert.That(TextLocalization.GetTranslations(key), Is.Not.Empty.And.Not.EqualTo(key));
    }
}
