/*
 * Plays rewarded videos and interstitials through AdsManager and checks what the caller gets, what
 * is counted and who may use the input meanwhile. SwitchOn turns the trial ads on and writes each
 * reported state to _heard, so the tests can compare outcomes in order. A test usually starts a
 * request without awaiting it, lets time pass with Rest, closes the ad through TrialAds and then
 * looks at the request. The later tests cover the places that bring ads by themselves, namely page
 * changes and curtains.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using Velmoran.Services;
using Video = Velmoran.Services.RewardedVideo.State;

namespace Lumora.Tests;

public class AdsTests : ShellTest
{
    private const RewardAdsPlacement Energy = RewardAdsPlacement.energy_refill;
    private const InterstitialAdsPlacement Break = InterstitialAdsPlacement.page_open;

    private readonly List<string> _heard = [];

    /// <summary>
    /// Claims to be available and throws only when asked to show, so the error arises after
    /// AdsManager has begun the request.
    /// </summary>
    private sealed class FaultyProvider : IRewardedVideoProvider
    {
        public bool IsAvailable => true;
        public bool IsAvailablePlacement(string placement) => true;
        public void Show(Action? completed, Action? skipped, Action? failed, string? placement) => throw new FormatException();
    }

    private static MilestoneData Counted => AnalyticsDataManager.MilestoneDatas[AnalyticsDataManager.EnergyMilestoneId];
    private static bool IsAdOnScreen => TrialAds.OnScreen != null;
    private static bool IsBlocked => Scene.FindFirst<Blocker>() != null;

    /// <summary>
    /// The listeners are added after Init, and the list is emptied first because NUnit by default
    /// keeps one instance of the class for its tests.
    /// </summary>
    [SetUp]
    public void SwitchOn()
    {
        _heard.Clear();
        TrialAds.SwitchOn();
        TrialAds.SetInterstitialsUnlocked(true);
        AdsManager.Init();
        AdsManager.RewardShowed += state => _heard.Add($"video {state}");
        AdsManager.InterShowed += state => _heard.Add($"inter {state}");
        AnalyticsDataManager.Init();
        Rest();
    }

    /// <summary>
    /// With the store's dialog open, the request must finish at once and show no ad, not wait for
    /// the dialog to close.
    /// </summary>
    [Test]
    public void NoAdComesOverTheQuestionOfTheStore()
    {
        SdkScreen.Open(StoreDialog.Address, static _ => { });
        var request = AdsManager.ShowInterstitial(Break);
        Rest();
        Assert.That((request.IsCompleted, Scene.FindFirst<AdScreen>()), Is.EqualTo((true, (AdScreen?)null)));
    }

    /// <summary>
    /// The reward depends on a countdown of about five seconds: leaving at 4.8 fails and at 5.1
    /// pays. Only a refusal puts up a message, and either way the input is given back.
    /// </summary>
    [TestCase(4.8, false)]
    [TestCase(5.1, true)]
    [TestCase(30, true)]
    public void OnlyAVideoWatchedToTheEndPays(double seconds, bool pays)
    {
        var request = AdsManager.ShowRewardWithMessage(Energy, null);
        Rest(seconds);
        Assert.That(IsBlocked);
        Run.Play(() => TrialAds.Leave(Player));
        Rest();

        Assert.That(request.IsCompleted && request.Result == pays);
        Assert.That(_heard, Is.EqualTo([pays ? "video Complete" : "video Failed"]));
        Assert.That(Counted.AdsRewardsCount, Is.EqualTo(pays ? 1 : 0));
        Assert.That(IsBlocked, Is.False);
        Assert.That(Scene.FindFirst<PopupMessage>()?.Position, Is.EqualTo(pays ? null : new Vector3(0, 4.3f, 0)));
    }

    /// <summary>
    /// The game's clock stands still, and one frame of 60 seconds passes. The countdown must still
    /// show 5 after it, so a hitch cannot earn the reward, and must then run down in ordinary
    /// frames.
    /// </summary>
    [Test]
    public void TheCountdownRunsWhileTheGamesClockStandsAndNotThroughOneLongFrame()
    {
        Clock.Scale = 0;
        var request = AdsManager.ShowReward(Energy);
        Run.Step(seconds: 60);
        Assert.That(Player.Find("5"), Is.Not.Null);
        Run.Play(() => TrialAds.Watch(Player));
        Rest();
        Assert.That(request.IsCompleted && request.Result == Video.Complete);
    }

    /// <summary>
    /// Three requests meet three conditions in turn: no ad, no provider, and videos switched off.
    /// The last completes although the provider is still gone, and none of them puts up a message.
    /// </summary>
    [Test]
    public void WithoutAVideoTheRequestSaysWhy() => Run.Play(async () =>
    {
        PellkitBridge.AdsAvailable = false;
        await AdsManager.ShowReward(Energy);
        // A new instance is enough to remove the provider in use, so providers are matched by
        // equality and not by reference.
        Advertisements.RewardedVideo.Providers.Remove(new PellkitRewardedVideo(""));
        await AdsManager.ShowReward(Energy);
        DebugConfig.ShowReward = false;
        await AdsManager.ShowReward(Energy);
        Assert.That(_heard, Is.EqualTo(["video NotAvailable", "video MissingProvider", "video Complete"]));
        Assert.That(Scene.FindFirst<PopupMessage>(), Is.Null);
    });

    /// <summary>
    /// The exception has to reach the caller, and the blocker has to be gone nevertheless;
    /// otherwise the player could touch nothing any more.
    /// </summary>
    [Test]
    public void ARequestThatThrowsGivesTheInputBack()
    {
        Advertisements.RewardedVideo.Providers.Remove(new PellkitRewardedVideo(""));
        Advertisements.RewardedVideo.Providers.Add(new FaultyProvider());
        Assert.Throws<FormatException>(() => Run.Play(() => AdsManager.ShowRewardWithMessage(Energy, null)));
        Assert.That(IsBlocked, Is.False);
    }

    [Test]
    public void ASecondRequestLeavesNobodyWaiting()
    {
        // The earlier answer is still cached, so the request for an interstitial reaches the native layer, which refuses it.
        Assert.That(Pellkit.isInterstitialAvailable(Break.GetName(), 0));
        // The first video stays on screen while the others are refused, so its "video Complete"
        // comes last. The refused interstitial is reported as complete all the same.
        AdsManager.ShowReward(Energy).Forget();
        AdsManager.ShowReward(Energy).Forget();
        AdsManager.ShowInterstitial(Break).Forget();
        Rest();
        AdsManager.ShowReward(Energy).Forget();
        Run.Play(() => TrialAds.Watch(Player));
        Rest();
        Assert.That(_heard, Is.EqualTo(["video NotAvailable", "inter Complete", "video NotAvailable", "video Complete"]));
    }

    [Test]
    public void AScreenThatCannotLoadCountsAsRefused()
    {
        using var content = new ContentFolder(("Pellkit/Screens/Rewarded.template.json", "{"));
        // The fixture's game is ended and another started on a folder whose screen template is
        // broken JSON. The request must answer Failed with one error that names the file, and not
        // wait for a screen that never comes.
        Run.Dispose();
        using var run = Start(content.Options with { BeforeFirstScene = Startup.BeforeFirstScene });
        run.Game.Start();
        TrialAds.SwitchOn();
        run.Play(async () => Assert.That(await AdsManager.ShowReward(Energy), Is.EqualTo(Video.Failed)));
        Assert.That(run.Errors.Single(), Does.Contain("Rewarded.template.json"));
    }

    /// <summary>
    /// Each case closes one gate and leaves the others open, so none can hide behind another. The
    /// request completes at once, and no state is reported.
    /// </summary>
    [TestCase("locked")]
    [TestCase("story")]
    [TestCase("switch")]
    [TestCase("no-ads")]
    public void EachGateKeepsAnInterstitialAway(string gate)
    {
        if (gate == "story")
            Run.Play(TrialStory.Hold);
        TrialAds.SetInterstitialsUnlocked(gate != "locked");
        DebugConfig.ShowInterstitial = gate != "switch";
        ShopDataManager.Instance.Data.IsNoAdsPurchased = gate == "no-ads";
        Assert.That(AdsManager.ShowInterstitial(Break).IsCompletedSuccessfully);
        Assert.That(_heard, Is.Empty);
    }

    [Test]
    public void AvailabilityIsAskedForTheRequestsOwnPlace()
    {
        // Only merge_idle is switched off, so NotAvailable shows that the request asked for that
        // place and not for a general one.
        PKManager.Instance.RemoteConfig.AdsPlaces = [new() { Place = "ad_interstitial_merge_idle", Status = "off" }];
        Run.Play(() => AdsManager.ShowInterstitial(InterstitialAdsPlacement.merge_idle));
        Assert.That(_heard, Is.EqualTo(["inter NotAvailable"]));
    }

    /// <summary>
    /// The page is requested but must not appear during the three seconds in which the ad stands
    /// there. Only after Continue is tapped does it open, and by then the interstitial has been
    /// counted.
    /// </summary>
    [Test]
    public void APageWaitsForTheAdAndItsCount()
    {
        var opening = Page.OpenAsync<GardenTrialPage>();
        Rest(3);
        Assert.That(_heard, Is.Empty);
        Assert.That(Player.Find(nameof(GardenTrialPage)), Is.Null);

        Run.Play(() => Player.Tap(Texts.Common.Continue));
        Run.Play(() => opening);
        Assert.That(_heard, Is.EqualTo(["inter Complete"]));
        Assert.That(Counted.InterstitialsCount, Is.EqualTo(1));
        Assert.That(Player.Find(nameof(GardenTrialPage)), Is.Not.Null);
    }

    /// <summary>
    /// With no ads available, a request reports NotAvailable and leaves no ad to close, so an entry
    /// in _heard means that one was asked for. The call made while locked does not use up the main
    /// page's one exemption; the first after the unlocking does.
    /// </summary>
    [Test]
    public void TheMainPageIsSparedOnceAfterTheUnlockingAndTwoPagesAlways()
    {
        PellkitBridge.AdsAvailable = false;
        TrialAds.SetInterstitialsUnlocked(false);
        Assert.That(Asks<MainPage>(), Is.False);
        TrialAds.SetInterstitialsUnlocked(true);
        bool[] asked = [Asks<MainPage>(), Asks<MainPage>(), Asks<LoadingPage>(), Asks<LoadingPage>(), Asks<TikTokPage>(), Asks<TikTokPage>()];
        Assert.That(asked, Is.EqualTo([false, true, false, false, false, false]));

        bool Asks<T>() where T : View
        {
            _heard.Clear();
            Run.Play(() => AdsManager.ShowInterBeforePageTransition(new SceneObject(active: false).Add<T>()));
            return _heard.Count > 0;
        }
    }

    [Test]
    public void EveryCurtainButTheFirstBringsOneThatStandsAboveIt() => Run.Play(async () =>
    {
        await Fade.ShowRegular(0.1f);
        await Fade.Hide(0.1f);
        Assert.That(_heard, Is.Empty);

        // Kept as a task, because the ad comes while the curtain is being shown and has to be left
        // before the test waits for the curtain.
        var curtain = Fade.ShowRegular(0.1f);
        await TrialAds.Leave(Player);
        await curtain;
        Assert.That(_heard, Does.Contain("inter Complete"));
    });

    /// <summary>
    /// The support page counts as a screen on top: while it is open no video is available, and it
    /// is left in the same way as an ad.
    /// </summary>
    [Test]
    public void TheCurtainsSupportButtonOpensThePageAboveIt() => Run.Play(async () =>
    {
        await Fade.Show(0.1f, false, null);
        await Player.Tap("Support");
        await Player.See(Version.VersionIdentifier);
        Assert.That(Energy.IsAvailable(), Is.False);
        await TrialAds.Leave(Player);
        Assert.That(IsAdOnScreen, Is.False);
    });

    /// <summary>
    /// Checks touch, back key and camera masks against an ad above a popup. Raycasting beside the
    /// popup must hit something that has no controls, and Escape must close the ad but not the
    /// popup.
    /// </summary>
    [Test]
    public void AnAdTakesAllInputAlsoWhileALessonNarrowsTheCameras()
    {
        Open<GiftPopup>();
        var (besideThePopup, watched) = (new Vector2(5, 5), 0);
        InputManager.InputDetected += _ => watched++;
        AdsManager.ShowInterstitial(Break).Forget();
        Rest();
        Assert.That(CameraManager.Raycast(besideThePopup) is { IsValid: true, Controls: [] });
        Player.Press(Key.Escape);
        Rest();
        Assert.That(!IsAdOnScreen && BasePopup.Top is GiftPopup, "the back key closed the ad alone");

        AdsManager.ShowInterstitial(Break).Forget();
        // Limits the cameras to the tutorial layer, whose number is turned into a mask by the
        // shift. The ad must still be closable, and InputDetected must not have been raised at any
        // point since the listener was added.
        CameraManager.Cameras.ForEach(camera => camera.AssignRaycastLayerMask(1 << LayerHelper.Tutorial));
        Run.Play(() => TrialAds.Leave(Player));
        Assert.That((IsAdOnScreen, watched), Is.EqualTo((false, 0)));
    }
}
