using Lumora.Data;
using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of the board's ads: one after four taps that cost a charge, or after five idle seconds, but not in the first twenty.</summary>
public class BoardAdsTests : BoardTest
{
    private int _shown;

    [SetUp]
    public void SetSettings()
    {
        _shown = 0;
        GameConfig.GameSettings.InterstitialsConfig = new() { TapsOnTokenToDisplayInter = 4, MergeIdleSetupTime = 20, MergeIdleTime = 5 };
        AdsManager.InterShowed += _ => _shown++;
        TrialAds.SetInterstitialsUnlocked(true);
    }

    [Test]
    public void AsShippedNothingInterruptsTheBoard()
    {
        TrialAds.SwitchOn();
        Pass(1);
        // These are the shipped places, without the pauses that would also keep ads away.
        PKManager.Instance.RemoteConfig.AdsPlaces = null;
        Assert.That(Pellkit.isInterstitialAvailable(InterstitialAdsPlacement.page_open.GetName(), 0));
        Open("M4 . .");
        TapTimes(10);
        Pass(60);
        Assert.That((_shown, TrialAds.OnScreen == null), Is.EqualTo((0, true)));
    }

    [Test]
    public void EveryFourthTapAsksAndThoseDuringTheAdDoNotCount()
    {
        TrialAds.SwitchOn();
        Open("M4 . .");
        TapTimes(3);
        Assert.That(TrialAds.OnScreen == null);
        // When no ad is available, the next tap asks again.
        PellkitBridge.AdsAvailable = false;
        TapTimes(1);
        PellkitBridge.AdsAvailable = true;
        TapTimes(1);
        Assert.That(TrialAds.OnScreen != null);
        for (var charge = 0; charge < 3; charge++)
            Board.ClickEventSender.Invoke(new(Board.At(0, 0)));
        EndAd();
        TapTimes(3);
        Assert.That((_shown, TrialAds.OnScreen == null), Is.EqualTo((1, true)));
        TapTimes(1);
        Assert.That(TrialAds.OnScreen != null);
    }

    [Test]
    public void IdlingCountsFromTheLastMoveAndNotBelowAPopup()
    {
        TrialAds.SwitchOn();
        Open("c1 c1 . .");
        Pass(23);
        Assert.That(TrialAds.OnScreen == null, "the first seconds are free of ads");
        Drag((0, 0), (2, 0));
        Pass(4);
        Assert.That(TrialAds.OnScreen == null, "the player has moved");
        BasePopup.Open<SettingsPopup>();
        Pass(20);
        Assert.That(TrialAds.OnScreen == null, "the player is reading");
        BasePopup.Top!.Close();
        Pass(4);
        Assert.That(TrialAds.OnScreen == null, "the time starts anew");
        Pass(3);
        Assert.That(TrialAds.OnScreen != null);
        EndAd();
        Pass(3);
        Assert.That((_shown, TrialAds.OnScreen == null), Is.EqualTo((1, true)));
        Board.ReleaseGame();
        Pass(20);
        Assert.That(TrialAds.OnScreen == null);
    }

    /// <summary>Taps the first cell so many times, slowly enough that the SDK does not repeat its last answer.</summary>
    private void TapTimes(int times)
    {
        for (var tap = 0; tap < times; tap++)
        {
            Pass(0.6);
            Tap(0, 0);
        }
    }

    private void EndAd()
    {
        Pass(1);
        Play(() => TrialAds.Leave(Player));
        Pass(1);
    }
}
