/*
 * Plays the bake-off from its start to the beginning of the next one and checks what is counted,
 * paid, shown and kept. Bucks earned add up in the data manager, whose static members are used
 * here by their bare names; collecting a step takes its price from that sum, moves the index on
 * and puts the prize among the rewards. Some tests work on this data alone, others open a board
 * and use the card on it. Restarts and jumps of the clock cover the time when the player is away.
 * The settings have to be read before the event starts, and again after each restart.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.Scenes;
using static Lumora.Events.MergeChallengeDataManager;

namespace Lumora.Tests;

/// <summary>Tests of the bake-off, with three steps that cost 10, 20 and 30 in the first room.</summary>
public class BakeOffTests : BoardTest
{
    /// <summary>
    /// In the hall the three steps cost 60 together and give 1, 1 and 2 batteries. The attic has no
    /// price on purpose.
    /// </summary>
    private const string Settings = """
        { "_globalParams": { "_eventId": "BakeOff", "_startTime": "00:00:00", "_duration": 72, "_hoursBeforeEvent": 5 },
          "_progressBarParams": { "_collectableCurrency": "Bucks", "_checkPoints": [
            { "_priceMap": { "_dictionary": [{ "Key": "Hall", "Value": 10 }, { "Key": "Kitchen", "Value": 15 }] }, "_rewards": [["Battery", 1, 1]] },
            { "_priceMap": { "_dictionary": [{ "Key": "Hall", "Value": 20 }, { "Key": "Kitchen", "Value": 25 }] }, "_rewards": [["Battery", 1, 1], ["LootBox", 1, 1]] },
            { "_priceMap": { "_dictionary": [{ "Key": "Hall", "Value": 30 }, { "Key": "Kitchen", "Value": 35 }] }, "_rewards": [["Battery", 1, 2]] }
          ] } }
        """;

    /// <summary>
    /// Counts entries, not amounts: a prize of two batteries lies in the list as two entries.
    /// </summary>
    private static int Batteries => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static reward => reward.TokenType == TokenType.Battery);
    private static MergeChallengeTaskElement? Card => TrialBakeOff.Card;
    /// <summary>
    /// The first text with a slash, such as 7/10, or an empty one while the card shows no progress.
    /// It needs a card to be there.
    /// </summary>
    private static string Bar => Card!.AllBelow<Text>().Select(static text => text.Value).FirstOrDefault(static text => text.Contains('/'), "");

    [SetUp]
    public void Begin()
    {
        ReadSettings();
        TrialBakeOff.Start();
    }

    [Test]
    public void BucksFromOrdersAndCoinsCountOnceMoreAndRewardsDoNot()
    {
        OpenWithBaker("b1 . .");
        var (bucks, coin) = (PlayerDataManager.Bucks, ((ConsumableTokenConfig)TokensConfig.GetConfig(TokenType.Bucks, 1)!).Value);
        Board.GetMechanics<ConsumableMechanics>()!.CollectConsumable(Grid.Holders.Single());
        Assert.That((PlayerDataManager.Bucks - bucks, CollectedCurrency), Is.EqualTo((coin, coin)));
        // These bucks reach the player but come as a gift of the setup, so the sum must stay at
        // the value of the coin. The gems after them are not the currency this event collects.
        PlayerDataManager.Receive(50, Currency.Bucks, GamePlacement.Setup, CurrencyBarUpdateType.None);
        MergeChallengeDataManager.Count(Currency.Gems, 50);
        Assert.That((CollectedCurrency, CollectedCurrencySum), Is.EqualTo((coin, coin)));
    }

    [Test]
    public void ThePriceIsThatOfTheRoomAndWhatIsLeftOverCountsOn()
    {
        // With 12 bucks the kitchen's 15 is out of reach and the hall's 10 is not. Paying there
        // leaves 2, too few for the next step at 20, so the second call fails.
        TrialBakeOff.Earn(12);
        HouseDataManager.Instance.Data.CurrentRoom = Room.Kitchen;
        Assert.That((GetCurrentCheckpointPrice(), CollectCurrentCheckPoint()), Is.EqualTo((15, false)));
        HouseDataManager.Instance.Data.CurrentRoom = Room.Attic;
        // The 12 bucks are more than -1, so a missing price must be refused before the two are
        // compared.
        Assert.That((GetCurrentCheckpointPrice(), CollectCurrentCheckPoint()), Is.EqualTo((-1, false)), "no price, no prize");
        HouseDataManager.Instance.Data.CurrentRoom = Room.Hall;
        Assert.That((CollectCurrentCheckPoint(), CollectCurrentCheckPoint()), Is.EqualTo((true, false)));
        Assert.That((CollectedCurrency, CurrentCheckPointIndex, Batteries), Is.EqualTo((2, 1, 1)));
        Relaunch();
        Assert.That((IsEventRunning, CollectedCurrency, CurrentCheckPointIndex, Batteries), Is.EqualTo((true, 2, 1, 1)), "and a kill changes nothing");
    }

    [Test]
    public void TheCardCountsShowsThePriceReachedAndPaysOnceHoweverOftenThePlayerTaps()
    {
        OpenWithBaker("c1 . .");
        Assert.That(Card, Is.Null, "not before the player has been told");
        OnStartPopupShown();
        TrialBakeOff.Earn(4);
        TrialBakeOff.Earn(3);
        // Both amounts are in the data already, but the bar waits for the coins to arrive and
        // cannot be tapped until then.
        Assert.That((Bar, Card!.Collider!.Enabled), Is.EqualTo(("0/10", false)), "the coins are still flying");
        Pass(4);
        Assert.That((Bar, Card.Collider.Enabled), Is.EqualTo(("7/10", true)));

        // 7 and 9 make 16. The first step takes 10, so 6 remain for the step at 20.
        TrialBakeOff.Earn(9);
        Pass(4);
        Assert.That((Card.CanBeCollected, Bar), Is.EqualTo((true, "")));
        Card.CollectButton.OnClick();
        // The second click comes in the same frame, before the card has changed, and must not pay
        // the next step or the same one again.
        Card.CollectButton.OnClick();
        Assert.That((Batteries, CurrentCheckPointIndex, CollectedCurrency), Is.EqualTo((1, 1, 6)), "paid before anything flies");
        Pass(8);
        Assert.That((BasePopup.Top is MergeChallengeProgressPopup, Bar, Card.IsPaying), Is.EqualTo((true, "6/20", false)));
    }

    [Test]
    public void TwoPrizesReachedAtOnceAreTakenOneAfterTheOther()
    {
        OnStartPopupShown();
        // 33 pays for 10 and 20 and leaves 3 of the 30 for the last step.
        TrialBakeOff.Earn(33);
        OpenWithBaker("c1 . .");
        Pass(2);
        for (var taken = 1; taken <= 2; taken++)
        {
            Play(() => Player.Tap(Player.PlaceOf(Card!.CollectButton.Button.Object)));
            Pass(8);
            Assert.That(CurrentCheckPointIndex, Is.EqualTo(taken));
            // The popup of the prize just taken is closed so that the next tap can reach the card.
            Popup.CloseAllAsync().Forget();
            Pass(2);
        }
        Assert.That(Bar, Is.EqualTo("3/30"));
    }

    [Test]
    public void TheLastPrizeTakesTheCardAlongAndItsPopupComesAllTheSame()
    {
        OnStartPopupShown();
        // Exactly the price of all three steps. Two are collected without the card, so that its
        // one click takes the last.
        TrialBakeOff.Earn(60);
        CollectCurrentCheckPoint();
        CollectCurrentCheckPoint();
        OpenWithBaker("c1 . .");
        Pass(2);
        Card!.CollectButton.OnClick();
        Assert.That(Card, Is.Not.Null, "its prize flies from there");
        Pass(8);
        // Null is cast because the tuples are compared by type too. The batteries are 1, 1 and 2.
        Assert.That((Card, BasePopup.Top is MergeChallengeProgressPopup, IsAllCheckPointsCollected, Batteries), Is.EqualTo(((MergeChallengeTaskElement?)null, true, true, 4)));
        var amounts = BasePopup.Top!.AllBelow<MergeChallengeCheckPointView>().SelectMany(static step => step.AllBelow<Text>());
        Assert.That(amounts, Is.All.Matches<Text>(static amount => amount is { Object.Active: false }), "what is taken needs no number");
        Assert.That(((MergeChallengeProgressPopup)BasePopup.Top!).PlayButton.AllBelow<Text>().Single().Value, Is.EqualTo("OK"), "nothing is left to play for");
    }

    [Test]
    public void APrizeIsThereAfterTheEndAndIsPaidWhenTheNextOneBegins()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Calendar, forced: true);
        OnStartPopupShown();
        // Worth two steps: the first is collected by hand after the end and leaves 25, from which
        // the next start pays the second at 20. The last 5 are lost, as the new event counts from
        // 0.
        TrialBakeOff.Earn(35);
        TrialBakeOff.SkipToTheEnd();
        Pass(2);
        Assert.That((IsEventRunning, IsEventCompleted, ShowEndPopup), Is.EqualTo((false, true, true)));
        OnResultShown();
        // Having seen the result is not enough to put the popup away while a reached step is
        // unpaid.
        Assert.That(ShowEndPopup, "a prize waits");
        CollectCurrentCheckPoint();
        Assert.That(Batteries, Is.EqualTo(1));

        SkipToTheNextStart();
        Assert.That((IsEventRunning, CollectedCurrency, CurrentCheckPointIndex, IsStartScreenShown, Batteries), Is.EqualTo((true, 0, 0, false, 2)));
    }

    /// <summary>
    /// Five bucks reach no step, yet they are a result the player has to see before the next date
    /// is set. With none the date is set at once.
    /// </summary>
    [TestCase(0, false, TestName = "NothingToTellHoldsNoBakeOffBack")]
    [TestCase(5, true, TestName = "AResultIsToldBeforeTheNextBakeOff")]
    public void ItEndsWhileTheGameIsClosed(int bucks, bool isTold)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Calendar, forced: true);
        OnStartPopupShown();
        TrialBakeOff.Earn(bucks);
        // Four days outlast the event, so its end is found only at the launch.
        Relaunch(TimeSpan.FromDays(4));
        Assert.That((IsEventRunning, ShowEndPopup), Is.EqualTo((false, isTold)));
        if (isTold)
            OnResultShown();
        Assert.That((ShowEndPopup, StartDate > Clock.Now), Is.EqualTo((false, true)));
        SkipToTheNextStart();
        Assert.That((IsEventRunning, CollectedCurrencySum), Is.EqualTo((true, 0)));
    }

    [Test]
    public void ItsButtonComesSomeHoursBeforeTheStart()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Calendar, forced: true);
        TrialBakeOff.SkipToTheEnd();
        Pass(2);
        // After the end TimeLeft runs to the next start. The clock is put 36 seconds before the
        // five-hour mark, and the two minutes added below cross it.
        Clock.SetUtcNow(Clock.UtcNow + TimeLeft - TimeSpan.FromHours(5.01));
        Pass(2);
        Assert.That(IsEventBadgeAvailable, Is.False);
        Clock.SetUtcNow(Clock.UtcNow + TimeSpan.FromMinutes(2));
        Pass(3);
        Assert.That((IsEventBadgeAvailable, IsEventRunning), Is.EqualTo((true, false)));
    }

    [Test]
    public void AStepThatCannotWorkIsNamed()
    {
        // The text replaced must match the settings to the letter, or nothing changes and no entry
        // is logged.
        MergeChallengeConfig.Instance.FromJson(Settings.Replace("""[["Battery", 1, 2]]""", "[]"));
        Assert.That(Run.Log.Count(static entry => entry.Text.Contains("step 3 has 0 prizes")), Is.EqualTo(1));
        MergeChallengeConfig.Instance.FromJson("""{ "_progressBarParams": { "_checkPoints": [] } }""");
        // Without steps the questions answer -1, an empty list or false instead of throwing, also
        // for an index past the end.
        Assert.That((GetCurrentCheckpointPrice(), GetCheckpointPrice(3), GetCheckpointRewards(0).Count, CollectCurrentCheckPoint()), Is.EqualTo((-1, -1, 0, false)));
    }

    private static void ReadSettings() => MergeChallengeConfig.Instance.FromJson(Settings);

    /// <summary>
    /// Works only once an event has ended: the countdown skipped is then the one to the next start.
    /// The two seconds let the game notice.
    /// </summary>
    private void SkipToTheNextStart()
    {
        TrialBakeOff.SkipToTheEnd();
        Pass(2);
    }

    /// <summary>
    /// Without a time away it is a kill and an immediate return. Init comes after the settings,
    /// since it decides from them what has happened meanwhile.
    /// </summary>
    private void Relaunch(TimeSpan away = default)
    {
        Restart(away);
        StandUp();
        ReadSettings();
        Init();
        Pass(1);
    }

    /// <summary>Opens a board with the bake-off, which the board's template alone does not have.</summary>
    private void OpenWithBaker(params string[] rows)
    {
        TrialBoard.Save(rows);
        var board = Resources.Load<SceneObject>("Merge/Board")!.Copy().Get<GameController>()!;
        // The switch and the mechanic have to be in place before the board opens, because opening
        // it sets up what it finds.
        Json.Overwrite(board.MergeSettings, """{ "_isMergeChallengeEnabled": true }""");
        board.RegisterMechanic<MergeChallengeMechanics>();
        board.OpenAsPageDoes();
        OpenSaved(board);
        Pass(1);
    }
}
