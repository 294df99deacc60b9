/*
 * Tests the player's wallet and level as kept by PlayerDataManager: how amounts change, what is
 * saved, which events are raised and what the top bar shows. Listen writes the events as short
 * texts into one list, so that a test can compare their order and numbers at once. Amounts that a
 * test needs beforehand are set before Listen is called, which keeps them out of the list. Restart
 * shows what was really saved.
 */
using Lumora.Data;
using Lumora.Scenes;
using static Lumora.CurrencyBarUpdateType;
using static Lumora.Data.PlayerDataManager;

namespace Lumora.Tests;

public class WalletTests : GameTest
{
    private const GamePlacement Place = GamePlacement.EpisodeUnlock;

    /// <summary>
    /// NUnit by default runs the tests of a class on one instance, so texts from an earlier test
    /// may still be here until Listen clears them.
    /// </summary>
    private readonly List<string> _heard = [];

    [Test]
    public void ANewProfileGetsItsStartOnce()
    {
        ConstantsConfig.Instance.FromJson("""{ "_initialGemsAmount": 12, "_initialBucksAmount": 34 }""");
        Init();
        Assert.That((PlayerDataManager.Instance.Data.Level, Gems, Bucks, GetQuantity(Currency.Energy)), Is.EqualTo((1, 12, 34, 200)));

        // 150 of the 200 energy are spent, so 50 must remain. A start given twice would show 200
        // again after the second Init.
        Spend(150, Currency.Energy, Place, None);
        Restart();
        Init();
        Assert.That((Gems, Bucks, GetQuantity(Currency.Energy), GetSpentCurrency(Currency.Energy)), Is.EqualTo((12, 34, 50, 150)));
    }

    /// <summary>
    /// Spending 50 of 30 stops at 0, but the report and the spent total both say 50. A change of 0
    /// counts as received. Cups are reported as spent without being added to a total. The largest
    /// int on top of 30 stays at the largest int instead of overflowing.
    /// </summary>
    [TestCase(Currency.Bucks, -50, "spent 50: 30 to 0", 50)]
    [TestCase(Currency.Stars, -30, "spent 30: 30 to 0", 30)]
    [TestCase(Currency.Gems, 0, "received 0: 30 to 30", 0)]
    [TestCase(Currency.Cups, -10, "spent 10: 30 to 20", 0)]
    [TestCase(Currency.Gems, int.MaxValue, "received 2147483647: 30 to 2147483647", 0)]
    public void AChangeIsSavedBeforeItIsAnnouncedAndReported(Currency currency, int change, string report, int spent)
    {
        Set(30, currency, None);
        Listen();
        byte[]? fileWhenAnnounced = null;
        var fileBefore = Files[PlayerDataManager.Instance.RelativeFilePath];
        // Takes the file as it is when the event is raised. It must differ from the earlier one,
        // so the save came first, and be the same array as at the end, so no other save followed.
        CurrencyChanged += () => fileWhenAnnounced = Files[PlayerDataManager.Instance.RelativeFilePath];

        var after = Adjust(change, currency, Place, None);

        Assert.That(_heard, Is.EqualTo(["changed", report]));
        Assert.That(fileWhenAnnounced, Is.Not.SameAs(fileBefore).And.SameAs(Files[PlayerDataManager.Instance.RelativeFilePath]));
        Restart();
        Assert.That((GetQuantity(currency), GetSpentCurrency(currency)), Is.EqualTo((after, spent)));
    }

    [TestCase(30, true, 0)]
    [TestCase(31, false, 30)]
    public void TryingToSpendNeedsTheFullAmount(int price, bool isPaid, int left)
    {
        Receive(new GameResource(30, Currency.Bucks), Place, None);
        // Tuple items are evaluated from left to right, so Bucks is read after the attempt. A
        // price of 31 against 30 takes nothing.
        Assert.That((TrySpend(new GameResource(price, Currency.Bucks), Place, None), Bucks), Is.EqualTo((isPaid, left)));
    }

    [Test]
    public void SettingALowerAmountIsSpendingAndLikesWrittenDirectlyAreNoTransaction()
    {
        Set(140, Currency.Gems, None);
        Listen();
        // Going from 140 to 100 is reported as 40 spent. Writing Likes raises only the general
        // event, and -5 is stored as 0.
        Set(100, Currency.Gems, None);
        Likes = -5;
        Assert.That(_heard, Is.EqualTo(["changed", "spent 40: 140 to 100", "changed"]));
        Assert.That(Likes, Is.Zero);
    }

    [Test]
    public void TheTopBarShowsTheStartAtOnceAndFollowsAChangeAsAsked()
    {
        ConstantsConfig.Instance.FromJson("""{ "_initialGemsAmount": 12, "_initialBucksAmount": 34 }""");
        ShellScene.Prepare();
        Run.Play(() => MainTopBar.Instance!.DoShow(LayerHelper.Page, false, false, false, Currency.Gems, Currency.Bucks));
        Init();
        Assert.That((MainTopBar.GemsBar.Value, MainTopBar.BucksBar.Value), Is.EqualTo((12, 34)));

        // Apply makes the bar count up to 12 + 1000, still moving after 45 and done after 5 more.
        // None leaves the other bar at 34 although the wallet now holds 39.
        Receive(1000, Currency.Gems, Place, Apply);
        Receive(5, Currency.Bucks, Place, None);
        Run.Step(45);
        Assert.That(MainTopBar.GemsBar.IsAnimationPlaying);
        Run.Step(5);
        Assert.That((MainTopBar.GemsBar.Value, MainTopBar.BucksBar.Value), Is.EqualTo((1012, 34)));
    }

    [Test]
    public void EnergyMayGoAboveItsCap()
    {
        Init();
        Assert.That(Receive(50, Currency.Energy, Place, None), Is.EqualTo(250));
    }

    [Test]
    public void WhatIsUnknownIsRefusedWithoutAChange()
    {
        Listen();
        Assert.That(() => Receive(1, Currency.Unknown, Place, None), Throws.TypeOf<ArgumentOutOfRangeException>());
        // The bar type is checked before the amount is touched; otherwise "changed" would be in
        // the list.
        Assert.That(() => Receive(1, Currency.Gems, Place, (CurrencyBarUpdateType)9), Throws.TypeOf<ArgumentOutOfRangeException>());
        Assert.That(() => GetSpentCurrency(Currency.Likes), Throws.TypeOf<ArgumentOutOfRangeException>());
        Assert.That(_heard, Is.Empty);
    }

    /// <summary>
    /// The thresholds are 0, 100 and 300, so 250 likes reach level 2. For stored level 2 the bar
    /// shows (250 - 100) / (300 - 100) = 0.75. For stored level 1 it would be 2.5 and is cut to 1,
    /// and 50 likes at stored level 2 would be negative and give 0. The last level shows a full
    /// bar.
    /// </summary>
    [TestCase(250, 1, 2, 1f)]
    [TestCase(250, 2, 2, 0.75f)]
    [TestCase(50, 2, 1, 0f)]
    [TestCase(900, 3, 3, 1f)]
    public void LikesReachALevelButTheBarFollowsTheStoredOne(int likes, int stored, int reached, float progress)
    {
        GameConfig.Instance.FromJson("""{ "_levelsConfig": { "Levels": [0, 100, 300] } }""");
        SetLevel(stored);
        Likes = likes;
        Assert.That((Level, CalculateCurrentLevel(), LevelProgress), Is.EqualTo((stored, reached, progress)));
    }

    [Test]
    public void EachLocalDayCountsOnceAndTheLastThirtyAreKept()
    {
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(14), "", "");
        var first = Clock.Now.Date;
        // 62 starts 12 hours apart touch 31 local days, two on each, provided that the first falls
        // before local noon. The history drops day 0 and keeps days 1 to 30, while LifeTime still
        // counts 31.
        for (var start = 0; start < 62; start++)
        {
            Init();
            Restart(TimeSpan.FromHours(12));
        }
        Assert.That(LifeTime, Is.EqualTo(31));
        Assert.That(ActiveDaysHistory, Is.EqualTo(Enumerable.Range(1, 30).Select(day => first.AddDays(day))));
    }

    [Test]
    public void ReadingAllocatesNothing()
    {
        // Done outside the measurement, so that what the set-up allocates is not counted as
        // reading.
        FeaturesUnlockDataManager.Init();
        Assert.That(Memory.Taken(() => _ = (GetQuantity(Currency.Gems), IsEnough(5, Currency.Energy), LevelProgress, SettingsDataManager.Sound, DebugConfig.ShowReward,
            ConstantsConfig.SavePeriod, FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.WebUnlock))), Is.Zero);
    }

    /// <summary>
    /// Call it once in a test: another call would add the handlers again and each event would be
    /// written twice.
    /// </summary>
    private void Listen()
    {
        _heard.Clear();
        CurrencyChanged += () => _heard.Add("changed");
        CurrencySpent += info => _heard.Add($"spent {info.Amount}: {info.TotalBefore} to {info.Total}");
        CurrencyReceived += info => _heard.Add($"received {info.Amount}: {info.TotalBefore} to {info.Total}");
    }
}
