/*
 * Measures the pauses between interstitials and the time for which an answer about availability
 * holds. Time is moved by Run.Step, and IsAvailableAfter asks only after moving it, so the minutes
 * within a test add up until a restart or a shown ad begins a new count.
 */
using Lumora.Online;

namespace Lumora.Tests;

/// <summary>Tests how often ads are available, by the shipped settings unless a test delivers others.</summary>
public class AdPacingTests : GameTest
{
    private const string Page = "ad_interstitial_page_open";

    [SetUp]
    public void SwitchOn()
    {
        PellkitBridge.AdsAvailable = true;
        Run.Step();
    }

    /// <summary>
    /// Availability starts at 59 + 1 = 60 minutes for a new player. After an ad the pause is 15
    /// minutes, here spent wholly after a restart. A day later that pause is long over, and only
    /// the first 10 minutes of the run still hold ads back.
    /// </summary>
    [Test]
    public void ShippedInterstitialsAreRare()
    {
        Assert.That(IsAvailableAfter(minutes: 59), Is.False, "a new player's first hour");
        Assert.That(IsAvailableAfter(minutes: 1));
        Assert.That(IsAvailableAfter(minutes: 1, "ad_interstitial_merge_idle"), Is.False, "the board");
        Assert.That(IsAvailableAfter(minutes: 1));
        ShowAndClose();

        Restart();
        Run.Step();
        Assert.That(IsAvailableAfter(minutes: 14), Is.False, "a restart shortens no pause");
        Assert.That(IsAvailableAfter(minutes: 1));

        Restart(TimeSpan.FromDays(1));
        RemoteConfigManager.Instance.ConfigInitialized("{}");
        Assert.That(IsAvailableAfter(minutes: 9), Is.False, "the first minutes of a run, also with a file that says nothing of ads");
        Assert.That(IsAvailableAfter(minutes: 1));
    }

    /// <summary>
    /// Two ads are allowed in 600 seconds. They are shown at minutes 0 and 1, so minute 9 is
    /// refused, and at minute 10 the first one has dropped out of the period.
    /// </summary>
    [Test]
    public void AGroupsLimitHoldsForItsPeriod()
    {
        RemoteConfigManager.Instance.ConfigInitialized($$"""
            { "ads_places": [{ "place": "{{Page}}", "group": "few" }], "ads_groups": [{ "group": "few", "skip_period_duration": 600, "skip_period_limit": 2 }] }
            """);
        ShowAndClose();
        Assert.That(IsAvailableAfter(minutes: 1));
        ShowAndClose();
        Assert.That(IsAvailableAfter(minutes: 8), Is.False);
        Assert.That(IsAvailableAfter(minutes: 1));
    }

    /// <summary>
    /// Ads are switched off right after the first answer, so a later yes can only be the kept one.
    /// It must hold at 0.499 seconds, for another place too and without taking memory, and end at
    /// 0.5, although the date was set back a day.
    /// </summary>
    [Test]
    public void AnAnswerHoldsFor499MillisecondsForAllPlacesWhateverTheDateDoes()
    {
        Assert.That(RewardAdsPlacement.energy_refill.IsAvailable());
        PellkitBridge.AdsAvailable = false;
        Clock.SetUtcNow(Clock.UtcNow.AddDays(-1));
        Run.Step(seconds: 0.499);
        Assert.That(RewardAdsPlacement.merge_web_remove.IsAvailable());
        Assert.That(Memory.Taken(() => RewardAdsPlacement.merge_web_remove.IsAvailable()), Is.Zero);
        Run.Step(seconds: 0.001);
        Assert.That(RewardAdsPlacement.energy_refill.IsAvailable(), Is.False);
    }

    /// <summary>
    /// Destroys the ad's screen instead of playing it to its end, so no game time passes.
    /// </summary>
    private static void ShowAndClose()
    {
        Assert.That(Pellkit.showInterstitial(Page, null));
        Scene.FindFirst<SdkScreen>()!.Object.Destroy();
    }

    private bool IsAvailableAfter(int minutes, string place = Page)
    {
        Run.Step(seconds: minutes * 60);
        return Pellkit.isInterstitialAvailable(place, 0);
    }
}
