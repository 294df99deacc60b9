/*
 * Plays the decorating of the Hall through its page, from the first pin to the rewards and the
 * opening of the LivingRoom. Most tests mark earlier tasks as done, open the room with some bucks,
 * tap pins or option cards, and then compare the wallet, the pins, the visible looks and the
 * gifts. The helpers for this come from RoomPageTest. Steps run as async play inside the game, so
 * each check has to wait until the page has settled or a condition holds; a check made sooner
 * would read a state still in motion.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;

namespace Lumora.Tests;

public class DecoratingTests : RoomPageTest
{
    private static string PartCounter => Scene.FindAll<Text>().Single(static text => text.Name == "PartCount").Value;

    [Test]
    public void TheHallIsDoneTaskByTaskAndTheLivingRoomAndItsAreaOpen() => Run.Play(async () =>
    {
        // One list takes all three events, so the final comparison checks their order and not just
        // their number. A reward is heard before the "done" of the task that earned it, and the
        // LivingRoom opens after the last "done".
        List<string> heard = [];
        RoomPage.RewardApplied += (_, index, count, reward) => heard.Add($"{index}/{count} {reward.Name}");
        RoomPage.RoomTaskCompletionFinished += () => heard.Add("done");
        RoomManager.RoomUnlocked += room => heard.Add($"{room}");
        await OpenRoom(bucks: 400);
        var energy = PlayerDataManager.GetQuantity(Currency.Energy);
        Assert.That(Pins, Is.EquivalentTo([Post, Sheets]));
        Assert.That(Words(View.GetPin(Post)!), Is.EqualTo(["10"]));

        await TapPin(Post);
        // Wallet compares as bucks and likes: Post costs 10 of the 400 and pays 10 likes. It is
        // one of seven tasks, hence 1/7.
        Assert.That((Wallet, Page.ProgressView.Value), Is.EqualTo(((390, 10), 1 / 7f)));
        await TapPin(Sheets);
        Assert.That(Pins, Is.EquivalentTo([Sofa, Curtains]));
        Assert.That(Words(View.GetPin(Sofa)!), Is.Empty, "a choice has no single price");
        await Furnish(Sofa, 2);
        await Furnish(Curtains, 2);
        Assert.That((Wallet, PlayerDataManager.Level, PartCounter), Is.EqualTo(((300, 80), 1, "2/2")), "the dearest style stays below level 2");
        Assert.That(Pins, Is.EqualTo([Cobwebs]));

        await TapPin(Cobwebs);
        Assert.That(PlayerDataManager.Level, Is.EqualTo(2));
        Assert.That(PlayerDataManager.GetQuantity(Currency.Energy) - energy, Is.EqualTo(100), "the level's and the room's");
        await Furnish(Counter, 0);
        Assert.That(Gifts, Is.Empty);
        // Six of the seven tasks are done here. The first reward came with Cobwebs, and the second
        // waits for the Wardrobe.
        Assert.That(Page.ProgressView.Items.Select(static item => item.IsCompleted), Is.EqualTo([true, false]));
        await Furnish(Wardrobe, 1);
        Assert.That(Gifts, Is.EqualTo(["ShoppingBag:2", "EnergyBox:1", "Purse:2"]), "the purse on top");

        await Wait.Until(() => heard.Contains("LivingRoom"), Game.Running);
        Assert.That(string.Join(", ", heard), Is.EqualTo("done, done, done, done, 0/2 currency, done, done, 1/2 roombox, done, LivingRoom"));
        await Settle();
        await GoToBoard();
        var board = GameService.CurrentGameContainer.GameController!;
        await board.Grid.ListView.ScrollTo(0.5f, 0.1f);
        await Tap(board.GetMechanics<GridBoxesLockMechanics>()!.Groups[Room.LivingRoom].Locks[0].ButtonUnlock);
        // Opening the first lock frees the cell at (0, 9) alone of the two; the one at (4, 9)
        // stays locked.
        Assert.That((board.Grid.IsGridLocked(0, 9), board.Grid.IsGridLocked(4, 9)), Is.EqualTo((false, true)));
    }, limit: 200);

    [Test]
    public void ADueRatingFollowsTheNextTaskAndTheRoomGoesOnAfterIt() => Run.Play(async () =>
    {
        await OpenRoom();
        // The trigger makes the rating due before the tap, so its popup comes up on the way
        // through the Post task. Sheets is played afterwards to show that the page still takes
        // taps and brings the next pins.
        RateUsDataManager.RunTrigger("Moment");
        await Player.Tap(Player.PlaceOf(View.GetPin(Post)!.Object));
        await TrialGifts.Opened<RateUsPopup>();
        await Player.Tap("Rate");
        await Settle();
        Assert.That((RateUsDataManager.IsRateUsConfirmed, RateUsDataManager.IsShowAvailable()), Is.EqualTo((true, false)));
        await TapPin(Sheets);
        Assert.That(Pins, Is.EquivalentTo([Sofa, Curtains]));
    });

    [Test]
    public void APopupThatALevelUpHasReplacedComesBackAndCanBeClosed() => Run.Play(async () =>
    {
        MarkDone(Post, Sheets, Sofa, Curtains);
        await OpenRoom();
        // One like short of the next level, so the likes for Cobwebs are sure to raise it and open
        // the level popup over the settings.
        PlayerDataManager.Likes = GameConfig.LevelsConfig.Levels[1].RequiredLikes - 1;
        // This stands for a hasty tap beside the pin.
        RoomPage.RoomTaskCompletionStarted += static (_, _) => BasePopup.Open<SettingsPopup>();
        await Player.Tap(Player.PlaceOf(View.GetPin(Cobwebs)!.Object));
        await Player.Tap(Player.PlaceOf((await TrialGifts.Opened<LevelUpPopup>()).ClaimButton.Object));
        await Player.Tap(Player.PlaceOf((await TrialGifts.Opened<SettingsPopup>()).BackButton!.Object));
        // An empty popup stack alone would not do: the task must also have finished, or the new
        // pins might not be there yet.
        await Wait.Until(static () => BasePopup.IsStackEmpty && !Page.IsTaskCompletionInProgress, Game.Running);
        Assert.That(Pins, Is.EquivalentTo([Counter, Wardrobe]));
    });

    [Test]
    public void TheRoomsEnergyFliesToItsCounterWhichStandsAloneAfterANewLevelToo([Values] bool isLevelDue) => Run.Play(async () =>
    {
        MarkDone(Post, Sheets, Sofa, Curtains);
        await OpenRoom();
        var (energy, level, flew) = (MainTopBar.EnergyBar, MainTopBar.LevelBar, false);
        if (isLevelDue)
            PlayerDataManager.Likes = GameConfig.LevelsConfig.Levels[1].RequiredLikes - 1;
        await Player.Tap(Player.PlaceOf(View.GetPin(Cobwebs)!.Object));
        if (isLevelDue)
            await Player.Tap(Player.PlaceOf((await TrialGifts.Opened<LevelUpPopup>()).ClaimButton.Object));
        // Looks at each frame until the first reward is marked as completed. One frame with the
        // effect running on a visible energy counter is enough to set flew, while a single frame
        // with both counters visible fails the test.
        for (; !Page.ProgressView.Items.First().IsCompleted; await Wait.NextFrame(Game.Running))
        {
            flew |= energy.FxDuration > 0 && IsSeen(energy);
            Assert.That(IsSeen(energy) && IsSeen(level), Is.False);
        }
        Assert.That((flew, energy.IsShowed, level.IsShowed), Is.EqualTo((true, false, true)));

        // Judges by the scale of the body and not by IsShowed, so a counter that is still partly
        // scaled up counts as seen.
        static bool IsSeen(BaseTopBar counter) => counter.Object.Find("Body")!.Transform.LocalScale.X > 0;
    });

    [Test]
    public void WhatIsOnlyTriedLeavesAgainAndWhatIsBoughtIsThereAfterARestart()
    {
        // Declared outside the play because the second play, after the restart, compares against
        // it.
        string[] furnished = [];
        Run.Play(async () =>
        {
            MarkDone(Post, Sheets);
            await OpenRoom();
            // Copied into an array, so that later changes to the room cannot alter what it is
            // compared with.
            string[] bare = [.. Looks];
            await TapPin(Curtains);
            Assert.That(Pins, Is.Empty);
            await Tap(Page.Panel.OptionButtons[1].Button!);
            Assert.That(Wallet, Is.EqualTo((1000, 0)), "the button of a card that is not selected only tries it");
            await Try(2);
            Assert.That(Looks, Does.Contain("CurtainsGrand").And.Contain("Chandelier").And.Not.Contain("CurtainsSeaside").And.Not.Contain("Gloom1"));
            // A tap in the middle of the screen drops the tried curtains, and the room returns to
            // its bare state without any bucks spent.
            await Player.Tap(new Vector2(Screen.Width, Screen.Height) / 2);
            await Wait.Seconds(1.5, Game.Running);
            Assert.That(Looks, Is.EquivalentTo(bare));

            await Furnish(Curtains, 1);
            await Wait.Seconds(1, Game.Running);
            furnished = [.. Looks];
            // The sofa is tried but not bought, and Escape leaves the page in the middle of the
            // choice. The curtains bought before must stay, and the Sofa pin must be back after
            // the restart.
            await TapPin(Sofa);
            await Try(0);
            Player.Press(Key.Escape);
            await Reach<MainPage>();
            await Wait.Seconds(1, Game.Running);
            Assert.That(Looks, Is.EquivalentTo(furnished).And.Contain("CurtainsSeaside"));
            Assert.That(Pins, Is.Empty);
        }, limit: 100);
        Restart();
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            Assert.That(Looks, Is.EquivalentTo(furnished));
            await OpenRoom();
            Assert.That(Pins, Is.EqualTo([Sofa]));
        });
    }

    [Test]
    public void TooFewBucksChangeNothing() => Run.Play(async () =>
    {
        MarkDone(Sheets);
        List<int> lacks = [];
        var rejections = 0;
        // The cast doubles as a check: a popup of another type would throw here.
        BasePopup.OpenComplete += popup => lacks.Add(((FlowPopup)popup).ViewParam.CurrencyLack);
        RoomPage.FurnitureChangeRejected += () => rejections++;
        await OpenRoom(bucks: 7);
        await TapPin(Post);
        await Furnish(Sofa, 1);
        // Only the refused sofa raises the rejection, not Post. The one completed task is Sheets,
        // marked at the start, and the panel stays open for another choice.
        Assert.That((Wallet, rejections, HouseDataManager.GetCompletedTasksCount(Room.Hall), Page.Panel.IsShowed), Is.EqualTo(((7, 0), 1, 1, true)));
        // Post costs 10 and the second sofa style 30, so with 7 bucks 3 and 23 are missing.
        Assert.That(lacks, Is.EqualTo([3, 23]));
    });

    [Test]
    public void InAFinishedRoomEachOptionPaysItsLikesOnceAndOwnedOnesAreFree() => Run.Play(async () =>
    {
        MarkDone(Post, Sheets, Sofa, Curtains, Cobwebs, Counter, Wardrobe);
        // Progress and rewards are recorded before the page opens, since it would otherwise pay
        // them as missed ones and Gifts would not stay empty.
        HouseDataManager.SetRoomProgress(Room.Hall, 1);
        Array.ForEach(Room.Hall.Rewards()!, static reward => HouseDataManager.CollectReward(Room.Hall, reward));
        List<string> heard = [];
        RoomTask.Completed += (task, again) => heard.Add($"{task.Result} {again}");
        RoomPage.RoomTaskCompletionFinished += () => heard.Add("finished");
        await OpenRoom();

        foreach (var option in (int[])[1, 2, 1])
            await Furnish(Sofa, option);
        // Style 1 costs 30 and style 2 costs 40, which leaves 930 of 1000. Going back to style 1
        // costs nothing and adds no likes to the 55.
        Assert.That(Wallet, Is.EqualTo((930, 55)));
        // In a finished room a change raises Completed with its second argument true, but not
        // RoomTaskCompletionFinished, so "finished" is missing from the list.
        Assert.That(heard, Is.EqualTo(["1 True", "2 True", "1 True"]));
        Assert.That(Pins, Is.EquivalentTo([Sofa, Curtains, Counter, Wardrobe]));
        Assert.That(Looks, Does.Contain("SofaSeaside").And.Not.Contain("SofaGrand"));
        Assert.That(Gifts, Is.Empty);
    }, limit: 100);

    [Test]
    public void RewardsThatWereMissedArePaidOnceWhenThePageOpensAndABadOneIsSkipped() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        ExpectedErrors.Add("cannot be paid");
        // Puts a reward that cannot be paid in first place, to show that the second one is paid
        // all the same. The expected error has to be registered before the page opens and logs it.
        Room.Hall.Rewards()![0] = new MiniGameReward();
        MarkDone(Post, Sheets, Sofa, Curtains, Cobwebs, Counter, Wardrobe);
        RoomPage.RewardApplied += static (_, _, _, _) => Assert.Fail("Late rewards are not reported");
        TransitionManager.OpenPage<RoomPage>();
        await Wait.Until(static () => Room.Hall.IsCompleted(), Game.Running);
        await Settle();
        Assert.That(Gifts, Has.One.EqualTo("Purse:2").And.One.EqualTo("ShoppingBag:2"));
        Assert.That(BasePage.TopPage, Is.InstanceOf<MainPage>());
        // A second call finds nothing left to pay, neither the reward already given nor the
        // skipped one.
        Assert.That(RoomRewards.PayMissed(Room.Hall), Is.Null);
    }, limit: 100);

    [Test]
    public void ArrowsSwipesAndTheBrushStayInsideTheRoom() => Run.Play(async () =>
    {
        await OpenRoom();
        Vector2 right = new(Screen.Width * 0.7f, Screen.Height * 0.3f), left = right with { X = Screen.Width * 0.3f };
        (Func<Task> Move, string Shows)[] moves =
        [
            (() => Player.Tap("PreviousPart"), "1/2"), (() => Player.Tap("NextPart"), "2/2"), (() => Player.Tap("NextPart"), "2/2"),
            (() => Player.Drag(0.1, right, left), "2/2"), (() => Player.Drag(0.1, left, right), "1/2"), (() => Player.Drag(0.1, right, left), "2/2"), (() => Player.Tap("Brush"), "1/2"),
        ];
        foreach (var (move, shows) in moves)
        {
            await move();
            await Settle();
            Assert.That((PartCounter, HouseManager.CurrentRoom), Is.EqualTo((shows, Room.Hall)));
        }
    });

    [Test]
    public void OverALockedRoomNothingCanBeDone() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await HouseManager.DoMoveTo(Room.LivingRoom, 0, withGirl: true);
        TransitionManager.OpenPage<RoomPage>();
        await Settle();
        Assert.That((Pins.Count(), Page.ProgressView.Object.Active, PartCounter), Is.EqualTo((0, false, "1/2")));
        var brush = await Player.See("BrushFace");
        await Player.Tap("Brush");
        // Waits first for the brush to leave its place. Without this, the later check for zero
        // would also pass if it had never moved.
        await Wait.Until(() => brush.Transform.LocalPosition.X != 0, Game.Running);
        await Wait.Seconds(1, Game.Running);
        Assert.That(brush.Transform.LocalPosition.X, Is.Zero, "it has shaken its head");
        await GoHome();
    });

    [Test]
    public void VideosGiveGemsAndDiscountsOnlyWhenWatchedToTheirEnd([Values] bool isWatched) => Run.Play(async () =>
    {
        TrialAds.SwitchOn();
        ConstantsConfig.Instance.FromJson("""{ "_discountConfigCleanup": { "Multiplier": 50 }, "_discountConfigDecor": { "Multiplier": 50, "TierChance1": 0, "TierChance2": 0 } }""");
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DailyDecorADRewardDiscountPopUp);
        MarkDone(Sheets);
        await OpenRoom(bucks: 100);

        await Watch(View.GetPin(Post)!.DiscountBadge!.View);
        await TapPin(Sofa);
        await Watch(Page.ButtonAd);
        await Try(2);
        await Watch(Page.Panel.OptionButtons[2].DiscountBadge.View);
        // At half price Post costs 5 and the grand sofa 20, which leaves 75 of 100, while the
        // likes are paid in full, 10 and 30. The separate video button gives the 2 gems. Leaving
        // the videos early changes nothing, and the one completed task is Sheets.
        Assert.That((Wallet, PlayerDataManager.Gems, HouseDataManager.GetCompletedTasksCount(Room.Hall)), Is.EqualTo(isWatched ? ((75, 40), 2, 3) : ((100, 0), 0, 1)));

        async Task Watch(Component button)
        {
            await Player.Tap(Player.PlaceOf(button.Object));
            await Wait.Until(static () => TrialAds.OnScreen != null, Game.Running);
            await (isWatched ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
            // A video left early must also be answered with a message; this fails if the text does
            // not appear.
            if (!isWatched)
                await Player.See(Localization.Texts.Common.VideoNotAvailable);
            await Settle();
        }
    }, limit: 100);

    [Test]
    public void AFinishedRoomShowsItsStarsAndABetterPieceAddsToThem() => Run.Play(async () =>
    {
        MarkDone(Post, Sheets, Sofa, Curtains, Cobwebs, Counter, Wardrobe);
        HouseDataManager.CurrentRoomComplete(Room.Hall);
        await Reach<MainPage>();
        await Settle();
        Give(1000);
        await HouseManager.DoMoveTo(Room.Hall, 0, withGirl: true);
        await Settle();
        TransitionManager.OpenPage<RoomPage>();
        await Reach<RoomPage>();
        await Settle();
        Assert.That((Page.ProgressView.Object.Active, Stars()), Is.EqualTo((false, 1f)));
        await Furnish(Sofa, 2);
        await Wait.Until(static () => !Page.RatingView.IsAnimationPlaying, Game.Running);
        Assert.That(Stars(), Is.EqualTo(1.5f).Within(0.001f), "one of four pieces is grand");

        // CurrentProgress is a fraction of the highest rating, so the product gives the number of
        // stars.
        static float Stars() => Page.RatingView.CurrentProgress * Page.RatingView.CurrentMaxRating;
    }, limit: 100);

    /// <summary>
    /// Of 100 bucks, Post and sofa style 1 take nothing here, while style 2 takes its 40. "Task-0"
    /// stands for an id with no result: the page still leads home, the result reads -1 and the heap
    /// of post remains.
    /// </summary>
    [TestCase(Sofa, 1, 100, "SofaSeaside")]
    [TestCase(Sofa, 2, 60, "SofaGrand")]
    [TestCase(Post, 0, 100, "Luggage")]
    [TestCase("Task-0", -1, 100, "HeapOfPost")]
    public void AMissionOpensThePageOnItsTaskAndLeadsHome(string task, int result, int bucksLeft, string shown) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Give(100);
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        PageManager.Open<RoomPage>(new RoomPage.RoomPageParams { TaskToCompleteId = task, SwitchToEditOnBuy = false });
        await Settle();
        if (task == Sofa)
        {
            await Try(result);
            await Tap(Page.SelectButton);
            Assert.That(Looks, Does.Not.Contain("DustSheets"));
        }
        await Reach<MainPage>();
        Assert.That((HouseDataManager.GetRoomTaskResult(Room.Hall, task), Wallet), Is.EqualTo((result, (bucksLeft, 0))));
        Assert.That(Looks, Does.Contain(shown));
    });
}
