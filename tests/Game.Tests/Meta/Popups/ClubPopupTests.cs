/*
 * Plays the battle pass popup, called the club here, through taps, purchases and clock changes,
 * and checks what is paid, what stays collectable and what the top bar shows. A test calls Begin
 * for a running season with a known number of points, opens the popup, acts, and then compares gem
 * differences and the short string made by Taken. The waits between steps matter, because rewards
 * and points are booked and animated at different moments. The tests share static game state such
 * as the player's gems and the clock, so gems are compared with a value read beforehand.
 */
using Lumora.Data;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;
using Club = Lumora.Meta.BattlePassDataManager;

namespace Lumora.Tests;

public sealed class ClubPopupTests : PopupTest
{
    private static int Gems => PlayerDataManager.Gems;

    /// <summary>
    /// Sums up the first four levels, one letter each, by what can still be collected: F for the
    /// free reward, G for the premium one, B for both, a dash for neither. With 60 points and no
    /// ticket the result is "FF--", and after the first free card is collected it is "-F--". A dash
    /// therefore means either not reached or already collected.
    /// </summary>
    private static string Taken(BattlePassPopup club) => string.Concat(club.LevelViews.Take(4).Select(static view => (view.FreeRewardSlot.IsCollectable, view.PremiumRewardSlot.IsCollectable) switch
    {
        (true, true) => 'B',
        (true, false) => 'F',
        (false, true) => 'G',
        _ => '-',
    }));

    [Test]
    public void ACardPaysOnceAndStaysTaken() => Run.Play(async () =>
    {
        await Begin(points: 60);
        var (club, gems) = (await Open<BattlePassPopup>(), Gems);
        await Rest();
        Assert.That(Taken(club), Is.EqualTo("FF--"));
        var button = club.FreeRewardSlot!.CollectButton;
        // The second tap comes with no rest after the first, so it lands while the first reward is
        // still being handled and must not pay again.
        await Tap(button);
        await Tap(button);
        await Rest(4);
        Assert.That((Gems - gems, Taken(club)), Is.EqualTo((FreeGems(0), "-F--")));
        club.BackPressed();
        await Gone();
        Assert.That(Taken(await Open<BattlePassPopup>()), Is.EqualTo("-F--"));
    });

    [Test]
    public void WhileARewardFliesNothingElseIsTakenAndThePictureMakesWay() => Run.Play(async () =>
    {
        await Begin(points: 60);
        var (club, gems) = (await Open<BattlePassPopup>(), Gems);
        await Rest();
        var (first, second) = (club.LevelViews.First(), club.LevelViews.ElementAt(1));
        var picture = club.Object.Find("Sheet/Fit/Head/Picture")!.Transform;
        await Tap(first.FreeRewardSlot.CollectButton);
        // This tap must have no effect: the gems grow by the first level's reward alone, and the
        // second card is still collectable at the end.
        await Tap(second.FreeRewardSlot.CollectButton);
        await Wait.Until(() => Gems > gems, Game.Running);
        await Rest(0.3);
        Assert.That((picture.Opacity, Gems - gems), Is.EqualTo((0f, FreeGems(0))), "it makes way for what flies up");
        await Rest(4);
        Assert.That((picture.Opacity, Taken(club)), Is.EqualTo((1f, "-F--")));
    });

    [Test]
    public void ARewardTakenWhileTheClubClosesReachesItsCounter() => Run.Play(async () =>
    {
        await Begin(points: 60);
        var (club, gems) = (await Open<BattlePassPopup>(), Gems);
        await Rest();
        club.BackPressed();
        // A tenth of a second after the back press the popup is still closing, so the card can
        // still be tapped. The reward must be in the balance and also on the gems counter once the
        // popup has gone.
        await Rest(0.1);
        await Tap(club.FreeRewardSlot!.CollectButton);
        await Gone();
        await Rest(4);
        Assert.That((Gems - gems, MainTopBar.GemsBar.Value), Is.EqualTo((FreeGems(0), Gems)));
        // Opening again shows the same popup object, which is why the picture can be checked
        // through the earlier variable.
        await Open<BattlePassPopup>();
        Assert.That(club.Object.Find("Sheet/Fit/Head/Picture")!.Transform.Opacity, Is.EqualTo(1), "the picture is back");
    });

    [Test]
    public void PointsFlyInAndLightSeveralLanterns() => Run.Play(async () =>
    {
        await Begin(points: 10);
        var club = await Open<BattlePassPopup>();
        Assert.That((Taken(club), club.LevelPurchaseView.Price), Is.EqualTo(("F---", 25)));
        // AdjustProgress takes a difference, not a total. Subtracting the current progress lands
        // exactly 3 points beyond what level 2 needs, so two more lanterns light in one go.
        Club.AdjustProgress(BattlePassConfig.GetLikes(2) + 3 - Club.CurrentProgress);
        await club.PlayParticlesFx(Vector3.Zero, 100);
        await Rest(2);
        // The price is half of the points missing to the next level, rounded up. With 3 points
        // already made towards level 3, the missing part is its Likes minus 3; adding 1 before the
        // whole-number division does the rounding, so 49 missing points cost 25.
        Assert.That((Taken(club), club.LevelPurchaseView.Price), Is.EqualTo(("FFF-", (BattlePassConfig.GetLevelData(3)!.Likes - 3 + 1) / 2)));

        PlayerDataManager.Set(500, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
        var price = club.LevelPurchaseView.Price;
        await Tap(club.LevelPurchaseView.Button);
        await Rest(2);
        // Buying a level fills the progress just up to the threshold of level 3, so the 3 surplus
        // points are part of it and not added on top.
        Assert.That((Gems, Club.CurrentProgress, Taken(club)), Is.EqualTo((500 - price, BattlePassConfig.GetLikes(3), "FFFF")));
        Assert.That(Words(club), Has.Member($"{Club.CurrentProgress}"));
    });

    [Test]
    public void LanternsLightAlsoWhenTheWindowChangesOnTheWay() => Run.Play(async () =>
    {
        await Begin(points: 10);
        var club = await Open<BattlePassPopup>();
        Club.AdjustProgress(BattlePassConfig.GetLikes(2) - Club.CurrentProgress);
        // The animated update is deliberately not awaited, so that the instant one below overtakes
        // it after 0.1 seconds. The lanterns must end up lit for the new progress, whichever
        // update gets to finish.
        club.UpdateProgressBarValue(withAnimation: true).Forget();
        await Rest(0.1);
        await club.UpdateProgressBarValue(withAnimation: false);
        Assert.That(Taken(club), Is.EqualTo("FFF-"));
    });

    [Test]
    public void NothingElseIsPressedWhileTheLightRunsOn() => Run.Play(async () =>
    {
        await Begin(points: 10);
        PlayerDataManager.Set(500, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
        var club = await Open<BattlePassPopup>();
        await Tap(club.LevelPurchaseView.Button);
        // The rest is short so that the next tap falls into the running light; the ticket's
        // message box must not open then.
        await Rest(0.2);
        await Tap(club.ActivateButton);
        await Rest();
        Assert.That(BaseMessageBox.Top, Is.Null);
    });

    [Test]
    public void TheTicketOpensTheGoldRowAtOnceAndACancelledOneChangesNothing() => Run.Play(async () =>
    {
        await Begin(points: 60);
        var club = await Open<BattlePassPopup>();
        await Rest();
        // The first round cancels the purchase and the second completes it, both in the same open
        // club. This shows that a cancelled purchase leaves the box open, the ticket unbought and
        // the cards as they were, and that a new attempt still works.
        foreach (var buys in (bool[])[false, true])
        {
            await Tap(club.ActivateButton);
            await Wait.Until(static () => BaseMessageBox.Top is BattlePassPurchaseMessageBox { ViewState: ViewState.Opened }, Game.Running);
            var box = BaseMessageBox.Get<BattlePassPurchaseMessageBox>()!;
            await Tap(box.BuyTicketButton);
            if (buys)
            {
                await TrialStore.Buy(Player);
                await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
                await Rest(2);
                continue;
            }
            await TrialStore.Cancel(Player);
            await Rest();
            Assert.That((BaseMessageBox.Top, Club.IsTicketPurchased, Taken(club)), Is.EqualTo((box, false, "FF--")));
            box.BackPressed();
            await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        }
        // Both levels reached with 60 points turn from F to B, since the ticket also opens the
        // gold rewards of levels passed before it was bought.
        Assert.That((Club.IsTicketPurchased, Taken(club), club.ActivateButton.Object.ActiveSelf), Is.EqualTo((true, "BB--", false)));
    });

    [Test]
    public void AtHomeEnergyTakesThePlaceOfTheLevelUntilTheClubCloses() => Run.Play(async () =>
    {
        await Begin(points: 60);
        var (club, energy) = (await Open<BattlePassPopup>(), MainTopBar.EnergyBar);
        await Rest();
        Assert.That(MainTopBar.GetShowedCurrencies(), Has.Member(Currency.Energy).And.No.Member(Currency.Likes));
        await BuyTicket(club);
        await Rest(3);
        Assert.That(MainTopBar.GetShowedCurrencies(), Has.Member(Currency.Energy).And.No.Member(Currency.Likes));
        // NeedUpdate has to be false by now, and the bar must still lie on the popup layer,
        // because the club is open.
        Assert.That((energy.NeedUpdate, energy.Object.Layer), Is.EqualTo((false, LayerHelper.Popup)), "the ticket's energy has landed");
        club.BackPressed();
        await Gone();
        await Rest();
        Assert.That(MainTopBar.GetShowedCurrencies(), Has.Member(Currency.Likes).And.No.Member(Currency.Energy));
    });

    [Test]
    public void TheStripShowsThePointsThatWereWonInTheClub() => Run.Play(async () =>
    {
        await Begin(points: 60);
        await GoToBoard();
        var club = await Open<BattlePassPopup>();
        // The points are added without any flight of particles, so the strip has to pick up 60 +
        // 25 = 85 by itself when the club closes.
        Club.AdjustProgress(25);
        club.BackPressed();
        await Gone();
        await Rest();
        Assert.That(MainTopBar.Get(Currency.BPPoint)!.Value, Is.EqualTo(85));
    });

    [Test]
    public void AGoldQuestDoneBeforeTheTicketIsCollectedAtTheNextVisit() => Run.Play(async () =>
    {
        await Begin(points: 0);
        Club.OnStartPopupShown();
        // Receiving 5 gems and spending them again leaves the balance unchanged but counts as
        // spending, which is what completes the quest before the ticket is bought.
        PlayerDataManager.Receive(5, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        PlayerDataManager.Spend(5, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        var club = await Open<BattlePassPopup>();
        await Rest();
        await BuyTicket(club);
        await Rest(4);
        // The finished quest must not interrupt the visit in which the ticket was bought; its box
        // is due when the club is opened next.
        Assert.That(BaseMessageBox.Top, Is.Null);
        club.BackPressed();
        await Gone();
        await Open<BattlePassPopup>();
        await Wait.Until(static () => BaseMessageBox.Top is BattlePassCompletedTaskMessageBox { ViewState: ViewState.Opened }, Game.Running);
        await Tap(BaseMessageBox.Get<BattlePassCompletedTaskMessageBox>()!.ContinueButton);
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        Assert.That((Club.CurrentProgress, Club.GetCompletedTasks().Count), Is.EqualTo((25, 0)));
    });

    [Test]
    public void TheSeasonEndsUnderTheOpenClubAndIsClaimedOnce() => Run.Play(async () =>
    {
        await Begin(points: 60);
        Club.OnStartPopupShown();
        await Open<BattlePassPopup>();
        BaseMessageBox.Open<BattlePassPurchaseMessageBox>(new PurchaseViewParam());
        await Rest(2);
        var gems = Gems;
        // Moving the clock by exactly the time left puts it on the season's end, the earliest
        // moment at which the end popup is due.
        Clock.SetUtcNow(Clock.UtcNow + Club.Timer.TimeLeft);
        var end = await Facing<SeasonEndedPopup>();
        Assert.That(BaseMessageBox.Top == null, "the ticket is no longer on sale");
        Assert.That(end.GetBelow<HorizontalListView>()!.Items.Average(static reward => reward.Position.X), Is.EqualTo(0).Within(0.1), "the rewards stand in the middle");
        await Tap(end.ClaimButton);
        await Gone();
        // A second collection after the claim must add nothing. The 60 points reached two levels
        // without a ticket, so the total stays at the free gems of levels 0 and 1.
        Club.CollectEndSeasonRewards(collectRewards: true);
        Assert.That((Gems - gems, Club.ShowEndPopup), Is.EqualTo((FreeGems(0) + FreeGems(1), false)));
    });

    [Test]
    public void ACardPaysAlsoWhenTheClockWasPutBackToBeforeTheSeason() => Run.Play(async () =>
    {
        await Begin(points: 60);
        var (club, gems) = (await Open<BattlePassPopup>(), Gems);
        await Rest();
        // Nine days back lies before the season's start, yet the open club must still pay and must
        // not close itself when opened again.
        Clock.SetUtcNow(Clock.UtcNow.AddDays(-9));
        await Tap(club.FreeRewardSlot!.CollectButton);
        await Rest(4);
        Assert.That((Gems - gems, Taken(club)), Is.EqualTo((FreeGems(0), "-F--")));
        club.BackPressed();
        await Gone();
        await Open<BattlePassPopup>();
        await Rest(2);
        Assert.That(BasePopup.Top, Is.EqualTo(club), "it stays open");
    });

    [Test]
    public void ALevelCostsMoreGemsThanItPays()
    {
        Run.Play(static () => Reach<MainPage>());
        // A level's full price, half its points rounded up, must exceed the gems of its free and
        // premium rewards together, or buying levels would bring a profit. The first level is
        // skipped. The assertion lists the offending level numbers, so a failure shows which
        // entries of the table to correct.
        Assert.That(BattlePassConfig.LevelRewards.Skip(1).Where(static level => (level.Likes + 1) / 2 <= Pays(level.FreeReward) + Pays(level.PremiumReward)).Select(static level => level.Level), Is.Empty);
    }

    /// <summary>
    /// Starts the game before the season, then clears the flag that asks for the quests popup, so
    /// that the club is what the tests meet first.
    /// </summary>
    private static async Task Begin(int points)
    {
        await Start();
        TrialClub.Start(points);
        Club.UpdateShowTasksFlag(false);
    }

    /// <summary>
    /// Waits for the box to be fully opened before tapping in it. It returns when the store's
    /// purchase is done, not when the effects in the club have ended, so callers rest or wait
    /// afterwards.
    /// </summary>
    private async Task BuyTicket(BattlePassPopup club)
    {
        await Tap(club.ActivateButton);
        await Wait.Until(static () => BaseMessageBox.Top is BattlePassPurchaseMessageBox { ViewState: ViewState.Opened }, Game.Running);
        await Tap(BaseMessageBox.Get<BattlePassPurchaseMessageBox>()!.BuyTicketButton);
        await TrialStore.Buy(Player);
    }

    private static int FreeGems(int level) => Pays(BattlePassConfig.GetLevelData(level)!.FreeReward);
    /// <summary>
    /// Adds up the gem lines of a reward and ignores other currencies; a reward without gems gives
    /// 0.
    /// </summary>
    private static int Pays(BattlePassLevelRewardData reward) => reward.Rewards.Where(static line => line.Currency == Currency.Gems).Sum(static line => line.CurrencyAmount);
}
