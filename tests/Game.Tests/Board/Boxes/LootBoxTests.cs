/*
 * Drives chests through their whole life: counting down, skipping by gems or video, giving their
 * list, recharging, being stored and waiting for their lesson. The tests open a small board
 * written as text, act through taps, panel buttons and clock leaps, and then read either the live
 * chest or the saved tokens. Restarts and reopenings in between show which state comes from the
 * save and which only from the running board. Box and First are the two views of the chest under
 * test, live and saved.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

public sealed class LootBoxTests : BoxTest
{
    /// <summary>
    /// Searches the board at each use, so it follows the chest through restarts and moves to other
    /// cells. It throws once no chest is on the board.
    /// </summary>
    private TokenLootBox Box => Grid.Holders.Select(static holder => holder.Token).OfType<TokenLootBox>().First();
    private string Clip => Box.Animation!.State.GetCurrent(0)!.Clip.Name;

    /// <summary>
    /// Reads the save, not the board, and needs the chest to be the first saved token; with another
    /// kind of token in front the cast throws.
    /// </summary>
    private static LootBoxTokenModifier First => (LootBoxTokenModifier)Saved.GetTokens()[0].Modifier!;

    /// <summary>
    /// Taps a chest that is already selected, then lets 0.6 seconds pass so the effect of the tap
    /// has begun before the caller looks.
    /// </summary>
    private void Start(int i)
    {
        Select(i, 0);
        Tap(i, 0);
        Pass(0.6);
    }

    [Test]
    public void AChestCountsDownOpensGivesItsListAndGoes()
    {
        TrialBoard.Save("L1");
        // A fixed list replaces the chest's own, so the things that come out can be named below.
        // It has to be set before the board is opened from the save.
        First.TokensToSpawn = [new(TokenType.Pie, 2), new(TokenType.Oven, 1), new(TokenType.Bucks, 1)];
        OpenSaved();
        Select(0, 0);
        Assert.That((Panel.Button.Text.Value, Clip), Is.EqualTo(("3m", "LootBoxIdle1")));
        Gems = 10;
        Press("Main");
        Press("Main");
        Tap(0, 0);
        Assert.That((Box.State, Gems, Saved.GetTokens().Length), Is.EqualTo((LootBoxTokenState.Opening, 10, 1)), "a double tap buys no skip");

        // The panel promised 3 minutes, so a leap of 180 seconds is just enough to finish the
        // countdown.
        Leap(180);
        Pass(1);
        Assert.That((Clip, Box.Glow.IsEmitting, Offers), Is.EqualTo(("LootBoxOpenIdle1", true, "")));
        Tap(0, 0);
        RestartAndOpen();
        // The restart comes after one thing was taken: the index of 1 must have been saved, or the
        // chest would give its first entry again. A chest that has begun to give can no longer be
        // merged.
        Assert.That((Count(TokenType.Pie), Box.Modifier.CurrentSpawnIndex, Box.CanBeMerged), Is.EqualTo((1, 1, false)));
        Start(0);
        // The list had three entries, yet only Pie and Bucks are expected here: the Oven is not
        // among the saved tokens, and neither is the chest.
        Assert.That(Saved.GetTokens().Select(static token => token.Type), Is.EquivalentTo([TokenType.Pie, TokenType.Bucks]));
    }

    [Test]
    public void HalfWayTheSkipCostsHalfWhateverTheClockDoes()
    {
        Gems = 25;
        Open("L3");
        Start(0);
        // Setting the clock back two days must not raise the price above the full 20 or count as
        // time waited. The hour that follows is then half of the wait, which gives a price of 10
        // and a half filled indicator.
        RestartAndOpen(TimeSpan.FromDays(-2));
        Assert.That(Box.SkipPrice(), Is.EqualTo(20));
        RestartAndOpen(TimeSpan.FromHours(1));
        Select(0, 0);
        Assert.That((Panel.Button.Text.Value, Box.TimerIndicator.FillAmount), Is.EqualTo(("10", 0.5f)).Within(0.01));
        Press("Main");
        // Calls the button directly a second time. Only one payment may go through: 25 - 10 = 15
        // gems.
        Panel.Button.OnClick();
        RestartAndOpen();
        Assert.That((Box.HasCharges, Gems), Is.EqualTo((true, 15)));
    }

    [Test]
    public void OnlyOneOpensAtATimeAlsoFromStorage()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage, forced: true);
        Open("L2 L1");
        Start(0);
        // The chest that is counting down leaves the board but still blocks the other one, so the
        // label is expected although L1 itself says it can open.
        Play(() => Player.Store(0, 0));
        Select(1, 0);
        Tap(1, 0);
        Assert.That((Box.CanOpen, Labels.Single()), Is.EqualTo((true, "One chest at a time!")));

        Play(() => Player.OpenStorage());
        Play(() => Player.Tap(Player.PlaceOf(BasePopup.Get<StoragePopup>()!.Cells.First().Object)));
        Pass(1.2);
        // The counter is attached after the chest has come back from storage, so it hears only the
        // change to opened, which must come once.
        var (back, openings) = ((TokenLootBox)Grid.FindAny(TokenType.LootBox, 2)!.Token, 0);
        back.StateChanged += () => openings++;
        Leap(1800);
        Pass(2);
        Assert.That((back.HasCharges, openings), Is.EqualTo((true, 1)));
    }

    [Test]
    public void AVideoOpensItOrLetsItCountOn([Values] bool isWatched)
    {
        TrialAds.SwitchOn();
        Open("L1");
        Start(0);
        WatchVideo(isWatched);
        Assert.That((Box.HasCharges, Gems), Is.EqualTo((isWatched, 0)));
        // An unwatched video must leave the countdown of 180 seconds as it was; after a watched
        // one the chest is open already and stays so.
        Leap(180);
        Assert.That(Box.HasCharges);
    }

    [Test]
    public void AVideoThatThrowsLetsItCountOn()
    {
        Open("L1");
        Start(0);
        BreakVideoAndWait(180);
        Assert.That(Box.HasCharges);
    }

    [Test]
    public void OneThatRechargesGivesANewListEachTimeAndMergesOnlyUntouched([Values(0, 60)] int seconds)
    {
        // Two charges and two recharges make three rounds of two things, 6 in all. The child is
        // frozen, which shows up in the save as a removable lock.
        var record = $"{{ '$type': 'LootBoxConfig', '_charges': 2, '_isRechargeable': true, '_rechargeTimes': 2, '_rechargeTimeSec': {seconds}, '_gemsToSkipRecharge': 4,"
            + " '_childItems': [{ '$type': 'ChildItem', '_item': ['Pie', 1], '_state': 'Frozen' }] }";
        TrialTooltips.AddChain(TokenType.DailyLootBox, record, record);
        Open("D1");
        Select(0, 0);
        for (var round = 0; round < 3; round++)
        {
            Tap(0, 0);
            Assert.That(Box.CanBeMerged, Is.False);
            Tap(0, 0);
            // After the second tap of a round the chest is empty. In rounds 0 and 1 it recharges,
            // may be merged and costs 4 gems to skip, or nothing when the recharge takes 0
            // seconds; after round 2 nothing is left to recharge.
            Assert.That((Box.CanBeMerged, Box.SkipPrice()), Is.EqualTo((round < 2, round < 2 && seconds > 0 ? 4 : 0)));
            Leap(60);
        }
        // All six tokens must carry the lock, so this also shows that the used up chest is gone.
        Assert.That(Saved.GetTokens(), Has.Length.EqualTo(6).And.All.Matches<TokenData>(static token => token!.Modifier is LockedTokenModifier { IsRemovable: true }));
    }

    [Test]
    public void AFullBoardTakesNothingAndAnEmptyChestLeavesAtTheNextOpening()
    {
        Open(Crowded("E1 [k1] [k1] [k1] [k1] [k1] [k1]"));
        Select(0, 0);
        Tap(0, 0);
        Assert.That((Labels.Single(), First.CurrentSpawnIndex), Is.EqualTo(("The board is full!", 0)));
        // Moves the saved index on by hand. No tap follows, so reopening the board alone has to
        // remove the chest.
        First.CurrentSpawnIndex = 5;
        Reopen();
        Pass(0.5);
        Assert.That(Saved.GetTokens(), Has.Length.EqualTo(125));
    }

    [Test]
    public void BeforeItsLessonAChestStandsStillAndLoadsClosedUnlessGemsHaveOpenedIt()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.LootBox);
        TutorialController.Runners.Add(new LootBoxTutorialRunner());
        Open("L1 L1 E1");
        Drag((1, 0), (0, 0));
        Start(0);
        // Far longer than an L1 needs, but without the finished lesson the time must not count, so
        // the price stays at 8.
        Leap(4000);
        Assert.That((Board.Row(0), Box.State, Panel.Button.Text.Value), Is.EqualTo(("L2 . E1", LootBoxTokenState.Opening, "8")));
        // An opening that was only started is forgotten on loading, whereas the one paid with 8
        // gems below is kept.
        Reopen();
        Assert.That((Box.CanOpen, Box.TimerIndicator.Object.Active), Is.EqualTo((true, false)));

        Gems = 8;
        Start(0);
        Press("Main");
        Reopen();
        Assert.That((Box.HasCharges, Gems), Is.EqualTo((true, 0)));
    }

    [Test]
    public void AChestCountsDownOnceItsLessonIsOverOrWhereThereIsNone([Values] bool hasLesson)
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.LootBox);
        if (hasLesson)
            TutorialController.Runners.Add(new LootBoxTutorialRunner());
        Open("L1");
        Start(0);
        if (hasLesson)
        {
            // These 1000 seconds pass before the lesson is completed and must not count. The chest
            // then still needs its 180: closed after 170, open after 190.
            Leap(1000);
            TutorialDataManager.CompleteTutorialStep(TutorialId.LootBox);
        }
        Leap(170);
        Assert.That(Box.State, Is.EqualTo(LootBoxTokenState.Opening));
        Leap(20);
        Assert.That(Box.State, Is.EqualTo(LootBoxTokenState.Opened));
    }

    [Test]
    public void APickBoxKeepsItsOfferAcrossARestart()
    {
        const string Record = "{ '$type': 'PickTokenBoxConfig', '_property': 3, '_pickingItems': { '$type': 'TokenPickingItems', '_edgeCaseTokens': ['Pie', 'Toast', 'Shoes', 'Birds', 'Clothes', 'Cosmetics'] } }";
        TrialTooltips.AddChain(TokenType.PickATokenSilverBox, Record);
        Saved.SaveField([TokensConfig.GetConfig(TokenType.PickATokenSilverBox, 1)!.CreateData()]);
        OpenSaved();
        // Both offers are turned into text, because the restart reads new objects from the save.
        // Three of the six possible things are offered, as the record's property of 3 asks.
        var offer = At<TokenPickTokenBox>(0).GetPickingItems().ConvertAll(static token => $"{token}");
        Restart();
        Assert.That(((PickTokenBoxModifier)Saved.GetTokens()[0].Modifier!).PickingItems.ConvertAll(static token => $"{token}"), Has.Count.EqualTo(3).And.EqualTo(offer));
    }
}
