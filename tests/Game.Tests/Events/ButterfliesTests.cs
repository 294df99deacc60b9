/*
 * Plays the butterfly event on a real board: butterflies sit on tokens, merging catches them, and
 * their worth moves the player along a road of rewards. Begin opens a board and starts the event,
 * and the tests then drag, sell, copy or restart. Sitting counts butterflies in the event's data
 * and ButterflyViewsMap those on screen, so comparing the two shows whether data and views still
 * agree. Catch skips the dragging where only the score matters.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Scenes;
using static Lumora.Events.MergeCatchEventDataManager;
using static Lumora.Events.MergeCatchEventManager;

namespace Lumora.Tests;

public class ButterfliesTests : BoardTest
{
    /// <summary>
    /// Also called by hand after a restart. The road's gems are 1, 10 and 100, so that their sum
    /// tells which steps were paid: 11 means the first two. At most 3 butterflies sit at once, and
    /// only the first place on the leaderboard has a reward.
    /// </summary>
    [SetUp]
    public void SetSettings() => MergeCatchEventConfig.Instance.FromJson("""
        { "_configs": { "_dictionary": [{ "Key": "ButterflyCount", "Value": {
          "_generalParams": { "_eventId": "ButterflyCount", "_isEnabled": true, "_startTime": "00:00:00", "_hoursDuration": 120, "_maxCurrencyAmount": 3, "_isGoldenTicketEnabled": true },
          "_mergeCatchLevelParams": [[1, 0], [5, 100], [5, 100], [5, 100]],
          "_trophyRoadLevelConfigs": [
            { "_currencyThreshold": 10, "_freeReward": { "_currencyReward": ["Bucks", 30] }, "_paidReward": { "_currencyReward": ["Gems", 1] } },
            { "_currencyThreshold": 20, "_freeReward": { "_tokenReward": ["LootBox", 1, 2] }, "_paidReward": { "_currencyReward": ["Gems", 10] } },
            { "_currencyThreshold": 30, "_freeReward": { "_currencyReward": ["Bucks", 1] }, "_paidReward": { "_currencyReward": ["Gems", 100] } }
          ],
          "_leaderboardConfig": { "_showPlaces": 3, "_placeConfigs": [{ "_currencyReward": ["Gems", 7] }] },
          "_botsParamsConfigs": { "_hoursUpdateTime": 3, "_botParamsConfigs": [[0, 0, 4, 4, 0], [0, 0, 0, 0, 0]] }
        } }] } }
        """);

    [Test]
    public void AMergeCatchesAndWhatFollowsCountsDouble()
    {
        Begin("c2 c2 c2 c2 . . .", "c1 c1 M2 . . . .");
        // Three is the limit from the settings, although four tokens of level 2 are there.
        Assert.That(Sitting, Is.EqualTo(3).And.EqualTo(ButterflyViewsMap.Count));
        Pass(1);

        // Two of the four tokens lose their butterflies, whichever of them have one, and the merged coffee gets a new one.
        Drag((0, 0), (1, 0));
        Drag((2, 0), (3, 0));
        // The two merges use up all four tokens, so the three butterflies are caught at 5 each
        // wherever they sat.
        Assert.That(MergeCatchEventManager.CollectedButterflies, Is.EqualTo(15));
        Assert.That(OccupiedTokens.Select(static butterfly => butterfly.IsScoreDoubled), Is.EqualTo([true, true]));
        Drag((1, 0), (3, 0));
        // Both butterflies on the merged tokens count double, so this merge adds 2 × 10 to the 15.
        Assert.That(MergeCatchEventManager.CollectedButterflies, Is.EqualTo(35));
        Pass(9);
        // After the wait the widget has counted up to 35 and is gone.
        Assert.That((TrophyRoadWidget.SeenValue, TrophyRoadWidget.Element == null, MergePoolIsTidy()), Is.EqualTo((35, true, true)));
    }

    [Test]
    public void TheWayToThePrizeIsSeenFromTheStart()
    {
        Begin("c2 c2 . . . . .");
        Pass(1);
        Drag((0, 0), (1, 0));
        // Short enough that the widget still shows the old score against the first threshold.
        Pass(0.2);
        Assert.That(TrophyRoadWidget.Element!.AllBelow<Text>().Select(static text => text.Value), Has.One.EqualTo("0/10"));
        // No prize may show its icon while the sprite is still missing.
        Assert.That(TrophyRoadWidget.Element.AllBelow<TokenSpriteElement>().Where(static prize => prize.IsActiveAndEnabled && prize.IsIconShown && prize.IconSprite is null), Is.Empty);
    }

    [Test]
    public void SellingLosesItAndUndoBringsItBack()
    {
        Begin("c4 c3 . . . . .");
        // The tap selects the token, so that the main button sells that one.
        Tap(0, 0);
        Play(() => Player.Tap("Main/Button"));
        Pass(0.3);
        Assert.That((Sitting, ButterflyViewsMap.Count), Is.EqualTo((1, 1)));
        Play(() => Player.Tap("Undo/Button"));
        Pass(0.3);
        Assert.That((Sitting, ButterflyViewsMap.Count), Is.EqualTo((2, 2)));
    }

    [Test]
    public void BoostersAndTheStorageKnowButterflies()
    {
        Begin("c2 . . . . . .");
        Grid.Spawn(3, 0, TokensConfig.GetConfig(TokenType.CopyCamera, 3)!, showAnimation: false);
        Drag((3, 0), (0, 0));
        Pass(1);
        Assert.That(Sitting, Is.EqualTo(2), "the copy has its own");
        Grid.Spawn(5, 5, TokensConfig.GetConfig(TokenType.MagicWand, 1)!, showAnimation: false);
        Drag((5, 5), (0, 0));
        Pass(1);
        // The wand raised the token at (0, 0) to level 3 and its butterfly stayed on it. The order
        // of the butterflies is left open.
        Assert.That(OccupiedTokens.Select(static butterfly => butterfly.TokenData.Level), Is.EquivalentTo([2, 3]));
        // A token with a butterfly may not be put into the storage.
        Assert.That(CanDropTokenInStorage(Board.At(0, 0).TokenData), Is.False);
        Grid.Remove(Board.At(0, 0));
        Assert.That((Sitting, ButterflyViewsMap.Count), Is.EqualTo((1, 1)), "whatever takes the thing takes its butterfly");
    }

    [Test]
    public void EveryButterflyIsFoundWhereItWas()
    {
        Begin("c2 c3 c4 . . . .");
        // One token goes to an empty cell and the next onto one of another level, which is no
        // merge. The cells are read only afterwards, so the moved places have to survive the
        // restart and not those from the start.
        Drag((0, 0), (4, 0));
        Drag((1, 0), (2, 0));
        var before = Cells();
        Assert.That(before, Has.Length.EqualTo(3));
        RestartAndOpen();
        SetSettings();
        // Starting again must pick up the saved butterflies and not scatter new ones.
        TrialFeatures.StartButterflies(isShort: false);
        Pass(0.2);
        Assert.That(Cells(), Is.EqualTo(before));
        // The views have to belong to the token data of this launch.
        Assert.That(ButterflyViewsMap.Keys, Is.EquivalentTo(OccupiedTokens.Select(static butterfly => butterfly.TokenData)));

        // As when the page closes and opens again.
        Reopen();
        Pass(0.2);
        Assert.That(ButterflyViewsMap, Has.Count.EqualTo(3));
        static (int, int)[] Cells() => [.. OccupiedTokens.Select(static butterfly => (butterfly.TokenData.I, butterfly.TokenData.J))];
    }

    /// <summary>
    /// The thresholds 10, 20 and 30 are lengths of steps, so levels are reached at 10, 30 and 60.
    /// 15 is level 1 with 5 beyond it. Past the last level, progress still counts from the start of
    /// the last step: 65 - 30 = 35.
    /// </summary>
    [TestCase(0, 0, 0)]
    [TestCase(15, 1, 5)]
    [TestCase(30, 2, 0)]
    [TestCase(65, 3, 35)]
    public void LevelsAreStepsOfTheRoad(int butterflies, int level, int progress)
    {
        Begin("c1");
        Assert.That((GetTrophyRoadLevel(butterflies, out var beyond), beyond), Is.EqualTo((level, progress)));
    }

    [Test]
    public void EveryLevelIsPaidOnceAndTheTicketPaysForThoseAlreadyReached()
    {
        Begin("c1 . . . . . .");
        var (bucks, gems) = (PlayerDataManager.Bucks, PlayerDataManager.Gems);
        // 20 reaches only the first step, worth 30 bucks. The next 10 make 30 and bring the two
        // boxes of the second step.
        Catch(20);
        Assert.That((PlayerDataManager.Bucks - bucks, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((30, 0)));
        Catch(10);
        // The ticket pays 1 + 10 gems for the two steps already reached.
        OnGoldenTicketPurchasedSuccessfully(addRewards: true);
        Assert.That((PlayerDataManager.Gems - gems, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((11, 2)));
        Catch(30);
        // The first 30 complete the road at 60 with 1 buck and 100 gems. These 30 go beyond it and
        // must add nothing.
        Catch(30);
        Assert.That((PlayerDataManager.Bucks - bucks, PlayerDataManager.Gems - gems), Is.EqualTo((31, 111)));
    }

    [Test]
    public void AtTheEndTheyFlyAwayAndThePlaceIsPaidOnce()
    {
        Begin("c2 . . . . . .");
        Catch(5);
        TrialFeatures.EndButterflies();
        Pass(3);
        Assert.That((IsRunning, ShowEndPopup, ButterflyViewsMap.Count, ShowStartPopup), Is.EqualTo((false, true, 0, false)));
        // The neighbour's score has only grown while the event was running.
        Assert.That(GetLeaderboardData().Select(static row => row.Score), Is.EqualTo([12, 5, 0]));
        var gems = PlayerDataManager.Gems;
        // With 5 points against 12 the player is second, and only the first place has a reward, so
        // no gems come. Taking it closes the end popup, and the second call must leave things as
        // they are.
        TakeLeaderboardReward();
        TakeLeaderboardReward();
        Assert.That((PlayerDataManager.Gems - gems, ShowEndPopup), Is.EqualTo((0, false)));

        // Later runs begin before their popup is shown.
        MergeCatchEventDataManager.Instance.Data.IsStartScreenSeen = false;
        Clock.SetUtcNow(Clock.UtcNow.AddDays(-1));
        OnStartPopupShown();
        Pass(0.2);
        Assert.That((IsRunning, ShowStartPopup), Is.EqualTo((false, false)), "the clock was put back into the run, which stays closed");
    }

    [TestCase(0)]
    [TestCase(-6, TestName = "Also when the clock has been set back into the run")]
    public void AfterTheEndTheThingsOnWhichTheySatArePlayedWith(int days)
    {
        Begin("c2 . . . . . .");
        TrialFeatures.EndButterflies();
        Assert.That(Sitting, Is.Positive);
        // Butterflies are still recorded on tokens after the end. Removing those tokens leaves the
        // next launch with records of things that are gone, and Init has to cope without an error.
        Grid.RemoveAll(TokenType.CoffeeToGo, includeLocked: false);
        Clock.SetUtcNow(Clock.UtcNow.AddDays(days));
        RestartAndOpen();
        MergeCatchEventDataManager.Init();
        Assert.That((Sitting, Run.Errors.Count()), Is.EqualTo((0, 0)));
    }

    private static int Sitting => ButterfliesOnFieldCount;
    /// <summary>
    /// An active view that is missing from the map would be a butterfly left behind on screen.
    /// </summary>
    private static bool MergePoolIsTidy() => Scene.FindAll<TokenButterflyView>().Count(static view => view.Object.Active) == ButterflyViewsMap.Count;

    /// <summary>
    /// The board has to be open first, so that the butterflies find tokens to sit on.
    /// </summary>
    private void Begin(params string[] rows)
    {
        Open(rows);
        TrialFeatures.StartButterflies(isShort: false);
        Pass(0.2);
        Assert.That(IsRunning);
    }

    /// <summary>Catches butterflies until their worth is reached: 5 for each on a token of level 2, and 10 if its score is doubled.</summary>
    private void Catch(int worth)
    {
        // Takes 10 while at least 10 is left and then 5: 15 becomes one doubled catch and one
        // plain one. Other amounts are overshot, since 7 would catch 5 twice.
        while (worth > 0)
        {
            // ToArray fixes the two cells now. Evaluated later, the query would skip them, because
            // they are filled by then.
            var cells = Grid.AllCells.Where(static cell => cell.IsEmpty).Take(2).ToArray();
            foreach (var cell in cells)
                Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(TokenType.CoffeeToGo, 4)!, showAnimation: false);
            AddButterfly(cells[0].TokenWrapper!.TokenData, isScoreDoubled: worth >= 10);
            worth -= worth >= 10 ? 10 : 5;
            Board.Merge(cells[0].TokenWrapper!, cells[1].TokenWrapper!);
            // The merged token may have received a butterfly of its own. It is removed together
            // with the token, so that the next round starts with the same free cells and no extra
            // butterfly.
            RemoveButterfly(cells[1].TokenWrapper!.TokenData);
            Grid.Remove(cells[1].TokenWrapper!);
        }
        Pass(0.1);
    }
}
