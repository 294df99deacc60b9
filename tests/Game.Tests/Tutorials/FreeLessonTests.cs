using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>The lessons that let the player use something once for nothing, when something goes differently.</summary>
public class FreeLessonTests : PlayedGameTest
{
    private static GameController Board => GameService.CurrentGameContainer.GameController!;
    private static TokenLootBox Chest => Board.Grid.Holders.Select(static holder => holder.Token).OfType<TokenLootBox>().First(static box => box.Type == TokenType.LootBox);

    [Test]
    public void QuickFingersThatOpenTheChestFirstPayNothing() => Run.Play(async () =>
    {
        await GoTo(". c1", TutorialId.LootBox);
        Board.Grid.Spawn(0, 0, TokensConfig.GetConfig(TokenType.LootBox, 1), showAnimation: false);
        Chest.Open();
        await Follow(TutorialId.LootBox);
        Assert.That((Chest.State, PlayerDataManager.Gems, BasePopup.IsStackEmpty), Is.EqualTo((LootBoxTokenState.Opened, 0, true)));
        await Player.TapCell(0, 0);
        await Wait.Seconds(1, Game.Running);
        Assert.That(Chest.Modifier.CurrentSpawnIndex, Is.EqualTo(1), "taps are on again");
    }, limit: 300);

    [Test]
    public void WithMissionsTheFirstChestIsTakenFromTheGifts() => Run.Play(async () =>
    {
        GameService.MainGameContainer.TaskRewardsDataManager.TryAddReward(TrialOrders.Token("L1"));
        GameService.MainGameContainer.TaskRewardsDataManager.TryAddReward(TrialOrders.Token("c1"));
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        await GoTo(". c1", TutorialId.LootBox);
        await Follow(TutorialId.LootBox);
        Assert.That((Chest.State, Board.Orders.RewardsBlock!.Count), Is.EqualTo((LootBoxTokenState.Opened, 1)));
    }, limit: 300);

    [Test]
    public void WhileAnotherChestCountsDownTheLessonWaits() => Run.Play(async () =>
    {
        await GoTo("RewardBox1 c1", TutorialId.LootBox);
        var parcel = (TokenLootBox)Board.At(0, 0).Token;
        parcel.Open();
        Board.Grid.Spawn(0, 1, TokensConfig.GetConfig(TokenType.LootBox, 1), showAnimation: false);
        await Wait.Seconds(3, Game.Running);
        Assert.That(TutorialController.IsRunning, Is.False);
        parcel.SkipTimer(fromAds: true);
        await Follow(TutorialId.LootBox);
    }, limit: 300);

    [Test]
    public void ALessonThatIsCutOffTakesItsGiftsBack()
    {
        Run.Play(async () =>
        {
            await GoTo("{c4} c1", TutorialId.Bubble, TutorialId.Gems);
            await Do(static () => TutorialController.IsGemsBarAvailable);
            await Do(static () => Board.At(0, 0).TokenData.Modifier is null);
        }, limit: 300);
        Restart();
        Run.Play(async () =>
        {
            await GoToBoard();
            Assert.That((TutorialController.IsGemsBarAvailable, Board.Row(0)), Is.EqualTo((false, "{c4} c1")));
            await Follow(TutorialId.Bubble);
            Assert.That((TutorialController.IsGemsBarAvailable, Board.Row(0)), Is.EqualTo((true, "c4 c1")));
        }, limit: 300);
    }

    [TestCase("L1", TutorialId.LootBox, 0)]
    [TestCase("L1", TutorialId.LootBox, 3)]
    [TestCase("{c4}", TutorialId.Bubble, 0)]
    [TestCase("{c4}", TutorialId.Bubble, 3)]
    public void WhatHasGoneIsNotWaitedFor(string thing, TutorialId lesson, int seconds) => Run.Play(async () =>
    {
        await GoTo($"{thing} c1", lesson);
        await Wait.Until(() => TutorialController.CurrentTutorialId == lesson, Game.Running);
        await Wait.Seconds(seconds, Game.Running);
        Board.Grid.Release(Board.At(0, 0));
        await Wait.Until(static () => !TutorialController.IsRunning, Game.Running);
        await Wait.Seconds(1, Game.Running);
        var left = Scene.FindAll<TutorialMaskPlane>().Count() + Scene.FindAll<TutorialHandView>().Count();
        Assert.That((TutorialController.IsStepCompleted(lesson), BaseMessageBox.Top, left), Is.EqualTo((true, (BaseMessageBox?)null, 0)));
    }, limit: 300);

    [TestCase("c3 . c1", "'_currency': 'Energy', '_price': 3", TestName = "TheFirstSortIsPaidFor")]
    [TestCase("c3 . c1", "'_currency': 'Energy', '_price': 0", TestName = "NothingIsGivenForASortWithoutAPrice")]
    [TestCase("c3 . c1", "'_currency': 'Unknown', '_price': 3", TestName = "NothingIsGivenForASortWithoutACurrency")]
    [TestCase("", "'_currency': 'Energy', '_price': 3", TestName = "NothingIsGivenForABoardThatIsInOrder")]
    public void TheFirstSort(string board, string price) => Run.Play(async () =>
    {
        Json.Overwrite(ConstantsConfig.Instance, $$"""{ '_sortingConfig': { {{price}} } }""");
        await GoTo(board, TutorialId.FieldSorting);
        TrialFeatures.Unlock(FeatureNames.FieldSorting);
        Assert.That((TutorialController.IsRunning, Board.SortButton.Object.Active), Is.EqualTo((false, false)));
        await GoHome();
        await GoToBoard();
        var energy = PlayerDataManager.GetQuantity(Currency.Energy);
        await Follow(TutorialId.FieldSorting);
        Assert.That((PlayerDataManager.GetQuantity(Currency.Energy), Board.Grid.CanSort, Board.SortButton.Object.Active), Is.EqualTo((energy, false, true)));
    }, limit: 300);

    [Test]
    public void WhatALessonShowsDoesNotCoastAwayFromTheHand() => Run.Play(async () =>
    {
        await GoToBoard();
        var list = Board.Grid.ListView;
        await Player.Scroll(Player.PlaceOf(list.Object), -3);
        await Board.Grid.ShowRow(6);
        var place = list.ContainerNormalizedPosition;
        await Wait.Seconds(1, Game.Running);
        Assert.That((place > 0, list.ContainerNormalizedPosition), Is.EqualTo((true, place)));
    });

    [Test]
    public void TheHandShowsASwipeThatReachesTheLowerHalfInAWideWindowToo() => Run.Play(async () =>
    {
        Player.Resize(540, 720);
        TutorialDataManager.RemoveTutorialStep(TutorialId.MergeBoxesUnLock);
        HouseDataManager.UnlockRoom(Room.LivingRoom);
        await GoToBoard();
        await Follow(TutorialId.MergeBoxesUnLock);
        Assert.That(GameService.MainGameContainer.MergeDataManager.IsGridUnlocked(Room.LivingRoom), Is.True);
    }, limit: 100);

    [Test]
    public void ATapOnTheLitBoxesOpensThemLikeTheirButton() => Run.Play(async () =>
    {
        var button = await GoToLitBoxes();
        await Player.Tap(Player.PlaceOf(button) + new Vector2(-110, 0));
        await Wait.Seconds(4, Game.Running);
        Assert.That((GameService.MainGameContainer.MergeDataManager.IsGridUnlocked(Room.LivingRoom), TutorialController.IsRunning), Is.EqualTo((true, false)));
    }, limit: 100);

    [Test]
    public void ADragOnTheButtonThatOpensAnAreaLeavesItUnderTheHand() => Run.Play(async () =>
    {
        var button = await GoToLitBoxes();
        var place = Player.PlaceOf(button);
        await Player.Drag(0.3, place, place + new Vector2(0, 300));
        await Player.Scroll(place, -3);
        await Wait.Seconds(1, Game.Running);
        Assert.That(Vector2.Distance(Player.PlaceOf(button), place), Is.LessThan(1));
        await Follow(TutorialId.MergeBoxesUnLock);
        await Player.Scroll(Player.PlaceOf(Board.Grid.ListView.Object), -3);
        Assert.That(Vector2.Distance(Player.PlaceOf(button), place), Is.GreaterThan(1), "the board scrolls again");
    }, limit: 100);

    [Test]
    public void AChallengeThatIsDoneIsNotExplained() => Run.Play(async () =>
    {
        await GoTo("c1", TutorialId.MergeDailyTask);
        await GoHome();
        TrialFeatures.Unlock(FeatureNames.DailyTasks);
        TrialFeatures.FinishChallenge();
        await GoToBoard();
        await Wait.Seconds(1, Game.Running);
        Assert.That(TutorialController.IsRunning, Is.False);
    }, limit: 300);

    /// <summary>Opens the board with boxes that can be removed, and waits until the lesson lights them.</summary>
    /// <returns>The button that removes the boxes.</returns>
    private async Task<SceneObject> GoToLitBoxes()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.MergeBoxesUnLock);
        HouseDataManager.UnlockRoom(Room.LivingRoom);
        await GoToBoard();
        await Wait.Until(static () => TutorialController.IsRunning, Game.Running);
        var button = Board.GetMechanics<GridBoxesLockMechanics>()!.Groups[Room.LivingRoom].Locks[0].ButtonUnlock.Button.Object;
        await Do(() => TutorialHighLight.IsHighlighted(button));
        return button;
    }

    private async Task GoTo(string board, params TutorialId[] untaught)
    {
        foreach (var lesson in untaught)
            TutorialDataManager.RemoveTutorialStep(lesson);
        TrialBoard.Save(board);
        await GoToBoard();
    }

    private async Task Follow(TutorialId lesson)
    {
        await Wait.Until(() => TutorialController.CurrentTutorialId == lesson, Game.Running);
        await Do(static () => !TutorialController.IsRunning);
        Assert.That(TutorialController.IsStepCompleted(lesson), Is.True);
    }

    /// <summary>Does what the lesson asks for, until a condition holds.</summary>
    private async Task Do(Func<bool> until)
    {
        while (!until())
        {
            if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(Player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.2, Game.Running);
        }
    }
}

public class NewThingsBehindTests : GameTest
{
    [Test]
    public void WhatAnOlderSaveKnowsIsAskedOnce()
    {
        TrialLessons.ForgetAll();
        var board = GameService.MainGameContainer.MergeDataManager;
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.Empty, "a new player");

        Learn();
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.EqualTo([TutorialId.Gems]), "these lessons were cut off, but level 2 has brought the counter");

        TrialLessons.ForgetAll();
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.SupersetOf((TutorialId[])
            [TutorialId.MergeBoxesUnLock, TutorialId.LootBox, TutorialId.Bubble, TutorialId.FireworkBubble, TutorialId.Gems, TutorialId.CoffeeMachine, TutorialId.CoffeeBeans]));

        void Learn()
        {
            board.UnlockGrid(Room.LivingRoom);
            board.TokenUnlocked(TokenType.LootBox, 2);
            board.TokenUnlocked(TokenType.CheckmarkFirework, 1);
            board.TokenUnlocked(TokenType.EspressoMachine, 1);
            board.TokenUnlocked(TokenType.CoffeeBeans, 1);
            PlayerDataManager.Instance.Data.Level = 4;
        }
    }

    [Test]
    public void WhoHasHadTheHallsPurseInItsMiddleIsNotLedToAnother()
    {
        TrialLessons.ForgetAll();
        HouseDataManager.GetRoomDataManager(Room.Hall).CollectReward("Hall-Generator");
        LessonsBehind.Record();
        Assert.That(TutorialController.IsStepCompleted(TutorialId.NewPurseParentPiece), Is.True);
    }

    [Test]
    public void WithoutABoardItsLessonsStayOff()
    {
        TrialLessons.ForgetAll();
        TutorialController.Init();
        Assert.That((TutorialController.Runners.Count > 0, Run.Errors.Any()), Is.EqualTo((true, false)));
    }
}
