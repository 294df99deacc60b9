/*
 * Checks what the analytics calls hand to the native bridge and what they write to the log. Each
 * test drives Analytics and then reads its context, the bridge's in-memory reports or the run's
 * log. The count of spent energy is state that outlives a single call: it grows as energy is spent
 * and returns to zero once a context has been made from it. The numbering of tutorial steps lives
 * longer still and survives a restart.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Story;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

public class AnalyticsTests : GameTest
{
    /// <summary>
    /// Matches by prefix, so "trackLevel" gathers started, completed and failed reports in the
    /// order they were made. The query is lazy and reads the bridge's list when it is enumerated.
    /// </summary>
    private static IEnumerable<Report> Reports(string method) => PKBridgeManager.Instance.Native.Reports.InMemory.Where(r => r.Method.StartsWith(method));

    [Test]
    public void TheContextIsThePlayersStateAndUsesUpTheSpentEnergy()
    {
        // Asking for the context before a board exists must give zero energy and must not create a
        // container, which the next line verifies.
        Assert.That((int)Analytics.ContextJo["energy"]!, Is.Zero);
        Assert.That(GameService.HasContainers, Is.False);

        var energy = GameService.MainGameContainer.MergeDataManager.EnergyController;
        energy.Set(150);
        PlayerDataManager.Receive(3, Currency.Stars, GamePlacement.Setup, default);
        PlayerDataManager.Receive(5, Currency.Bucks, GamePlacement.Setup, default);
        PlayerDataManager.Receive(7, Currency.Gems, GamePlacement.Setup, default);
        PlayerDataManager.Receive(9, Currency.Likes, GamePlacement.Setup, default);
        // Reading the context empties the count of spent energy, so only the two spends below are
        // in the next one: 150 becomes 148, and energy_spent is 2.
        _ = Analytics.Context;
        energy.SpendEnergy();
        energy.SpendEnergy();

        Assert.That(Analytics.Context, Is.EqualTo("""
            {"stars":3,"followers":9,"nola_lvl":1,"energy":148,"tokens":0,"field_id":"None","bucks":5,"gems":7,"current_room":1,"episode_level":1,"energy_spent":2}
            """));
        Assert.That((int)Analytics.ContextJo["energy_spent"]!, Is.Zero);
    }

    [Test]
    public void AReportThatIsDroppedKeepsTheSpentEnergyForTheNext()
    {
        // One unit is counted, then two reports are dropped: one for a null run, one made too
        // early, which logs the error. Neither may use up the count, so the offer sent after the
        // step still carries 1.
        AnalyticsDataManager.TrackSpentEnergy();
        Analytics.TrackLevelStarted((EpisodeRun?)null);
        Analytics.TrackRewardedOffer(RewardAdsPlacement.energy_refill);
        Assert.That(Run.Errors, Is.EqualTo(["Wait for Pellkit initialization."]));
        Run.Step();
        Analytics.TrackRewardedOffer(RewardAdsPlacement.energy_refill);

        var offer = Reports("trackRewardedOffer").Single();
        Assert.That(offer["place"], Is.EqualTo("ad_rewarded_energy_refill"));
        Assert.That((int)JObject.Parse((string)offer["extra"]!)["energy_spent"]!, Is.EqualTo(1));
    }

    [Test]
    public void NumberedStepsGoOutOnceAndCountOnAfterARestart()
    {
        // The number rises by 10 per step sent and is shared by all names, hence Merge 0010 and
        // then House 0020. The repeated pair is skipped and takes no number.
        Analytics.AutoIncrementTutorialStep("Merge", "start");
        Analytics.AutoIncrementTutorialStep("Merge", "start");
        Analytics.AutoIncrementTutorialStep("House", "start");
        Assert.That(Steps(), Is.EqualTo(["Merge 0010:start", "House 0020:start"]));

        Restart();
        // This pair went out before the restart, so it is skipped again, and the next new step
        // continues at 0030.
        Analytics.AutoIncrementTutorialStep("House", "start");
        Analytics.AutoIncrementTutorialStep("House", "end");
        Assert.That(Steps(), Is.EqualTo(["House 0030:end"]));

        static IEnumerable<string> Steps() => Reports("trackTutorialStep").Select(r => $"{r["name"]} {r["step"]}");
    }

    [Test]
    public void EpisodesAndMissionsAreLevels()
    {
        // The numbers differ so that each can be told apart in the reports. Completion shows slice
        // index 1 as ":2" and the 3 viewed choices as score; the start reports 4 restarts as its
        // number, the other two the 5.
        var run = new EpisodeRun(Person.Brad, "1_2", "episode") { IsEpisode = true, SliceIndex = 1, ViewedChoicesCount = 3, RestartCount = 4, UseSaveHerCount = 5 };
        Analytics.TrackLevelStarted(run);
        Analytics.TrackLevelCompleted(run);
        Analytics.TrackLevelFailed(run with { IsEpisode = false });
        Analytics.TrackLevelStarted(new MissionRun("1_12", "12", "Story"));
        // A mission whose name is not a number, such as "end", is reported as level 0.
        Analytics.TrackLevelCompleted(new MissionRun("1_end", "end", "Room"));

        Assert.That(Reports("trackLevel").Select(r => $"{r.Method} {r["tag"]} {r["level"]} {r["score"]} {r["extra1"]} {r["number"]}"), Is.EqualTo([
            "trackLevelStarted Brad:1_2 1 0 episode 4",
            "trackLevelCompleted Brad:1_2:2 1 3 episode 5",
            "trackLevelFailed Brad:1_2 1 0 episode 5",
            "trackLevelStarted 1_12 12 0 Story 0",
            "trackLevelCompleted 1_end 0 0 Room 0",
        ]));
    }

    [Test]
    public void TheLogSwitchAddsALineToEachReport()
    {
        // Sent while the switch is off, so it must leave no line among the two expected below.
        Analytics.TrackChunkFailed();
        DebugConfig.EnableAnalyticsLog = true;
        Analytics.TrackChunkStarted("choice", 2);
        Analytics.TrackChunkCompleted();
        Assert.That(Run.Log.Select(entry => entry.Text).Where(text => text.Contains("AnalyticEvent")), Is.EqualTo([
            "[<color=orange>AnalyticEvent</color>][trackChunkStarted]: {name:choice}, {sequenceNumber:2}",
            "[<color=orange>AnalyticEvent</color>][trackChunkCompleted]: without params",
        ]));
    }
}
