/*
 * Drives the basketball event through its whole life: a start popup, a hoop on the board, balls
 * that score, prizes paid in turn and an end popup. Most tests call Start, which loads the
 * settings and starts the event manager, then OpenWithHoops for a board that knows the event, and
 * Score to add points without dragging balls. The manager is static and shares its progress with
 * the save, so tests read it directly and use Relaunch to see what outlives a closed game. Time
 * moves only as far as Pass and Play take it.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>Tests of the basketball event, with three prizes at 10, 20 and 30 points, and a ball for every paid tap.</summary>
public class HoopTests : BoardTest
{
    /// <summary>
    /// Each target counts from the end of the step before it, so the steps cover 0 to 10, 10 to 30
    /// and 30 to 60 points. With 5 points a ball, the prizes fall due after 2, 6 and 12 balls. A
    /// drop chance of 1 takes the luck out of the paid taps.
    /// </summary>
    private const string Settings = """
        { "_configs": { "_dictionary": [{ "Key": "Hoops", "Value": {
          "_eventId": "Hoops", "_startTime": "00:00:00", "_duration": 72, "_ballPoints": 5, "_dropChance": 1,
          "_tokenToSpawn": ["Basket", 1], "_tokenToCollect": ["BasketBall", 1],
          "_tasks": [
            { "_id": "A", "_targetProgress": 10, "_reward": { "Currency": "Bucks", "CurrencyAmount": 30 } },
            { "_id": "B", "_targetProgress": 20, "_reward": { "TokenReward": ["Battery", 1], "TokenRewardAmount": 1 } },
            { "_id": "C", "_targetProgress": 30, "_reward": { "Currency": "Gems", "CurrencyAmount": 2 } }
          ]
        } }] } }
        """;

    private static SpawnThrowConfig Config => SpawnThrowEventConfig.Configs["Hoops"];
    /// <summary>
    /// Counts stored hoops as well as those on the field, so one that was moved off the board
    /// cannot hide a duplicate.
    /// </summary>
    private static int Hoops => Saved.GetTokens().Concat(Saved.StoredTokens).Count(static token => token.Type == TokenType.Basket);
    /// <summary>
    /// The battery is looked for in the queue of task rewards, since that prize is a token and
    /// raises no currency.
    /// </summary>
    private static (int Bucks, int Gems, int Batteries) Paid =>
        (PlayerDataManager.Bucks, PlayerDataManager.Gems, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static reward => reward.TokenType == TokenType.Battery));

    /// <summary>
    /// A border point belongs to two steps: at 10 the player already climbs B, while the last
    /// completed one is still A. At 11 both answers are B. Below the first border both give A, and
    /// beyond the maximum both stay at C.
    /// </summary>
    [TestCase(0, "A", "A")]
    [TestCase(9, "A", "A")]
    [TestCase(10, "B", "A")]
    [TestCase(11, "B", "B")]
    [TestCase(30, "C", "B")]
    [TestCase(59, "C", "C")]
    [TestCase(500, "C", "C")]
    public void AStepEndsWhereTheNextBegins(int points, string climbed, string completed)
    {
        SpawnThrowEventConfig.Instance.FromJson(Settings);
        Assert.That((Config.GetReachedCheckpoint(points), Config.GetCompletedCheckpoint(points)), Is.EqualTo((climbed, completed)));
        // The maximum is the sum 10 + 20 + 30, and B gives its start, 10, with its own target, 20.
        // An unknown id yields empty bounds and number 1 instead of an exception, and the last
        // step is its own successor.
        Assert.That((Config.GetMaxProgress(), Config.GetPointsBounds("B"), Config.GetPointsBounds("?"), Config.GetCheckpointNumber("?"), Config.GetNextCheckpoint("C")),
            Is.EqualTo((60, (10, 20), (0, 0), 1, "C")));
    }

    [Test]
    public void TheHoopStandsFromTheFirstPopupToTheEndWhateverBecomesOfIt()
    {
        Start();
        OpenWithHoops("c1 . .");
        Assert.That(Hoops, Is.Zero, "the player does not know yet what it is");
        SpawnThrowEventManager.OnStartPopupShown();
        Pass(1);
        Assert.That(Hoops, Is.EqualTo(1));
        Assert.That(Grid.Holders.Single(static holder => holder.Token is TokenBasket).Token.GetInfoPanelParams(), Is.Null, "nobody sells it");

        // Saving a row without the hoop while the board is closed imitates its loss. The following
        // Reopen then starts from a save that has one, and must not add a second.
        Board.ReleaseGame();
        TrialBoard.Save("c1 . .");
        Board.OpenAsPageDoes();
        Pass(1);
        Assert.That(Hoops, Is.EqualTo(1), "a lost one comes again");
        Reopen();
        Assert.That(Hoops, Is.EqualTo(1));

        Play(TrialHoops.WaitForTheEnd);
        Assert.That((Hoops, SpawnThrowEventManager.ShowEndPopup), Is.EqualTo((0, true)));
        Assert.That(Board.Row(0), Is.EqualTo("c1"));
    }

    /// <summary>
    /// The saved row already holds a hoop, but the manager has not been initialised since the
    /// restart, so opening the board clears it away. Once Init has found the event running, the
    /// open board gets exactly one back, without being opened again.
    /// </summary>
    [Test]
    public void TheHoopIsThereAlsoWhenTheEventGoesOnWithTheBoardOpen()
    {
        Start();
        SpawnThrowEventManager.OnStartPopupShown();
        Restart();
        StandUp();
        SpawnThrowEventConfig.Instance.FromJson(Settings);
        OpenWithHoops("c1 . Basket1");
        Assert.That(Hoops, Is.Zero, "its pictures are still being looked for");
        SpawnThrowEventManager.Init();
        Pass(2);
        Assert.That((SpawnThrowEventManager.IsRunning, Hoops), Is.EqualTo((true, 1)));
    }

    /// <summary>
    /// The two taps before the start popup spend charges but throw nothing. After it a single tap
    /// gives a single ball, which the hoop consumes for 5 points while staying on the board itself.
    /// </summary>
    [Test]
    public void PaidTapsThrowBallsAndABallOnTheHoopScores()
    {
        Start();
        OpenWithHoops("M4 . .");
        Tap(0, 0);
        Tap(0, 0);
        Pass(1);
        Assert.That(Balls(), Is.Empty, "not before the player has been told");

        SpawnThrowEventManager.OnStartPopupShown();
        Tap(0, 0);
        Pass(1);
        var (i, j) = Balls().Single();
        Drag((i, j), TrialHoops.Hoop);
        Pass(1);
        Assert.That((Balls().Count(), SpawnThrowEventManager.CurrentProgress, Hoops), Is.EqualTo((0, 5, 1)));

        Drag((0, 0), TrialHoops.Hoop);
        Pass(1);
        Assert.That((SpawnThrowEventManager.CurrentProgress, Hoops), Is.EqualTo((5, 1)), "a machine only changes places with it");

        static IEnumerable<(int, int)> Balls() => Saved.GetTokens().Where(static token => token.Type == TokenType.BasketBall).Select(static token => (token.I, token.J));
    }

    /// <summary>
    /// The balls add up to 25, 30 and 70 points. The first sum passes A, the second lands exactly
    /// on the end of B, which is enough to be paid, and the third overshoots C by 10 points.
    /// Amounts are compared with those from before, so the player's starting money does not matter.
    /// </summary>
    [Test]
    public void EachPrizeIsPaidOnceWithItsBallAndTheLastOneEndsTheEventWhenTheBoardCloses()
    {
        Start();
        SpawnThrowEventManager.OnStartPopupShown();
        OpenWithHoops("c1 . Basket1");
        var before = Paid;
        Score(5);
        Assert.That(Paid, Is.EqualTo((before.Bucks + 30, before.Gems, 0)));
        Score(1);
        Assert.That((Paid, SpawnThrowEventManager.CurrentCheckpoint, SpawnThrowEventManager.MilestoneNumber), Is.EqualTo(((before.Bucks + 30, before.Gems, 1), "C", 2)));
        Score(8);
        Assert.That(Paid, Is.EqualTo((before.Bucks + 30, before.Gems + 2, 1)), "balls after the last prize pay nothing");
        Assert.That(SpawnThrowEventManager.IsRunning, "the player is still looking at it");

        // Closing the board is what lets a won event finish. Its end popup then stays due until
        // OnEndPopupShown reports it, and the long wait afterwards gives the event time to start
        // again if it wrongly could.
        Board.ReleaseGame();
        Pass(1);
        Assert.That((SpawnThrowEventManager.IsRunning, SpawnThrowEventManager.ShowEndPopup, Hoops), Is.EqualTo((false, true, 0)));
        SpawnThrowEventManager.OnEndPopupShown();
        Pass(300);
        Assert.That((SpawnThrowEventManager.IsRunning, SpawnThrowEventManager.ShowEndPopup), Is.EqualTo((false, false)), "it does not begin again on the same day");
    }

    /// <summary>
    /// Two balls make 10 points, which must survive the first relaunch, and ten more reach exactly
    /// 60. The second relaunch comes with the board still open, so the usual ending never ran: Init
    /// has to notice the win from the save, and must not pay the prizes again.
    /// </summary>
    [Test]
    public void AWonEventIsOverWhenTheGameWasClosedBeforeThePlayerSawIt()
    {
        Start();
        SpawnThrowEventManager.OnStartPopupShown();
        OpenWithHoops("c1 . .");
        Score(2);
        Relaunch();
        Play(TrialHoops.Start);
        Assert.That(SpawnThrowEventManager.CurrentProgress, Is.EqualTo(10));
        OpenWithHoops("c1 . .");
        Score(10);
        var paid = Paid;
        Relaunch();
        Assert.That((SpawnThrowEventManager.IsRunning, SpawnThrowEventManager.ShowEndPopup, Paid), Is.EqualTo((false, true, paid)));
    }

    /// <summary>
    /// An open popup or a running lesson keeps the end popup from appearing, yet ShowEndPopup stays
    /// true in all three cases, so the end is put off and not lost.
    /// </summary>
    [TestCase(false, false)]
    [TestCase(true, false)]
    [TestCase(false, true)]
    public void WhenItsTimeIsUpItsEndComesAtOnceOrAtHomeIfSomethingElseIsOn(bool isPopupOpen, bool inLesson)
    {
        // The event also ends for a player who has not seen it begin.
        Start();
        if (isPopupOpen)
            BasePopup.Open<MergeChallengeStartPopup>();
        if (inLesson)
            TutorialController.CurrentTutorialId = TutorialId.Decor;
        Pass(2);
        Play(TrialHoops.WaitForTheEnd);
        Pass(3);
        Assert.That((TrialHoops.Shown?.PopupState, SpawnThrowEventManager.ShowEndPopup), Is.EqualTo((isPopupOpen || inLesson ? null : (SpawnThrowEventPopupState?)SpawnThrowEventPopupState.End, true)));
    }

    /// <summary>
    /// Twelve balls give the full 60 points. After one second the event still runs beneath the
    /// other popup, and four seconds later it has ended and its own popup shows, unlike an end by
    /// time, which waits for the other popup to go.
    /// </summary>
    [Test]
    public void TheLastPointBringsTheEndOnceItsWidgetHasGoneWhateverPopupIsOpen()
    {
        Start();
        SpawnThrowEventManager.OnStartPopupShown();
        OpenWithHoops("c1 . .");
        Score(12);
        BasePopup.Open<MergeChallengeStartPopup>();
        Pass(1);
        Assert.That((SpawnThrowEventManager.IsRunning, BasePopup.Top?.GetType()), Is.EqualTo((true, typeof(MergeChallengeStartPopup))));
        Pass(4);
        Assert.That((SpawnThrowEventManager.IsRunning, TrialHoops.Shown?.PopupState), Is.EqualTo((false, SpawnThrowEventPopupState.End)));
    }

    /// <summary>
    /// With the contents cleared, the popup has nothing to show. The failure must be reported once,
    /// not on every frame, and ShowEndPopup must drop, or the end would stay due for ever.
    /// </summary>
    [Test]
    public void AnEndThatCannotBeShownHoldsBackNoOtherEvent()
    {
        Start();
        SpawnThrowEventContentConfig.Contents.Clear();
        Run.Play(TrialHoops.WaitForTheEnd);
        Run.Step(60);
        Assert.That((Run.Errors.Count(), SpawnThrowEventManager.ShowEndPopup), Is.EqualTo((1, false)));
    }

    private void Start()
    {
        SpawnThrowEventConfig.Instance.FromJson(Settings);
        SpawnThrowEventManager.Init();
        Play(TrialHoops.Start);
    }

    /// <summary>
    /// Settings do not outlast Restart, so they are loaded again before Init looks for the event.
    /// TrialHoops.Start is left out, and a test that needs it plays it afterwards.
    /// </summary>
    private void Relaunch()
    {
        Restart();
        StandUp();
        SpawnThrowEventConfig.Instance.FromJson(Settings);
        SpawnThrowEventManager.Init();
        Pass(2);
    }

    private static void Score(int balls) => SpawnThrowEventManager.CollectDebugBalls(balls);

    /// <summary>Opens a board with the basketball event, which the board's template alone does not have.</summary>
    private void OpenWithHoops(params string[] rows)
    {
        // The mechanic is registered on a fresh copy of the template before that copy opens, so it
        // takes part in the opening. OpenSaved then makes this copy the board under test.
        TrialBoard.Save(rows);
        var board = Resources.Load<SceneObject>("Merge/Board")!.Copy().Get<GameController>()!;
        board.RegisterMechanic<SpawnThrowMechanics>();
        board.OpenAsPageDoes();
        OpenSaved(board);
    }
}
