/*
 * Checks how the bots on a leaderboard are created and how their scores grow with time and with
 * the player's own gains. Create makes the bots, and Update moves their scores forward by the
 * periods that have passed. Update returns the time up to which it has counted, and the caller has
 * to hand that time back at the next call.
 */
using Lumora.Events;
using Lumora.Localization;
using static Lumora.Events.MergeCatchEventConfig;
using static Lumora.Events.MergeCatchEventDataManager;

namespace Lumora.Tests;

public class LeaderboardBotsTests : GameTest
{
    private static readonly DateTime Midnight = new(2026, 3, 5);

    private static MergeCatchConfig Settings => Configs["ButterflyCount"];

    [Test]
    public void OnlyTheFirstMissedPeriodKnowsWhatThePlayerHasGained()
    {
        LeaderboardBotData keen = new() { Y = 1, Z = 1 }, steady = new() { A = 4, B = 4 };
        var last = LeaderboardBots.Update([keen, steady], Settings.BotsParamsConfigs, Midnight, Midnight.AddHours(10.5), playerGain: 25);
        // 12 is three times 4, which fits three periods of three hours up to 9:00. The remaining
        // hour and a half isn't counted yet. The first bot gets the player's 25 once, not three
        // times.
        Assert.That((keen.CurrentScore, steady.CurrentScore, last), Is.EqualTo((25, 12, Midnight.AddHours(9))));
        // A second update at the same time changes nothing.
        Assert.That(LeaderboardBots.Update([steady], Settings.BotsParamsConfigs, last, Midnight.AddHours(10.5), 25), Is.EqualTo(last));
        Assert.That(steady.CurrentScore, Is.EqualTo(12));
    }

    [Test]
    public void NamesStartOverWhenAllAreTaken()
    {
        var bots = LeaderboardBots.Create(14, ["Ada", "Ben", "Cleo"], Settings.BotsParamsConfigs);
        Assert.That(bots, Has.Count.EqualTo(14));
        // With three names for 14 bots, a name returns only after the other two have been used, so
        // each group of three is free of repeats.
        Assert.That(bots.Take(3).Select(static bot => bot.Name), Is.Unique);
        Assert.That(bots.Skip(3).Take(3).Select(static bot => bot.Name), Is.Unique);
        // Asking for 40 still gives 14 with these settings.
        Assert.That(LeaderboardBots.Create(40, GetBotNames(SystemLanguage.Finnish_fi), Settings.BotsParamsConfigs), Has.Count.EqualTo(14));
        // Distinct compares arrays by reference, so languages count as one list only if they are
        // given the very same array.
        var lists = Enum.GetValues<SystemLanguage>().Select(GetBotNames).Distinct().ToArray();
        Assert.That(lists, Has.Length.EqualTo(13));
        Assert.That(lists, Has.All.Matches<string[]>(static names => names!.Distinct().Count() >= 40));
    }

    /// <summary>
    /// A player who visits three times a day has to be among the first places. One visit leads to the middle, and hardly any play to the last places.
    /// </summary>
    [TestCase(770, 2, 4)]
    [TestCase(440, 7, 9)]
    [TestCase(60, 13, 15)]
    public void ThePlaceOnTheTableFollowsFromThePlay(int butterflies, int best, int worst)
    {
        // Scores differ from round to round, so the place is averaged over 40 tables, each with
        // twelve visits eight hours apart.
        const int Days = 4, Rounds = 40;
        var places = 0;
        for (var round = 0; round < Rounds; round++)
        {
            var bots = LeaderboardBots.Create(14, ["Ada"], Settings.BotsParamsConfigs);
            // Carries over the hours that a visit leaves uncounted. Starting from the visit's own
            // time instead would lose them, and the bots would score too little.
            var last = Midnight;
            for (var visit = 1; visit <= Days * 3; visit++)
                last = LeaderboardBots.Update(bots, Settings.BotsParamsConfigs, last, Midnight.AddHours(8 * visit), butterflies / (Days * 3));
            // Equal scores count in the player's favour. The gains passed above are whole numbers,
            // so 770 arrives as 12 times 64, or 768, while the place is judged by the full 770.
            places += 1 + bots.Count(bot => bot.CurrentScore > butterflies);
        }
        Assert.That((double)places / Rounds, Is.InRange(best, worst));
    }
}
