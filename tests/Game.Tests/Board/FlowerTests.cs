/*
 * Runs the flower event from its start to its finish screen: taps, bubbles and direct drops bring
 * flowers, their worth fills the current step, and each filled step pays and hands the surplus to
 * the next. Start loads the settings and begins the event, and the start screen must be marked as
 * seen before flowers count. OpenWithFlowers then gives a board with the mechanic, which Drop
 * needs. Relaunch restarts the game with the same settings, so the tests can close the game or
 * move the clock between reaching a step and being paid.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Scenes;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

/// <summary>Tests of the flower event, with three steps at 10, 25 and 40, and two flowers for every tap.</summary>
public class FlowerTests : BoardTest
{
    /// <summary>
    /// Flowers of level 1, 2 and 3 are worth 1, 3 and 30. Each step is counted from zero, so all
    /// three together take 10 + 25 + 40 = 75. A parent of level 3 in a bubble gives only flower 2,
    /// as flower 1 has a chance of 0 there.
    /// </summary>
    private const string Settings = """
        { "_configs": { "_dictionary": [{ "Key": "WindowBoxes", "Value": {
          "_globalParams": { "_eventId": "WindowBoxes", "_startTime": "00:00:00", "_duration": 72 },
          "_progressParams": { "_checkPoints": { "_dictionary": [
            { "Key": 1, "Value": { "_currencyAmount": 10, "_currencyReward": ["Bucks", 30], "_tokenReward": ["LootBox", 1, 1] } },
            { "Key": 2, "Value": { "_currencyAmount": 25, "_currencyReward": ["Bucks", 0], "_tokenReward": ["Battery", 1, 2] } },
            { "Key": 3, "Value": { "_currencyAmount": 40, "_currencyReward": ["Gems", 2] } }
          ] } },
          "_chancesParams": {
            "_parentChances": { "_chancesPerLevel": { "_dictionary": [{ "Key": 1, "Value": 1 }, { "Key": 2, "Value": 1 }] } },
            "_bubbleChances": { "_dictionary": [{ "Key": 3, "Value": { "_chancesPerLevel": { "_dictionary": [{ "Key": 1, "Value": 0 }, { "Key": 2, "Value": 7 }] } } }] }
          },
          "_valueParams": { "_currencyPerLevel": { "_dictionary": [{ "Key": 1, "Value": 1 }, { "Key": 2, "Value": 3 }, { "Key": 3, "Value": 30 }] } }
        } }] } }
        """;

    private static int Collected => CurrencyFarmingEventDataManager.CurrentCurrency;
    /// <summary>
    /// Batteries are counted among the waiting task rewards, money in the player's purse. Tests
    /// take this before the prizes and compare the difference.
    /// </summary>
    private static (int Bucks, int Gems, int Batteries) Paid =>
        (PlayerDataManager.Bucks, PlayerDataManager.Gems, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static reward => reward.TokenType == TokenType.Battery));
    private static CurrencyFarmingEventTaskElement? Entry => TrialFlowers.Entry;
    /// <summary>
    /// Finds the one text with a slash, such as 4/10. It throws when there is no entry, or when not
    /// exactly one text has a slash.
    /// </summary>
    private static string Bar => Entry!.AllBelow<Text>().Select(static text => text.Value).Single(static text => text.Contains('/'));

    [Test]
    public void TapsAndBubblesBringFlowersOnceThePlayerHasBeenTold()
    {
        Start();
        OpenWithFlowers("M4 . .");
        Tap(0, 0);
        Tap(0, 0);
        Assert.That((Collected, Entry), Is.EqualTo((0, (CurrencyFarmingEventTaskElement?)null)), "not before the player has been told");

        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        Reopen();
        Pass(1);
        Tap(0, 0);
        Tap(0, 0);
        // The two flowers are worth 1 + 3 = 4. The amount is booked at once, while the bar still
        // shows 0 until they have flown there.
        Assert.That((Collected, Bar), Is.EqualTo((4, "0/10")), "both kinds, and they count before they arrive");
        Pass(4);
        Assert.That((Bar, Entry!.IsRewardCollectingInProgress), Is.EqualTo(("4/10", false)));
    }

    [Test]
    public void ABubblesFlowerComesFromItsCell()
    {
        Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        OpenWithFlowers(". . {c3}");
        PlayerDataManager.Receive(100, Currency.Gems, GamePlacement.SkinShop, CurrencyBarUpdateType.Apply);
        Tap(2, 0);
        Play(() => Player.Tap("Main/Button"));
        // Waits for the amount rather than for a fixed time, so the flight is still the latest one
        // when its particle is read.
        Play(static () => Wait.Until(static () => Collected > 0, Game.Running));
        var flower = CurrencyFlyFx.Flights.Last().Particles.Single();
        // Depth is set to 0 before measuring, so only the distance across the board counts.
        Assert.That(((flower.Transform.Position - Board.At(2, 0).Position) with { Z = 0 }).Length(), Is.LessThan(1));
    }

    [Test]
    public void OneFlowerMayFillSeveralBoxesAndEachPaysOnce()
    {
        Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        CurrencyFarmingEventDataManager.ApplyCurrency(8);
        OpenWithFlowers("c1 . .");
        var before = Paid;
        Drop(3);
        Pass(12);
        // 8 + 30 = 38 fills the first box, leaving 28, and the second, leaving 3 towards 40.
        Assert.That((Bar, Collected, CurrencyFarmingEventDataManager.CurrentCheckpointIndex), Is.EqualTo(("3/40", 3, 2)));
        // The first step lists both Bucks and a chest, and the 30 Bucks are paid. The second has 0
        // Bucks, so its two batteries are given.
        Assert.That(Paid, Is.EqualTo((before.Bucks + 30, before.Gems, 2)), "money or things, not both");
        Assert.That(Entry!.IsRewardCollectingInProgress, Is.False);
    }

    /// <summary>
    /// The three moments close the board at different points of the prize's way to the player.
    /// </summary>
    [TestCase(2.2)]
    [TestCase(3)]
    [TestCase(4.5)]
    public void AClosedBoardChangesNothingAboutThePrize(double seconds)
    {
        Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        OpenWithFlowers("c1 . .");
        var before = Paid;
        CurrencyFarmingEventDataManager.ApplyCurrency(9);
        // Brings 9 to exactly 10, which fills the first step. The flower dropped after reopening
        // is the 1 in 1/25, and the 30 Bucks must have come exactly once.
        Drop(1);
        Pass(seconds);
        Reopen();
        Drop(1);
        Pass(8);
        Assert.That((Bar, Paid), Is.EqualTo(("1/25", (before.Bucks + 30, before.Gems, 0))));
    }

    [Test]
    public void TheLastBoxEndsTheEventWhenItHasPaid()
    {
        Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        OpenWithFlowers("c1 . .");
        var gems = PlayerDataManager.Gems;
        // 74 + 1 = 75 fills all three steps; the second flower is one more than the event can use.
        CurrencyFarmingEventDataManager.ApplyCurrency(74);
        Drop(1);
        Drop(1);
        Play(static () => Wait.Until(static () => !CurrencyFarmingEventDataManager.IsEventRunning, Game.Running));
        // The event is over as soon as the gems are paid, but its entry stays until the collecting
        // has been shown. Six seconds later it is gone and the finish screen is due.
        Assert.That((PlayerDataManager.Gems, Entry is { IsRewardCollectingInProgress: true }), Is.EqualTo((gems + 2, true)), "the player is still looking at it");
        Pass(6);
        Assert.That((Entry, CurrencyFarmingEventDataManager.IsFinishScreenDue), Is.EqualTo(((CurrencyFarmingEventTaskElement?)null, true)));

        CurrencyFarmingEventDataManager.OnFinishScreenSeen();
        Relaunch();
        Assert.That((CurrencyFarmingEventDataManager.IsEventRunning, CurrencyFarmingEventDataManager.IsFinishScreenDue), Is.EqualTo((false, false)), "not again on the same day");
    }

    [Test]
    public void WhatWasReachedIsPaidAlsoWhenTheTimeRunsOutWhileThePlayerIsAway()
    {
        Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        CurrencyFarmingEventDataManager.ApplyCurrency(36);
        var before = Paid;
        // No board is open, so the launch itself pays: 36 - 10 = 26 remain after the first step.
        // The next launch, after the event's time, pays the second step from these 26.
        Relaunch();
        Assert.That((Paid, Collected, CurrencyFarmingEventDataManager.IsStartScreenSeen), Is.EqualTo(((before.Bucks + 30, before.Gems, 0), 26, true)), "one at each start");
        Relaunch(TimeSpan.FromDays(5));
        Assert.That((Paid, CurrencyFarmingEventDataManager.IsFinishScreenDue), Is.EqualTo(((before.Bucks + 30, before.Gems, 2), true)));
    }

    [Test]
    public void AClockSetBackTakesNothingThatWasReached()
    {
        Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        TrialOffers.Unlock(FeatureNames.Calendar);
        CurrencyFarmingEventDataManager.ApplyCurrency(36);
        var before = Paid;
        Relaunch(TimeSpan.FromDays(-14));
        // On the earlier date the event does not run, but the 36 are kept and nothing is paid yet.
        Assert.That((CurrencyFarmingEventDataManager.IsEventRunning, Collected, Paid), Is.EqualTo((false, 36, before)), "until midnight");
        Relaunch(TimeSpan.FromDays(1));
        Assert.That((CurrencyFarmingEventDataManager.IsEventRunning, CurrencyFarmingEventDataManager.IsStartScreenSeen, Collected), Is.EqualTo((true, false, 0)), "another run");
        // The new run begins at 0, and the old 36 have been settled: they cover 10 + 25, so both
        // the Bucks and the two batteries arrive.
        Assert.That(Paid, Is.EqualTo((before.Bucks + 30, before.Gems, 2)));
    }

    [Test]
    public void WhoSetsTheClockForthAndBackBeginsNoRunTwice()
    {
        Start();
        TrialOffers.Unlock(FeatureNames.Calendar);
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
        // Counted from the first day, the launches fall on days 14, 28 and 14 again, then on 28
        // once more. Tuple items are evaluated in order, so each launch builds on the one before.
        Assert.That((Relaunched(days: 14), Relaunched(days: 14), Relaunched(days: -14)), Is.EqualTo((true, true, false)));
        Assert.That(Relaunched(days: 14), Is.True, "the later one goes on");

        bool Relaunched(int days)
        {
            Relaunch(TimeSpan.FromDays(days));
            // A finish screen left over from the run before is marked as seen first, so the answer
            // is about the run of the new date.
            if (CurrencyFarmingEventDataManager.IsFinishScreenDue)
                CurrencyFarmingEventDataManager.OnFinishScreenSeen();
            Pass(2);
            return CurrencyFarmingEventDataManager.IsEventRunning;
        }
    }

    [Test]
    public void EveryBubbleOfTheShippedGameBringsFlowers()
    {
        // Uses the configuration as loaded, without the test settings, since the game's own tables
        // are compared here.
        var chances = CurrencyFarmingEventConfig.Configs["WindowBoxes"].ChancesParams.BubbleChances;
        var inBubbles = TokensConfig.Chains.SelectMany(static chain => chain.Levels).Where(static thing => TokensConfig.BubbleConfig.GetConfig(thing.Type, thing.Level) is { AppearChance: > 0 });
        // An empty list would be a subset of anything, so it is ruled out first.
        Assert.That(inBubbles.Select(static thing => thing.Level).Distinct(), Is.Not.Empty.And.SubsetOf(chances.Keys));
    }

    [Test]
    public void SettingsThatCannotWorkAreNamedAndCostNothing()
    {
        // The first replacement makes flower 2 worth 0, the second renames step 3 to 4. The longer
        // pattern is needed because the bubble chances have a key 3 as well. TrimEnd removes the
        // space that keeps the pattern's last quote apart from the closing quotes.
        CurrencyFarmingEventConfig.Instance.FromJson(Settings
            .Replace("""{ "Key": 2, "Value": 3 }""", """{ "Key": 2, "Value": 0 }""")
            .Replace("""{ "Key": 3, "Value": { "_currencyAmount" """.TrimEnd(), """{ "Key": 4, "Value": { "_currencyAmount" """.TrimEnd()));
        Assert.That(Run.Log.Count(static entry => entry.Text.Contains("step 3 is missing") && entry.Text.Contains("flower 2 is worth nothing")), Is.EqualTo(1));
        Play(TrialFlowers.StartAndGreet);
        OpenWithFlowers("M4 . .");
        Tap(0, 0);
        Tap(0, 0);
        // The same tap that brings 4 with good settings brings 1 + 0 here.
        Assert.That(Collected, Is.EqualTo(1));
        CurrencyFarmingEventDataManager.ApplyCurrency(33);
        Drop(1);
        Pass(12);
        // 1 + 33 + 1 = 35 fills steps 1 and 2 exactly. As no step 3 follows, the event ends there.
        Assert.That((CurrencyFarmingEventDataManager.IsEventRunning, CurrencyFarmingEventDataManager.CurrentCheckpointIndex), Is.EqualTo((false, 2)));
    }

    private void Start()
    {
        CurrencyFarmingEventConfig.Instance.FromJson(Settings);
        Play(TrialFlowers.Start);
    }

    /// <summary>
    /// The settings must be loaded again before Init, which decides with them whether the event
    /// runs and what is still to be paid. The two seconds let that work finish.
    /// </summary>
    private void Relaunch(TimeSpan away = default)
    {
        Restart(away);
        StandUp();
        CurrencyFarmingEventConfig.Instance.FromJson(Settings);
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        CurrencyFarmingEventDataManager.Init();
        Pass(2);
    }

    /// <summary>
    /// Bypasses chance, so a test knows the worth of each flower. It needs a board from
    /// OpenWithFlowers, as others lack the mechanic.
    /// </summary>
    private void Drop(int level) => Board.GetMechanics<CurrencyFarmingMechanics>()!.Drop(Vector3.Zero, level);

    /// <summary>Opens a board with the flower event, which the board's template alone does not have.</summary>
    private void OpenWithFlowers(params string[] rows)
    {
        TrialBoard.Save(rows);
        var board = Resources.Load<SceneObject>("Merge/Board")!.Copy().Get<GameController>()!;
        // The switch and the mechanic are set on the copy before it is opened, so the board starts
        // with both.
        Json.Overwrite(board.MergeSettings, """{ "_isCurrencyFarmingEventEnabled": true }""");
        board.RegisterMechanic<CurrencyFarmingMechanics>();
        board.OpenAsPageDoes();
        OpenSaved(board);
        Pass(1);
    }
}
