/*
 * Checks how a board's energy is spent, regenerates, is refilled and survives restarts and clock
 * changes. Configure sets known limits before each test, and the board then begins full, at 100.
 * Tests act on Energy or Board, move time with Pass or by setting Clock, and compare Shown, a text
 * of the amount, the maximum and, below the maximum, the countdown.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class EnergyTests : BoardDataTest
{
    private static EnergyController Energy => Board.EnergyController;
    private static string Shown => BoardText.Of(Energy);

    /// <summary>
    /// Later JSON is merged into this one: a test that gives a single setting still sees the 100
    /// and the 60 s from here. They do not outlast Restart, so a test that restarts and counts on
    /// them has to call this again.
    /// </summary>
    [SetUp]
    public void Configure() => ConstantsConfig.Instance.FromJson("""
        {
          "_energyConfig": { "_maxEnergy": 100, "_energyRecoverTime": 60, "_energyPurchasePriceResetTime": 3600 },
          "_energyPurchasePrices": [10, 20, 40], "_isAdsEnergyRefillEnabled": true, "_dailyAdsEnergyRefillsAmount": 2, "_adsEnergyRefillCooldown": 60
        }
        """);

    /// <summary>
    /// A unit due 10 s ago has arrived, and the next is 60 - 10 = 50 s off. At -130 the overdue
    /// unit and two full periods give 7 + 3 = 10. At -600 eleven units would be due, but the
    /// maximum stops them. A due time a day ahead is cut down to one period.
    /// </summary>
    [TestCase(7, -10, "8/100, next in 50 s")]
    [TestCase(7, -130, "10/100, next in 50 s")]
    [TestCase(7, 0, "8/100, next in 60 s")]
    [TestCase(7, 25, "7/100, next in 25 s")]
    [TestCase(98, -600, "100/100")]
    [TestCase(7, 86_400, "7/100, next in 60 s")]
    public void TimeAwayCountsInFull(int amount, int dueIn, string expected)
    {
        Board.SetEnergy(amount, Clock.UtcNow.AddSeconds(dueIn));
        Restart();
        Configure();
        Assert.That(Shown, Is.EqualTo(expected));
        Pass(3);
        Assert.That($"{Energy.Amount}", Is.EqualTo(expected.Split('/')[0]));
    }

    [Test]
    public void WhoWasFullWhenTheMaximumRoseRegeneratesAgain()
    {
        Board.SaveState();
        Restart();
        ConstantsConfig.Instance.FromJson("""{ "_energyConfig": { "_maxEnergy": 150 } }""");
        // A full player has no countdown running, so one has to begin when the maximum rises. It
        // shows 120 s, not 60, because Configure is not called after this restart.
        Assert.That(Shown, Is.EqualTo("100/150, next in 120 s"));
    }

    [Test]
    public void TheCountdownShowsEverySecondAndStopsAtTheMaximum()
    {
        var seconds = new List<double>();
        Energy.TimerChange += left => seconds.Add(left.TotalSeconds);
        Energy.SpendEnergy();
        Pass(30);
        Energy.SpendEnergy();
        Assert.That(Shown, Is.EqualTo("98/100, next in 30 s"));
        Pass(200);

        // From 60 down to 0, once per unit. Both units are back 90 s into the 200, and the
        // remaining 110 s may report nothing.
        var period = Enumerable.Range(0, 61).Reverse().ToArray();
        Assert.That(seconds, Is.EqualTo([.. period, .. period]));
        Assert.That(Shown, Is.EqualTo("100/100"));
    }

    [Test]
    public void RewardsGoOverTheMaximumAndTheCountdownBeginsBelowIt()
    {
        PlayerDataManager.Spend(10, Currency.Energy, GamePlacement.Setup, CurrencyBarUpdateType.None);
        PlayerDataManager.Receive(50, Currency.Energy, GamePlacement.Setup, CurrencyBarUpdateType.None);
        Pass(70);
        Assert.That(Shown, Is.EqualTo("140/100"));
        for (var i = 0; i < 40; i++)
            Energy.SpendEnergy();
        Assert.That(Shown, Is.EqualTo("100/100"));
        Energy.SpendEnergy();
        Assert.That(Shown, Is.EqualTo("99/100, next in 60 s"));
        Assert.That(PlayerDataManager.GetSpentCurrency(Currency.Energy), Is.EqualTo(51));

        // Capped, this adds only the one unit missing from 100. It comes before the subscription,
        // so reported counts the bonus alone, which raises amount and maximum together.
        Energy.RestoreEnergy(50, overCap: false);
        var reported = 0;
        EnergyController.EnergyRecovered += income => reported += income.Amount;
        Energy.ApplyScaleBonus(20);
        Assert.That(reported, Is.EqualTo(20));
        Assert.That(Shown, Is.EqualTo("120/120"));
        Energy.Set(3);
        Assert.That(Shown, Is.EqualTo("3/120, next in 5 s"));
    }

    [Test]
    public void ASpendIsSavedBeforeAnybodyHearsOfIt()
    {
        var heard = new List<string>();
        // Reading the save inside the handler proves that 99 was stored before the first listener
        // was called.
        Board.EnergyChanged += change => heard.Add($"changed {change}, saved {Storage.LoadData<MergeData>(Board.RelativeFilePath)!.EnergyData.EnergyAmount}");
        Energy.ValueChanged += () => heard.Add("value");
        Energy.EnergySpent += () => heard.Add("spent");
        EnergyController.EnergySpentStatic += () => heard.Add("any spent");
        Energy.SpendEnergy();
        Assert.That(heard, Is.EqualTo(["changed -1, saved 99", "value", "spent", "any spent"]));
    }

    [Test]
    public void TheCountdownOutlastsLostFocusSleepAndAClockSetBack()
    {
        var application = Run.Game.Application;
        Energy.RestoreEnergy(-90, true);
        application.SetFocus(false);
        Pass(61);
        Assert.That(Energy.Amount, Is.EqualTo(11));

        // Two frames half an hour apart with none between them act as sleep: 30 periods turn 11
        // into 41.
        application.BeginFrameAt(Clock.UtcNow);
        Clock.SetUtcNow(Clock.UtcNow.AddMinutes(30));
        application.BeginFrameAt(Clock.UtcNow);
        Assert.That(Energy.Amount, Is.EqualTo(41));

        Clock.SetUtcNow(Clock.UtcNow.AddHours(-5));
        // Enough for one unit, whether the countdown kept its remaining 59 s or began anew, and
        // too short for two. A due time left five hours ahead would give none.
        Pass(62);
        Assert.That(Energy.Amount, Is.EqualTo(42));
    }

    [TestCase(200, "200/100", 200)]
    [TestCase(30, "30/100, next in 60 s", 31)]
    public void ANewPlayerStartsWithTheConfiguredAmountInAnyTimeZone(int start, string expected, int later)
    {
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(9), "", "");
        ConstantsConfig.Instance.FromJson($$"""{ "_energyConfig": { "_initialEnergyAmount": {{start}} } }""");
        PlayerDataManager.Init();
        Assert.That(Shown, Is.EqualTo(expected));
        Pass(61);
        Assert.That(PlayerDataManager.GetQuantity(Currency.Energy), Is.EqualTo(later));
    }

    [Test]
    public void EmptySettingsAreReportedAndReplaced()
    {
        ConstantsConfig.Instance.FromJson("""{ "_energyConfig": { "_energyCurrency": 0, "_maxEnergy": 0, "_energyRecoverTime": -1 } }""");
        Energy.SpendEnergy();
        Assert.That((Shown, Energy.EnergyCurrency), Is.EqualTo(("99/100, next in 60 s", Currency.Energy)));
        Assert.That(Run.Errors, Has.One.Contains("[Energy]"));
    }

    [Test]
    public void RefillsRiseInPriceUntilTheyHaveRested()
    {
        Board.AddFreeEnergyRecharges(1);
        // The free recharge costs 0 and does not move the price on, as the first paid refill still
        // costs 10. The last listed price, 40, then repeats.
        Assert.That(Enumerable.Range(0, 5).Select(static _ => Refill()), Is.EqualTo([0, 10, 20, 40, 40]));

        Board.EnergyAdsRewardClaimed();
        Clock.SetUtcNow(Clock.UtcNow.AddHours(1));
        Assert.That((Energy.EnergyPurchasePrice, Board.EnergyData.AdsRewardsClaimed), Is.EqualTo((10, 0)));

        Board.AddFreeEnergyRecharges(int.MaxValue);
        Refill();
        // int.MaxValue acts as an endless supply: using one does not lower it, and adding 2
        // afterwards gives 2 instead of an overflowing sum.
        Assert.That(Energy.FreeRecharges, Is.EqualTo(int.MaxValue));
        Board.AddFreeEnergyRecharges(2);
        Assert.That(Energy.FreeRecharges, Is.EqualTo(2));

        static int Refill()
        {
            var price = Energy.EnergyPurchasePrice;
            Board.EnergyPurchased();
            if (Energy.FreeRecharges > 0)
                Board.SpendFreeEnergyCharge();
            return price;
        }
    }

    [Test]
    public void TheVideoOfferPausesAndEndsForTheLocalDay()
    {
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(12), "", "");
        TutorialDataManager.RemoveTutorialStep(TutorialId.MergeEnergy);
        Assert.That(Board.IsEnergyAdsRewardAvailable, Is.False);
        TutorialDataManager.Instance.Data.CompletedTutorialSteps.Add(TutorialId.MergeEnergy);

        // In the player's time zone it is now 22:00.
        var offered = new List<bool>();
        // These are steps, not times of day. Locally, 22:00 is claimed, 22:00:30 falls within the
        // cooldown, 22:01:30 is the second and last claim, 23:01:30 meets the daily limit, and
        // 00:01:30 is a new day, though not yet in UTC.
        foreach (var minutes in (double[])[0, 0.5, 1, 60, 60])
        {
            Clock.SetUtcNow(Clock.UtcNow.AddMinutes(minutes));
            offered.Add(Board.IsEnergyAdsRewardAvailable);
            if (offered[^1])
                Board.EnergyAdsRewardClaimed();
        }
        Assert.That(offered, Is.EqualTo([true, false, true, false, true]));
    }
}
