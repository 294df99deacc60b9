/*
 * Checks when features open, what is remembered of that and what is announced. A test describes
 * features with Feature, puts them in force with Begin, meets conditions with Rise or Restart, and
 * compares the announcements gathered in Heard, where the order counts. Begin without Restart
 * stands for a configuration update within one run, while Restart followed by Begin stands for a
 * new launch, possibly at another time. The first class deals with conditions and the saved
 * record, the second with features that must also wait for downloaded content.
 */
using Lumora.Data;
using Velmoran.AssetManagement;
using static Lumora.Data.FeaturesUnlockDataManager;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

/// <summary>
/// Covers features without content, so that their conditions and the saved record alone decide.
/// </summary>
public class FeatureUnlockTests : FeatureTest
{
    [Test]
    public void ANewPlayerHasWhatTheBoardNeedsAndAdsComeLater()
    {
        Init();
        Assert.That(FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures, Is.SupersetOf([FeatureNames.Default, FeatureNames.TokensDiscard, FeatureNames.WebUnlock, FeatureNames.SecondFieldScroll]));
        Rise(5);
        Assert.That((IsFeatureUnlocked(FeatureNames.ParentADSkipCooldown), IsFeatureUnlocked(FeatureNames.Inters)), Is.EqualTo((true, false)));
        Assert.That(FeaturesUnlockConfig.TriggersData.Keys, Is.SubsetOf(typeof(FeatureNames).GetFields().Select(f => f.GetValue(null))));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void AFeatureOpensOnceAndIsAnnouncedAtEachStartWithoutAWrite()
    {
        string[] features = [Feature("All", $"{Level2}, {Level5}"), Feature("One", $"{Level2}, {Level5}, {NextDay}", "OneOf"), Feature("Never", NextLaunch, "OneOf")];
        Begin(features);
        Rise(2);
        Assert.That(Heard, Is.EqualTo(["One"]));
        Rise(5);
        Assert.That(Heard, Is.EqualTo(["One", "All"]));

        // The clock goes back three days, which must not close what is already open.
        Restart(TimeSpan.FromDays(-3));
        // Taken after the restart and before Begin. SameAs compares the object and not its
        // content, so even a save of equal data in between would fail the test.
        var file = Files[FeaturesUnlockDataManager.Instance.RelativeFilePath];
        Begin(features);
        Assert.That(Heard, Is.EqualTo(["All", "One"]));
        Assert.That(Files[FeaturesUnlockDataManager.Instance.RelativeFilePath], Is.SameAs(file));
    }

    [Test]
    public void TheNextLaunchIsNoConfigurationUpdate()
    {
        var feature = Feature("Later", $"{NextLaunch}, {NextDay}, {Level2}");
        Begin(feature);
        Rise(2);
        Begin(feature);
        Assert.That(IsFeatureUnlocked("Later"), Is.False);
        Restart();
        Begin(feature);
        Assert.That(Heard, Is.EqualTo(["Later"]));
    }

    [TestCase(0)]
    [TestCase(-400)]
    public void TheNextDayBeginsAtLocalMidnightEvenAfterTheClockWasSetBack(int days)
    {
        // The local time is 23:00 in this zone.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(13), "", "");
        var feature = Feature("Tomorrow", $"{Level2}, {NextDay}");
        Begin(feature);
        Rise(2);

        // From 23:00 the clock goes to 23:50, still the same local day, and the next restart takes
        // it to 00:10. With -400 the same happens on a much earlier date: the wait must not hold
        // on to the old date but end at the first midnight that follows.
        Restart(TimeSpan.FromDays(days) + TimeSpan.FromMinutes(50));
        Begin(feature);
        Assert.That(Heard, Is.Empty);
        Restart(TimeSpan.FromMinutes(20));
        Begin(feature);
        Assert.That(Heard, Is.EqualTo(["Tomorrow"]));
        // Once the feature is open, no progress of its conditions is kept in the record.
        Assert.That(FeaturesUnlockDataManager.Instance.Data.Datas, Is.Empty);
    }

    [Test]
    public void AnUpdateReplacesTheTriggersAndWhatItDoesNotListIsNotAvailable()
    {
        Begin(Feature("Gone", AtOnce), Feature("Moved", Level2));
        Begin(Feature("Moved", Level5));
        Rise(2);
        UnlockFeature("Unlisted");
        Assert.That(Heard, Is.Empty);
        Assert.That((IsFeatureUnlocked("Gone"), IsFeatureUnlockedAndAvailable("Gone")), Is.EqualTo((true, false)));
        Rise(5);
        Assert.That(Heard, Is.EqualTo(["Moved"]));
    }

    [TestCase("""{ "$type": "TasksPresetTriggerData" }""")]
    [TestCase("""{ "$type": "PlayerLevelTriggerData", "Operator": "=<" }""")]
    public void AFaultyFeatureStaysClosedIsNamedAndSparesTheOthers(string fault)
    {
        Begin(Feature("Faulty", $"{Level2}, {fault}", "OneOf"), Feature("Sound", Level2));
        Rise(2);
        Assert.That(Heard, Is.EqualTo(["Sound"]));
        Assert.That(Run.Errors.Single(), Does.Contain("Faulty"));
    }

    [Test]
    public void ATextThatNamesAnotherClassIsRefusedWhole()
    {
        Assert.That(() => Begin(Feature("Odd", """{ "$type": "PlayerData" }""")), Throws.TypeOf<ContentException>());
        Assert.That(IsFeatureAvailable(FeatureNames.Default));
    }

    [Test]
    public void AFeatureIsAddedToARestoredRecordInSpiteOfTheLock()
    {
        Begin(Feature("Local", AtOnce), Feature("Cloud", Level5));
        Storage.SaveData(new FeaturesUnlockData { UnlockedFeatures = ["Restored"] }, FeaturesUnlockDataManager.Instance.RelativeFilePath);
        BaseDataManager.LockSavesAfterCloudRestore();
        UnlockAfterCloudSave("Cloud");
        Restart();
        Assert.That(FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures, Is.EquivalentTo(["Restored", "Cloud"]));
    }
}

/// <summary>
/// Covers features that name a popup as their content: they open only when their conditions are met
/// and that popup is on the device.
/// </summary>
public class FeatureContentTests : FeatureTest
{
    private TrialContent? _content;

    protected override GameOptions Options => (_content ??= new()).Options();

    [TearDown]
    public void RemoveContent()
    {
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void AFeatureWaitsForItsContentAlsoWhenThatWasRemoved()
    {
        var feature = Feature("Kitchen", AtOnce, content: "KitchenPopup");
        for (var start = 0; start < 2; start++)
        {
            Launch(feature);
            Assert.That((IsFeatureUnlocked("Kitchen"), Heard.Count), Is.EqualTo((false, 0)));
            Download();
            Assert.That(Heard, Is.EqualTo(["Kitchen"]));

            Restart();
            Launch(feature);
            Assert.That(Heard, Is.EqualTo(["Kitchen"]));
            foreach (var bundles in Directory.GetDirectories(_content!.DataFolder))
                Directory.Delete(bundles, recursive: true);
            Restart();
        }
    }

    [Test]
    public void ADownloadOpensOnlyWhatWaitedForContent()
    {
        Launch(Feature("Kitchen", AtOnce, content: "KitchenPopup"), Feature("Later", $"{Level2}, {NextLaunch}"), Feature("High", Level5, content: "KitchenPopup"),
            Feature("Lost", AtOnce, content: "MissingPopup"), Feature("Misspelt", AtOnce, content: "NowherePopup"));
        Rise(2);
        Download();
        Assert.That(Heard, Is.EqualTo(["Kitchen"]));
        Assert.That(Run.Errors, Has.Some.Contain("Misspelt"));
    }

    [Test]
    public void AnUpdateCallsOffTheWaitForContent()
    {
        Launch(Feature("Kitchen", AtOnce, content: "KitchenPopup"), Feature("Twin", AtOnce, content: "KitchenPopup"));
        Begin(Feature("Kitchen", Level5, content: "KitchenPopup"), Feature("Twin", AtOnce, content: "KitchenPopup"));
        Download();
        Assert.That(Heard, Is.EqualTo(["Twin"]));
    }

    [Test]
    public void ATesterOpensEverythingAsItsContentComes()
    {
        Launch(Feature("Plain", Level5), Feature("Kitchen", Level5, content: "KitchenPopup"));
        AnalyticsDataManager.UnlockAllTriggers();
        Download();
        Assert.That(Heard, Is.EqualTo(["Plain", "Kitchen"]));
    }

    /// <summary>
    /// Starts the assets and describes the remote popups before the features that refer to them
    /// come into force.
    /// </summary>
    private void Launch(params string[] features)
    {
        Run.Play(() => Assets.InitializeAsync(true));
        AddressableViewsTriggersConfig.Instance.FromJson($$"""
            { "_triggersData": { "_dictionary": [
              ["KitchenPopup", { "LoadType": "Remote", "AssetAddress": "{{TrialContent.Kitchen}}" }],
              ["MissingPopup", { "LoadType": "Remote", "AssetAddress": "{{TrialContent.Missing}}" }],
              ["NowherePopup", { "LoadType": "Remote", "AssetAddress": "No/Such/Address" }]
            ] } }
            """);
        // A new configuration may arrive while the first checks are under way.
        Begin(features);
        Begin(features);
        // Gives the content checks a few frames, so that tests can rely on their outcome, also
        // where nothing should have opened.
        Run.Step(5);
    }

    /// <summary>
    /// Needs a feature named Kitchen or Twin that can open, or else the wait runs into its limit.
    /// The extra steps afterwards give any other feature time to open by mistake and be heard.
    /// </summary>
    private void Download()
    {
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        Run.Play(() => Wait.Until(() => IsFeatureUnlocked("Kitchen") || IsFeatureUnlocked("Twin"), Game.Running), limit: 600);
        Run.Step(30);
    }
}
