/*
 * Checks the chain of actions that the main page performs when it opens: popups, level rewards,
 * mission rewards and refund letters. TheWalk tests the rules of the chain with small marked
 * steps, and the other tests use the real features. Those prepare what is due, open the page again
 * and watch which popups come, often through CloseAllThatComes, which closes them and returns
 * their names in order. Other tests check that rewards are paid once, even when their animation
 * lands later or a letter is claimed twice.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class OpeningActionsTests : HomeTest
{
    /// <summary>An action that writes its letter. The other marks mean: "-" it is not due, "?" it is due only until another has run, "!" it stops the
    /// walk, "t" it runs in lessons, "x" the page closes meanwhile.</summary>
    private sealed class Step(string marks, List<char> done, CancellationTokenSource page) : IMainPageOpeningAction
    {
        /// <summary>
        /// Reads the shared list of finished steps, so the answer can change during the walk. The
        /// walk must therefore ask when it reaches a step, not collect the due ones beforehand.
        /// </summary>
        public bool IsActive => !marks.Contains('-') && !(marks.Contains('?') && done.Count > 0);
        public bool PreventOther => marks.Contains('!');
        public bool RunInTutorial => marks.Contains('t');

        public async Task Perform()
        {
            // The page closes before the step has finished, yet the letter is still written. This
            // shows that a started action runs to its end and that only later ones are dropped.
            if (marks.Contains('x'))
                page.Cancel();
            await Pass(0.1);
            done.Add(marks[0]);
        }
    }

    [TestCase("A B- C", false, "AC")]
    [TestCase("A B? C", false, "AC", Description = "B is due only until another has run")]
    [TestCase("A!- B! C", false, "B")]
    [TestCase("A- Bt C Dt", true, "B")]
    [TestCase("Ax B", false, "A")]
    public void TheWalk(string steps, bool inLesson, string expected) => Run.Play(async () =>
    {
        using var page = new CancellationTokenSource();
        List<char> done = [];
        TutorialController.CurrentTutorialId = inLesson ? TutorialId.Decor : null;
        await steps.Split(' ').Select(marks => new Step(marks, done, page)).Walk(page.Token);
        Assert.That(string.Concat(done), Is.EqualTo(expected));
    });

    [Test]
    public void AnEveningsPopupsComeInTheirOrderAndEachCanBeClosed() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        // Home is left before the events are set up, so that all of them are waiting when it is
        // next opened.
        TransitionManager.OpenPage<PhonePage>();
        await Reach<PhonePage>();
        Player.SetDate(TrialCup.Wednesday);
        TrialCup.Open();
        TrialClub.Start();
        TrialGifts.StartMarathon(isExplained: false);
        TrialPicnic.Start(takesAll: false);
        TrialBakeOff.Start();
        TrialFeatures.PrepareButterflies();
        await TrialFlowers.Start();
        await TrialHoops.Start();
        TrialFeatures.Unlock(FeatureNames.DailyReward, FeatureNames.WelcomeBack, FeatureNames.StarterPack_1);
        (WelcomeBackManager.Instance.Data.LastExitTime, WelcomeBackManager.Instance.Data.LastEnterTime) = (Clock.Now.AddDays(-7), Clock.Now);
        // The likes equal what the current level requires, which makes a level-up due.
        PlayerDataManager.Likes = GameConfig.LevelsConfig.Levels[PlayerDataManager.Level].RequiredLikes;
        await Until(static () => ChampionsCupEventManager.IsRunning && MergeCatchEventManager.ShowStartPopup);

        List<string> visits = [];
        // Goes home again and again until a visit brings no popup. That last visit adds the empty
        // string at the end of the expected list.
        do
        {
            await GoHome();
            visits.Add(await CloseAllThatComes());
            TransitionManager.OpenPage<PhonePage>();
            await Reach<PhonePage>();
        }
        while (visits[^1].Length > 0);
        Assert.That(visits, Is.EqualTo((string[])
        [
            "LevelUp WelcomeBack DailyReward SeasonStart", "MergeChallengeStart", "MergeCatchEventStart", "SpawnThrowEvent", "AdditionalGridEventStart",
            "CurrencyFarmingEventStart", "ChampionsCupEventSeasonStart", "GiftMarathonTutor", "SpecialOffer", "",
        ]));
    }, limit: 900);

    [TestCase(true, "SeasonEnded DailyReward")]
    [TestCase(false, "GiftMarathonTutor DailyReward")]
    public void WhatFallsDueDuringAnotherPopupComesOnce(bool seasonEnds, string popups) => AtHome(async () =>
    {
        TrialClub.Start(points: 100);
        // Counts the season's start popup as already seen, so that it does not mix with the popups
        // expected here.
        BattlePassDataManager.OnStartPopupShown();
        TrialFeatures.Unlock(FeatureNames.DailyReward);
        await Reopen();
        // The second popup must fall due while the daily reward is fully open. It then lies on
        // top, so it is named first, and the daily reward is met again beneath it.
        await Until(static () => BasePopup.Top is DailyRewardPopup { ViewState: ViewState.Opened });
        if (seasonEnds)
            Player.SetDate(Clock.UtcNow + (BattlePassDataManager.EndTime - Clock.Now));
        else
            TrialGifts.StartMarathon(isExplained: false);
        Assert.That(await CloseAllThatComes(), Is.EqualTo(popups));
    });

    [Test]
    public void ASeasonThatEndsDuringALessonShowsItsResultAtTheNextOpening() => AtHome(async () =>
    {
        TrialClub.Start(points: 100);
        BattlePassDataManager.OnStartPopupShown();
        var lesson = TrialLessons.Begin(TutorialId.Decor);
        Player.SetDate(Clock.UtcNow + (BattlePassDataManager.EndTime - Clock.Now));
        await Pass(3);
        // After three seconds the result is due but must not be on screen, because the lesson is
        // still running.
        Assert.That((BattlePassDataManager.ShowEndPopup, BasePopup.Top), Is.EqualTo((true, (BasePopup?)null)));
        lesson.End();
        await Reopen();
        await Until(static () => BasePopup.Top is SeasonEndedPopup);
    });

    [Test]
    public void NoFurtherPopupFollowsThePlayerToTheBoardWhileAnAdHoldsUpTheWay() => AtHome(async () =>
    {
        TrialBakeOff.Start();
        TrialBakeOff.Reach();
        TrialBakeOff.SkipToTheEnd();
        // The club's start popup is now waiting behind the challenge's result. It is the one that
        // must not appear on the way to the board.
        TrialClub.Start();
        await Reopen();
        await Until(static () => BasePopup.Top is MergeChallengeProgressPopup { ViewState: ViewState.Opened });
        TrialAds.SwitchOn();
        TrialAds.SetInterstitialsUnlocked(true);
        await Pass(1);
        await Player.Tap(Player.PlaceOf(((MergeChallengeProgressPopup)BasePopup.Top!).PlayButton.Object));
        // The ad holds up the change of page here, which gives a waiting popup time to come if the
        // walk had not been stopped.
        await Pass(2);
        TrialAds.SetInterstitialsUnlocked(false);
        await TrialAds.Leave(Player);
        await Reach<MergePage>();
        await Pass(1);
        Assert.That(BasePopup.Top, Is.Null);
    });

    [Test]
    public void AResultThatFallsDueOnTheWayHomeComesOnceAndThere() => AtHome(async () =>
    {
        // The greeting is already done, so the event's popup at the end can only be its result.
        await TrialHoops.StartAndGreet();
        await GoToBoard();
        TrialAds.SwitchOn();
        TrialAds.SetInterstitialsUnlocked(true);
        // The first way home would be without an ad.
        await AdsManager.ShowInterBeforePageTransition(Home);
        // Full progress lets the event end during the way home, while the ad still blocks the
        // page. No popup may show until the main page has been reached.
        SpawnThrowEventManager.CollectDebugBalls(SpawnThrowEventManager.CurrentConfig!.GetMaxProgress());
        await Pass(1);
        await Player.Tap("HomeButton");
        await Until(static () => !SpawnThrowEventManager.IsRunning);
        await Pass(1);
        Assert.That((BasePage.OpenInProgress, BasePopup.Top), Is.EqualTo((true, (BasePopup?)null)));
        TrialAds.SetInterstitialsUnlocked(false);
        await TrialAds.Leave(Player);
        await Reach<MainPage>();
        Assert.That(await CloseAllThatComes(), Is.EqualTo("SpawnThrowEvent"));
    });

    [Test]
    public void AllPassedLevelsArePaidAtTheOpeningAndOnlyOnce() => AtHome(async () =>
    {
        var levels = GameConfig.LevelsConfig.Levels;
        levels[3].Reward = new() { CurrencyReward = [new() { Type = Currency.Gems, Amount = 3 }] };
        levels[4].Reward = new() { CurrencyReward = [new() { Type = Currency.Gems, Amount = 40 }], Tokens = [new() { Type = TokenType.Pie, Level = 2, Amount = 2 }] };
        // Without this, the daily reward would unlock at level 5 and add a popup.
        GameConfig.DailyRewardsConfig.DailyRewards.Clear();
        PlayerDataManager.SetLevel(3);
        // Starting at level 3 with the likes that level 4 requires, the player passes two levels
        // at once. Their rewards add up to 3 + 40 = 43 gems and two pies, with a single
        // LevelChanged for both.
        PlayerDataManager.Likes = levels[4].RequiredLikes;
        var (gems, queued, changes) = (PlayerDataManager.Gems, 0, 0);
        GameService.MainGameContainer.MergeRewardManager.RewardAdded += _ => queued++;
        LevelManager.LevelChanged += () => changes++;

        await Reopen();
        // The claim button may take a while to appear, so it is looked for once a second and
        // tapped until the level changes.
        while (changes == 0)
        {
            await Pass(1);
            if (BasePopup.Top is LevelUpPopup popup && popup.GetBelow<ShinyButton>(inactive: false) is { } claim)
                await Player.Tap(Player.PlaceOf(claim.Object));
        }
        await Until(static () => BasePopup.IsStackEmpty);
        // A second opening would pay again if the levels were not recorded as rewarded.
        await Reopen();
        Assert.That((PlayerDataManager.Level, PlayerDataManager.Gems - gems, queued, changes), Is.EqualTo((5, 43, 2, 1)));
    });

    [Test]
    public void AMissionsRewardIsCreditedAndThenFliesToThePlayButton() => AtHome(async () =>
    {
        MissionsDataManager.Instance.Data.UncollectedReward = new() { GameResource = new(new(30, Currency.Bucks)), Tokens = [new() { TokenType = TokenType.Pie, Level = 2, Amount = 3 }] };
        var (bucks, queued, landed) = (PlayerDataManager.Bucks, 0, false);
        GameService.MainGameContainer.MergeRewardManager.RewardAdded += _ => queued++;
        MissionRewardCollectAction.RewardCollected += () => landed = true;
        // With the decor lesson not yet done, the reward must stay uncollected at the first
        // opening. Completing the step below releases it.
        TutorialDataManager.RemoveTutorialStep(TutorialId.Decor);
        await Reopen();
        Assert.That(MissionsDataManager.UncollectedReward, Is.Not.Null);

        TutorialDataManager.CompleteTutorialStep(TutorialId.Decor);
        await Reopen();
        // The purse, the three queued tokens and the cleared reward are checked before the flight
        // ends, so an interrupted animation cannot cost the player anything.
        Assert.That((PlayerDataManager.Bucks - bucks, queued, MissionsDataManager.UncollectedReward is null), Is.EqualTo((30, 3, true)));
        await Pass(3.3);
        // Single also demands that just one token view is in flight at this moment, although three
        // tokens were credited.
        Assert.That(Vector2.Distance(Scene.FindAll<FlightTokenView>().Single().Transform.Position.AsVector2(), Home.PlayButton.Position2D), Is.LessThan(0.01));
        await Until(() => landed);
        Assert.That(MainTopBar.BucksBar.Value, Is.EqualTo(bucks + 30));
        await GoToBoard();
    }, GameFlowType.Linear);

    [Test]
    public void AChallengesRewardsArePaidAtOnceAndLandLater() => AtHome(async () =>
    {
        await GoToBoard();
        var (gems, queued) = (PlayerDataManager.Gems, 0);
        GameService.MainGameContainer.MergeRewardManager.RewardAdded += _ => queued++;
        // Both collections are started but not awaited, so the next assertion sees the state right
        // after the calls: 25 gems and two tokens are credited, while the bar still shows the old
        // sum.
        var flights = Task.WhenAll(
            DailyChallengeManager.PlayRewardCollecting(new() { IsCurrency = true, CurrencyReward = new() { Type = Currency.Gems, Amount = 25 } }, default),
            DailyChallengeManager.PlayRewardCollecting(new() { IsToken = true, TokenReward = new() { Type = TokenType.Pie, Level = 2, Amount = 2 } }, default));
        Assert.That((PlayerDataManager.Gems - gems, queued, MainTopBar.GemsBar.Value), Is.EqualTo((25, 2, gems)));
        await flights;
        await Pass(0.1);
        Assert.That(MainTopBar.GemsBar.Value, Is.EqualTo(gems + 25));
    });

    [Test]
    public void StorageCellsAreRefundedOnlyWithoutAStorageAndUntilTheLetterIsClaimed() => AtHome(() =>
    {
        var (refund, board) = (new StorageRemovalRefundMailOpenAction(), GameService.MainGameContainer);
        // Two more cells than there are prices. The refund must stop at the end of the price list,
        // so the letter's total equals the sum of all prices.
        board.MergeDataManager.StorageData.PurchasedCells = board.StorageConfig.OpenPrices.Length + 2;
        ConstantsConfig.Instance.FromJson("""{ "_enableSecondField": true, "_enableStorage": true }""");
        Assert.That(refund.IsActive, Is.False);

        ConstantsConfig.Instance.FromJson("""{ "_enableStorage": false }""");
        var letter = refund.WriteLetter();
        Assert.That(letter.CurrencyRewards.Sum(static reward => reward.Amount), Is.EqualTo(board.StorageConfig.OpenPrices.Sum(static price => price.Value)));
        // Prices in the same currency are merged into one reward.
        Assert.That(letter.CurrencyRewards.Select(static reward => reward.Currency), Is.Unique);
        // Writing the letter does not settle the refund. It stays due until Claimed is called, so
        // a letter that is never claimed is not lost.
        Assert.That(refund.IsActive);
        letter.Claimed!();
        Assert.That(refund.IsActive, Is.False);
        return Task.CompletedTask;
    });

    [Test]
    public void AClaimEndsOnlyTheDebtsThatTheLetterNames() => AtHome(() =>
    {
        var (delivery, delivered) = (new DeferredProductsAction(), "");
        DeferredProductsAction.DeferredProducts.Add(new([new(TokenType.Pie, 1, 2)], [], () => delivered += "pies"));
        var letter = delivery.WriteLetter();
        // Added after the letter was written, so the letter does not name it and claiming must
        // leave it owed.
        DeferredProductsAction.DeferredProducts.Add(new([], [new(Currency.Gems, 5)], () => delivered += "gems"));
        letter.Claimed!();
        // The repeated claim must not deliver the pies again. The gems keep the action active, and
        // the next letter holds no tokens.
        letter.Claimed!();
        Assert.That((delivered, delivery.IsActive, delivery.WriteLetter().TokenRewards.Length), Is.EqualTo(("pies", true, 0)));
        return Task.CompletedTask;
    });

    /// <summary>
    /// Closes popups as they open and returns their type names without "Popup", joined by spaces,
    /// or an empty string if none came.
    /// </summary>
    private static async Task<string> CloseAllThatComes()
    {
        List<string> seen = [];
        // Counts looks, a second apart, that find no fully opened popup. Five in a row end the
        // loop at the start, but four after a popup, because the loop raises the reset value to 1
        // before the next look. A popup still opening counts as quiet.
        for (var quiet = 0; quiet < 5; quiet++)
        {
            await Pass(1);
            if (BasePopup.Top is not { ViewState: ViewState.Opened } popup)
                continue;
            seen.Add(popup.Type.Name.Replace("Popup", ""));
            // The day's reward is collected directly in the data before the popup is told to
            // close.
            if (popup is DailyRewardPopup)
                DailyRewardDataManager.CollectWeekDay(1);
            popup.BackPressed();
            await Pass(1.5);
            // Some popups cannot be closed, and have only the button that claims the reward.
            if (ReferenceEquals(BasePopup.Top, popup) && popup.GetBelow<ShinyButton>(inactive: false) is { } claim)
                claim.OnClick();
            // Waits for this popup to leave the top, not for an empty stack, since another may lie
            // beneath it or follow at once.
            await Until(() => !ReferenceEquals(BasePopup.Top, popup));
            quiet = 0;
        }
        return string.Join(' ', seen);
    }
}
