/*
 * Announces an ad with a countdown circle and follows it by three traces: the callbacks gathered
 * in _heard, the reports kept in memory, and what is on the screen. SwitchOn runs before each test
 * and sets a delay of five seconds. Announce then asks for the ad, and the frames stepped
 * afterwards drive the countdown.
 */
using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

public class CountdownTests : ShellTest
{
    private const string Place = "ad_interstitial_page_open", Other = "ad_interstitial_splash_shown";

    private readonly List<string> _heard = [];

    private static PellkitInterstitialCirclePopup? Popup => Scene.FindFirst<PellkitInterstitialCirclePopup>();
    /// <summary>
    /// Cuts the common start off each name, which leaves lines such as "show 3
    /// ad_interstitial_page_open". TrimEnd removes the gap where extra2 is missing.
    /// </summary>
    private static string[] Reported => [.. PKBridgeManager.Instance.Native.Reports.InMemory.Where(r => ((string?)r["name"])?.StartsWith("pk_interstitial") == true)
        .Select(r => $"{((string)r["name"]!)["pk_interstitial_popup_".Length..]} {r["param2"]} {r["extra1"]} {r["extra2"]}".TrimEnd())];

    [SetUp]
    public void SwitchOn()
    {
        // NUnit runs the tests on one instance by default, so the list would still hold the calls
        // of the test before.
        _heard.Clear();
        TrialAds.SwitchOn();
        Configure(isOn: 1, delay: 5);
        Rest();
    }

    /// <summary>
    /// A countdown of 0 falls back on the configured 5 seconds, though the report still tells the 0
    /// that was asked for.
    /// </summary>
    [TestCase(3, "3")]
    [TestCase(0, "5")]
    public void TheCircleEmptiesAndTheAdFollows(int countdown, string first)
    {
        Assert.That(Announce(Place, countdown));
        Assert.That((Popup!.timerText!.Value, Popup.progressBar!.FillAmount), Is.EqualTo((first, 1f)));
        // 60 frames are one second, so a circle of 3 seconds is then at 1 - 1/3, about 0.67.
        Run.Step(60);
        Assert.That(Popup.progressBar!.FillAmount, Is.EqualTo(1 - 1 / float.Parse(first)).Within(0.02f));
        // With the second already gone this ends half a second after the countdown, at 3.5 seconds
        // for 3.
        Rest(int.Parse(first) - 0.5);
        Assert.That(Popup, Is.Null);
        Assert.That(TrialAds.OnScreen != null);
        Run.Play(() => TrialAds.Leave(Player));
        Rest();
        Assert.That(_heard, Is.EqualTo([$"shown {Place}", $"closed {Place}"]));
        Assert.That(Reported, Is.EqualTo([$"show {countdown} {Place}", $"hide 0 {Place}"]));
        Assert.That(VisualEffect.Blur!.Enabled, Is.False);
    }

    [Test]
    public void ItStandsStillWhileTheGameIsMinimisedButNotWhileItsClockStands()
    {
        Clock.Scale = 0;
        Announce(Place, 5);
        Run.Step(66);
        Assert.That(Popup!.timerText!.Value, Is.EqualTo("4"));
        Player.SetMinimised(true);
        // Neither the time while minimised nor the long frame on return may count. What counts is
        // 66 + 30 frames, 1.6 of 5 seconds, so the text is still 4.
        Run.Step(10, seconds: 6);
        Player.SetMinimised(false);
        Run.Step(seconds: 60);
        Run.Step(30);
        Assert.That(Popup!.timerText!.Value, Is.EqualTo("4"));
    }

    [Test]
    public void NothingBehindItCanBeTapped()
    {
        var taps = 0;
        var place = Player.PlaceOf(Player.Find("Serve")!);
        BaseButton.StaticClick += _ => taps++;
        // The first tap must count, or the second would prove nothing about the popup.
        Run.Play(() => Player.Tap(place));
        Assert.That(taps, Is.EqualTo(1));
        Announce(Place, 5);
        Rest();
        Run.Play(() => Player.Tap(place));
        Player.Press(Key.Escape);
        Rest();
        Assert.That(taps, Is.EqualTo(1));
        Assert.That(Popup!.isShowing);
    }

    [Test]
    public void ASecondRequestIsSkippedAndOneAdComes()
    {
        Announce(Place, 2);
        Rest(1);
        // The second caller hears that its ad is shown but never that it closed, and the running
        // countdown keeps its 2 seconds.
        Assert.That(Announce(Other, 9));
        Rest(1.5);
        Run.Play(() => TrialAds.Leave(Player));
        Rest();
        Assert.That(_heard, Is.EqualTo([$"shown {Place}", $"shown {Other}", $"closed {Place}"]));
        Assert.That(Reported, Is.EqualTo([$"show 2 {Place}", $"skip 0 {Other} {Place}", $"hide 0 {Place}"]));
        Assert.That(TrialAds.OnScreen == null);
    }

    [Test]
    public void AVideoInItsPlaceEndsItWithoutAnAd()
    {
        Announce(Place, 5);
        // Forced to hide, the popup closes for its caller at once, and the report adds the
        // placement that took over.
        Popup!.HidePopUp("pk_interstitial_popup_hide", force: true, "ad_rewarded");
        Assert.That((_heard[^1], Reported[^1]), Is.EqualTo(($"closed {Place}", $"hide 0 {Place} rewarded_placement: ad_rewarded")));
        Assert.That(TrialAds.OnScreen == null);
    }

    [Test]
    public void WithoutAnAdThereIsNoCountdown()
    {
        PellkitBridge.AdsAvailable = false;
        Assert.That(Announce(Place, 3), Is.False);
        Assert.That((_heard.Count, Popup), Is.EqualTo((0, (object?)null)));
    }

    [TestCase(false)]
    [TestCase(true)]
    public void WhereItIsOffTheAdComesAtOnce(bool adsAreSkipped)
    {
        Configure(isOn: 0, delay: 5);
        DebugService.InterstitialDisabled = adsAreSkipped;
        Assert.That(Announce(Place, 3));
        Assert.That(TrialAds.OnScreen != null, Is.EqualTo(!adsAreSkipped));
        // An ad on screen has only been shown so far. With ads skipped, both callbacks come at
        // once, so a waiting caller goes on.
        Assert.That(_heard, Is.EqualTo(adsAreSkipped ? [$"shown {Place}", $"closed {Place}"] : new[] { $"shown {Place}" }));
    }

    private static void Configure(int isOn, int delay)
    {
        var settings = PKManager.Instance.RemoteConfig.AdsSettings;
        (settings.PkInterstitialPopupEnabled, settings.PkInterstitialPopupDelay) = (isOn, delay);
    }

    private bool Announce(string place, int seconds) =>
        Pellkit.showInterstitialWithPopup(place, seconds, () => _heard.Add($"shown {place}"), () => _heard.Add($"closed {place}"));
}
