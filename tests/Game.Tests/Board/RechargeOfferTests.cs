using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of the offer to recharge, with two empty generators. The third tap in a row brings it, twice a day and 10 s apart.</summary>
public class RechargeOfferTests : PlayedGameTest
{
    private static MergeDataManager Saved => GameService.MainGameContainer.MergeDataManager;
    private static ParentTokenModifier State => (ParentTokenModifier)Saved.GetTokens()[0].Modifier!;
    private static int Gems => PlayerDataManager.GetQuantity(Currency.Gems);
    private static bool IsOffered => !BasePopup.IsStackEmpty;

    [Test]
    public void ItComesForTapsInARowWithinThePauseAndTheDaysLimit() => Run.Play(async () =>
    {
        await Open();
        await Tap(0, 0, 1, 0, 0);
        Assert.That(IsOffered, Is.False);
        foreach (var (pause, days, isDue) in ((int, int, bool)[])[(0, 0, true), (0, 0, false), (10, 0, true), (10, 0, false), (0, -1, false), (0, 2, true)])
        {
            await Wait.Seconds(pause, Game.Running);
            Player.SetDate(Clock.UtcNow.AddDays(days));
            (State.ChargesLeft, State.RechargeTime) = (0, Clock.UtcNow.AddMinutes(1));
            await Tap(0, 0);
            Assert.That(IsOffered, Is.EqualTo(isDue), $"after {pause} s and {days} days");
            if (isDue)
                await Choose("Container/Close", 1);
        }
    });

    [TestCase(5, 0, 3, true)]
    [TestCase(5, 1, 5, true)]
    [TestCase(1, 0, 1, false)]
    public void BuyingCostsThePriceOrAFreeRecharge(int gems, int free, int left, bool isRecharged) => Run.Play(async () =>
    {
        await Open();
        PlayerDataManager.Set(gems, Currency.Gems, CurrencyBarUpdateType.None);
        Saved.AddFreeParentRecharges(free);
        await Tap(0, 0, 0);
        await Choose("Answers/Confirm", 1);
        Assert.That((Gems, Saved.ParentFreeRechargeCount, State.ChargesLeft > 0, IsOffered), Is.EqualTo((left, 0L, isRecharged, false)));
    });

    [Test]
    public void OnlyAVideoThatIsWatchedRecharges([Values] bool isWatched) => Run.Play(async () =>
    {
        await Open();
        await Tap(0, 0, 0);
        await Choose("Container/Video", 1);
        await (isWatched ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
        await Wait.Seconds(2, Game.Running);
        Assert.That((State.ChargesLeft > 0, Saved.ParentRechargeRewardData.AdRechargeDayLimit, IsOffered), Is.EqualTo((isWatched, isWatched ? 2 : 3, false)));
    });

    [Test]
    public void ItClosesWhenTheWaitEndsAndThatRechargeCountsOnce() => Run.Play(async () =>
    {
        await Open();
        await Tap(0, 0, 0);
        Assert.That(IsOffered);
        await Wait.Seconds(62, Game.Running);
        var other = (ParentTokenModifier)Saved.GetTokens()[1].Modifier!;
        Assert.That((IsOffered, State.ChargesLeft), Is.EqualTo((false, other.ChargesLeft)));
        Assert.That(other.ChargesLeft, Is.Positive);
    }, limit: 200);

    [Test]
    public void ANewPlayerIsNotAsked() => Run.Play(async () =>
    {
        await Open(isUnlocked: false);
        await Tap(0, 0, 0, 0);
        Assert.That(IsOffered, Is.False);
    });

    private async Task Open(bool isUnlocked = true)
    {
        await Reach<MainPage>();
        TrialAds.SwitchOn();
        GameConfig.Instance.FromJson("""{ "_tokenParentRechargeRewardConfig": { "_amountPerDay": 2, "_tapsShowTrigger": 2, "_cooldownShowTrigger": 10 } }""");
        if (isUnlocked)
            FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ParentADSkipCooldown, forced: true);
        TrialBoard.Save("M5 M5");
        foreach (var state in Saved.GetTokens().Select(static token => (ParentTokenModifier)token.Modifier!))
            (state.ChargesLeft, state.RechargeTime) = (0, Clock.UtcNow.AddMinutes(1));
        await GoToBoard();
    }

    /// <summary>Taps these columns of the first row one after another, until the offer comes.</summary>
    private async Task Tap(params int[] columns)
    {
        foreach (var column in columns.TakeWhile(static _ => !IsOffered))
        {
            await Player.TapCell(column, 0);
            await Wait.Seconds(0.7, Game.Running);
        }
    }

    private async Task Choose(string button, double seconds)
    {
        await Player.Tap(button);
        await Wait.Seconds(seconds, Game.Running);
    }
}
