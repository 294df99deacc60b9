/*
 * Tries the countdown before an interstitial with three lengths, over an open board. Build
 * prepares the shell, the page and the trial ads, then adds a button for each length that calls
 * Announce. The outcome goes to the title in _result, where Play, having tapped Continue, expects
 * "Ad closed".
 */
using Lumora.Online;

namespace Lumora.Scenes;

/// <summary>The countdown before an ad, over a board. The number on a button is its seconds; with 0 the configuration decides.</summary>
public sealed class CountdownScene : TestScene
{
    private const string Place = "ad_interstitial_page_open";

    private Text _result = null!;

    protected override void Build()
    {
        ShellScene.Prepare();
        BasePage.Open<BoardPage>();
        TrialAds.SwitchOn();
        _result = Show("Toolkit/Title", new(0, 3, -20)).GetBelow<Text>()!;
        _result.Value = "Countdown";
        foreach (var (i, seconds) in new[] { 0, 3, 30 }.Index())
            AddButton($"{seconds}", new(-4.5f + 4.5f * i, 0, -20), () => Announce(seconds));
    }

    public override async Task Play(Player player)
    {
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do 3");
        await player.See("[PellkitInterstitialCirclePopup]/Sheet");
        await player.See("Continue");
        await player.Tap("Continue");
        await player.See("Ad closed");
    }

    private void Announce(int seconds)
    {
        // Set on each tap, so that button 0, which brings no length of its own, finds the popup
        // enabled and a delay of 5.
        var settings = PKManager.Instance.RemoteConfig.AdsSettings;
        (settings.PkInterstitialPopupEnabled, settings.PkInterstitialPopupDelay) = (1, 5);
        // The callbacks report the later stages; a refusal is known at once from the result and is
        // written here.
        if (!Pellkit.showInterstitialWithPopup(Place, seconds, () => _result.Value = "Coming", () => _result.Value = "Ad closed"))
            _result.Value = "No ad";
    }
}
