/*
 * Moves the clock between starts of the game and checks which welcome-back gift a start brings.
 * Begin unlocks the feature and uses up its first start, so that the tests count from a known
 * state. ComeBack then restarts, plays to the main page and reads the current gift, which stays
 * until it is collected.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class WelcomeBackTests : PlayedGameTest
{
    /// <param name="hours">The hours from one start to the next.</param>
    /// <param name="tiers">The days of the gift that each start brings, or 0 for none.</param>
    [TestCase(new[] { 23, 23, 25 }, new[] { 0, 0, 1 })]
    [TestCase(new[] { 240, 240, 240 }, new[] { 7, 7, 3 })]
    [TestCase(new[] { -120, 121 }, new[] { 0, 0 }, TestName = "A clock set back and put right brings no gift")]
    [TestCase(new[] { -120, 200 }, new[] { 0, 3 }, TestName = "A clock set back loses no gift")]
    public void TheBestGiftThatIsLeftComes(int[] hours, int[] tiers)
    {
        Begin();
        // With the clock set back 120 hours and then moved on 121, one hour has really passed and
        // nothing comes; moved on 200, 80 hours have passed, which brings the gift of 3 days.
        foreach (var (away, tier) in hours.Zip(tiers))
        {
            Assert.That(ComeBack(away), Is.EqualTo(tier));
            WelcomeBackManager.CollectGift();
        }
    }

    [Test]
    public void AGiftThatWasNotCollectedComesAgainAndAnyWayOutPaysItOnce()
    {
        Begin();
        Assert.That((ComeBack(80), ComeBack(1)), Is.EqualTo((3, 3)));
        Run.Play(async () =>
        {
            await TrialGifts.Opened<WelcomeBackPopup>();
            // The popup stays open for five hours, so 23 hours after collecting are 28 after its
            // opening. The zero at the end thus proves which moment counts.
            Clock.SetUtcNow(Clock.UtcNow.AddHours(5));
            await Player.Tap(new Vector2(5, Screen.Height / 2));
            BasePopup.Top!.BackPressed();
            await Player.Tap("Collect");
            await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
            Assert.That((PlayerDataManager.Gems, MainTopBar.BucksBar.Value, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((5, 150, 1)));

            await GoToBoard();
            await GoHome();
            await TrialShop.Settle();
            Assert.That(BasePopup.IsStackEmpty);
        });
        Assert.That(ComeBack(23), Is.Zero, "counted from the collection");
    }

    [TestCase(14)]
    [TestCase(-11)]
    public void ANewPlayersDatesSurviveFileAndCloud(int offset)
    {
        // DateTime.MaxValue stands for a date not set, and converting it between local time and
        // UTC could shift it; both far offsets try that.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Far", TimeSpan.FromHours(offset), "", "");
        WelcomeBackManager.InstanceResetAndSave();
        Restart();
        var copy = (WelcomeBackData)CloudJson.Read(typeof(WelcomeBackData), CloudJson.Write(WelcomeBackManager.Instance.Data));
        Assert.That((copy.LastExitTime, copy.LastEnterTime), Is.EqualTo((DateTime.MaxValue, DateTime.MaxValue)));
    }

    private void Begin()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.WelcomeBack);
        Assert.That(ComeBack(500), Is.Zero, "the first start with the feature");
    }

    private int ComeBack(int hours)
    {
        Restart(TimeSpan.FromHours(hours));
        Run.Play(static async () =>
        {
            await Reach<MainPage>();
            await Wait.Seconds(0.2, Game.Running);
        });
        // FirstOrDefault gives an empty pair when no tier matches, so no gift reads as 0.
        return WelcomeBackManager.Config.WelcomeBackGifts.FirstOrDefault(static tier => tier.Value == WelcomeBackManager.CurrentGift).Key;
    }
}
