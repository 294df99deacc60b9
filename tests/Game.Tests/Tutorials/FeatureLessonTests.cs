/*
 * Plays short lessons about machines, energy, trends and furniture in situations they aren't made
 * for, such as a full board, a lost connection or a player who walks away. Begin makes a lesson
 * untaught and opens a prepared board, while tests that start at home do these steps themselves.
 * Follow then makes the gestures the lesson asks for until a condition holds. The checks ask that
 * the lesson ends, that it gives back what it had locked, and that the player keeps what was
 * gained.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>The short lessons about single features when something is not as they expect. The scenes play the usual course.</summary>
public class FeatureLessonTests : PlayedGameTest
{
    /// <summary>
    /// Looked up anew at each use, because the current container can change with the page. It can
    /// be used only once that container has its controller.
    /// </summary>
    private static GameController Board => GameService.CurrentGameContainer.GameController!;
    private static EnergyController Energy => Board.MergeDataManager.EnergyController;
    private static bool IsLit => Scene.FindAll<TutorialMaskPlane>().Any();
    private static bool IsRead => BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opened };
    private static TutorialStep? Step => TutorialController.CurrentRunner?.Queue.Current;

    /// <summary>
    /// The first case asks for more rows than are needed, and the board's current height cuts them
    /// down, so every cell is taken. The second leaves the board nearly empty, but without an M4.
    /// </summary>
    [TestCase("M4 c1 c1 c1 c1 c1 c1", MergeGrid.MinGridHeight * 3, TestName = "A full board ends the lesson about the second machine")]
    [TestCase("c1 c1", 1, TestName = "So does one on which the first machine is missing")]
    public void TheSecondMachineEndsWhatItCannotTeach(string row, int rows) => Run.Play(async () =>
    {
        TrialLessons.Unlearn(TutorialId.Merge_3);
        await Reach<MainPage>();
        TrialBoard.Save([.. Enumerable.Repeat(row, Math.Min(rows, MergeGrid.CurrentGridHeight))]);
        // The machine waits as a reward, so the lesson has something to teach although the board
        // doesn't allow it.
        GameService.MainGameContainer.TaskRewardsDataManager.TryAddReward(TrialOrders.Token("M4"));
        await Follow(static () => TutorialController.IsStepCompleted(TutorialId.Merge_3) && !TutorialController.IsRunning);
        Assert.That((Board.IsGeneratorEnabled, TutorialHighLight.IsTutorialCameraEnabled), Is.EqualTo((true, false)));
        // A lesson that broke off without undoing its limits would leave cells that accept
        // nothing.
        Assert.That(Board.Grid.AllCells, Is.All.Property(nameof(Cell.IsDropEnabled)).True);
    }, limit: 200);

    [Test]
    public void WhoUsesTheCoffeeBarAlreadyIsToldNothingAboutIt() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(TutorialId.Merge_3);
        await Reach<MainPage>();
        TrialBoard.Save("M5 p1 . .");
        // The handler counts each box that finishes opening, so even one that closed again before
        // the end of the lesson would be noticed.
        var boxes = 0;
        BaseMessageBox.OpenComplete += _ => boxes++;
        await Follow(static () => TutorialController.IsStepCompleted(TutorialId.Merge_3) && !TutorialController.IsRunning);
        Assert.That(boxes, Is.Zero);
    }, limit: 200);

    [Test]
    public void AGeneratorThatRecoversWhileZudoSpeaksEndsHisLesson() => Run.Play(async () =>
    {
        await Begin(Parent, "M4");
        ((ParentTokenModifier)Board.At(0, 0).TokenData.Modifier!).ChargesLeft = 1;
        // With a single charge left, these two taps use the generator up, which brings on the
        // lesson's message.
        await Player.TapCell(0, 0);
        await Player.TapCell(0, 0);
        await Wait.Until(static () => BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opened }, Game.Running);
        ((TokenParent)Board.At(0, 0).Token!).SkipTimer(fromAds: false);
        // The timer has just been skipped, so the generator the lesson speaks of is ready again,
        // and the lesson must end instead of waiting for it.
        await Follow(static () => !TutorialController.IsRunning);
        Assert.That((TutorialController.IsStepCompleted(Parent), Board.InfoPanel.Button.Object.Name.StartsWith('[')), Is.EqualTo((true, false)));
    }, limit: 100);

    [Test]
    public void TheFirstRefillOfAnEmptyBoardIsFreeAlsoForWhoHasPlayedAndPaidBefore() => Run.Play(async () =>
    {
        await Begin(MergeEnergy, "M4");
        // One completed task and one purchase of energy make this a player with a past. Neither
        // may cost them the free refill.
        GameService.MainGameContainer.TaskGenerationSystem.DataManager.Data.CompletedTasksCount[TaskGenerationSystemConfig.SlotType.Regular] = 1;
        LessonsBehind.Record();
        Energy.DataManager.EnergyPurchased();
        // Noted before the energy runs out; the same number at the end shows that the refill took
        // no gems.
        var gems = PlayerDataManager.Gems;
        Energy.Set(0);
        await Player.TapCell(0, 0);
        await Player.TapCell(0, 0);
        await Follow(static () => TutorialController.IsStepCompleted(MergeEnergy) && !TutorialController.IsRunning);
        Assert.That((PlayerDataManager.Gems, Energy.HasEnergy, Energy.EnergyPurchasePrice), Is.EqualTo((gems, true, 20)));
    }, limit: 100);

    /// <summary>
    /// Runs once with the refill taken and once with the popup closed. Either way the lesson about
    /// energy must come only once and then give way to the one it interrupted.
    /// </summary>
    [Test]
    public void EnergyThatRunsOutWithinAFreeLessonLeavesTheBoardAndTheNextRefillInReach([Values] bool isRefilled) => Run.Play(async () =>
    {
        await Begin(MergeEnergy, "M4");
        // Another lesson is already under way when the energy runs out. Resetting the camera layer
        // leaves the board free to be tapped, as in a lesson that doesn't hold the player.
        TrialLessons.Begin(MergeToDo);
        TutorialHighLight.ResetCameraLayer();
        await RunOut();
        Assert.That(TutorialController.CurrentTutorialId, Is.EqualTo(MergeEnergy));
        await Player.Tap(isRefilled ? Player.PlaceOf(BasePopup.Get<MoreEnergyPopup>()!.FullButton.Object) : Player.PlaceOf(Player.Find("Close")!));
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        await RunOut();
        // The second time, the current lesson is still the one begun above, and the button lies on
        // the ordinary popup layer, where the player can reach it without a lesson's help.
        Assert.That((TutorialController.CurrentTutorialId, BasePopup.Get<MoreEnergyPopup>()!.FullButton.Object.Layer), Is.EqualTo((MergeToDo, LayerHelper.Popup)));

        // Sets the energy to zero each time, since it may have been refilled in between. The last
        // second lets a lesson about the open popup begin before the caller looks at it.
        async Task RunOut()
        {
            Energy.Set(0);
            await Player.TapCell(0, 0);
            await Player.TapCell(0, 0);
            await Wait.Until(static () => BasePopup.Top is MoreEnergyPopup { ViewState: ViewState.Opened }, Game.Running);
            await Wait.Seconds(1, Game.Running);
        }
    }, limit: 100);

    [Test]
    public void ATrendForWhichThePlayerDoesNotWantToWaitEndsTheLessonAtHome() => Run.Play(async () =>
    {
        // The source is made to fail before the game asks for the trend, so that the lesson ends
        // up at the dialog about loading.
        NotedSource.Install(SourceTrouble.Offline);
        TrialLessons.Unlearn(TikTokGame);
        await Reach<MainPage>();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.TikTok, forced: true);
        TikTokManager.GainTicket("BackYard");
        Assert.That(TutorialController.IsRunning, Is.False, "no lesson in the middle of a page");
        // The ticket alone doesn't start the lesson; the home page has to be entered again, which
        // is why the test leaves it and comes back.
        await GoToBoard();
        TransitionManager.OpenPage<MainPage>();
        await Follow(static () => BaseMessageBox.Top is LoadingErrorResolveDialog { ViewState: ViewState.Opened or ViewState.Open });
        await Wait.Seconds(1, Game.Running);
        // Closing the dialog means that the player won't wait. The lesson then counts as
        // completed, but the ticket must still be there.
        await Player.Tap("Container/Close");
        await Wait.Until(static () => !TutorialController.IsRunning, Game.Running);
        await Reach<MainPage>();
        await Wait.Seconds(1, Game.Running);
        Assert.That((TutorialController.IsStepCompleted(TikTokGame), TutorialHighLight.IsTutorialCameraEnabled, TikTokDataManager.HasTickets), Is.EqualTo((true, false, true)));
        // Home is left and entered once more, so that the button is judged as the page shows it on
        // a fresh visit.
        await GoToBoard();
        await GoHome();
        Assert.That(BasePage.GetPage<MainPage>()!.TikTokButton.IsUnlocked, "the player may try again");
    }, limit: 200);

    [Test]
    public void LightAndSpeechKeepToTheTrendsWhenTheWindowChangesItsShape() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(TikTokGame);
        await Reach<MainPage>();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.TikTok, forced: true);
        TikTokManager.GainTicket("LivingRoom");
        await GoToBoard();
        TransitionManager.OpenPage<MainPage>();
        await Follow(static () => BasePage.IsOpened<TikTokPage>() && IsLit && IsRead);
        var page = BasePage.GetPage<TikTokPage>()!;
        Player.Resize(540, 720);
        await Wait.Seconds(2, Game.Running);
        // The first check is about the labels of the trends, the second, further down, about the
        // question and the cards to choose from.
        AssertAreSeen(page.ContainerTrendLabels.RecalculateBounds());

        // The window gets its tall shape back before the lesson goes on, so that the second change
        // of shape also happens while something is lit.
        Player.Resize(540, 960);
        await Follow(() => Scene.FindAll<TutorialHandView>().Any(static hand => hand.PointTarget != null));
        Player.Resize(540, 720);
        await Wait.Seconds(2, Game.Running);
        // Cards that aren't active are left out, as their bounds would enlarge the area that is
        // expected to be lit.
        AssertAreSeen([page.Question, .. page.ChoicesPanelView.Items.Where(static card => card.Object.Active).Select(static card => card.Button.Collider!.Bounds)]);

        // Checks that no speech covers the given things and that the light fits them. At least one
        // thing is needed, because Aggregate fails on an empty list.
        static void AssertAreSeen(params Bounds[] things)
        {
            var covers = MentorPlace.Covers(BaseMessageBox.Top!.AllBelow<PersonMessageViewWithNameLabel>().Single().Transform.Position.AsVector2());
            // Two areas overlap only if they do so in both directions. The comparisons are strict,
            // so edges that merely touch are allowed.
            Assert.That(things.Where(thing => Array.Exists(covers, covered => covered.MaxX > thing.Min.X && covered.X < thing.Max.X && covered.MaxY > thing.Min.Y && covered.Y < thing.Max.Y)), Is.Empty);
            var light = Scene.FindAll<TutorialMaskPlane>().Single();
            var (place, size) = (light.Transform.Position, light.Slices);
            // The light is set anew around all things together. If it hardly moves from the place
            // and size noted before, it was already right after the change of shape.
            TutorialMask.ShowAround(things.Aggregate(static (lit, thing) => lit.Enclose(thing))).Forget();
            // The trends sway a little.
            Assert.That((Vector3.Distance(place, light.Transform.Position), Vector2.Distance(size, light.Slices)), Is.EqualTo((0f, 0f)).Within(0.1f));
        }
    }, limit: 200);

    [Test]
    public void TheTrendsOfAMissionAreExplainedOnlyWhileTheirPageIsOpen() => Run.Play(async () =>
    {
        // The configuration is replaced before the game reaches home, so that this runner is the
        // one to explain the trends.
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "MergelessTikTokGameTutorialRunner" }] }""");
        TrialLessons.Unlearn(TikTokGame);
        await Reach<MainPage>();
        TransitionManager.OpenPage<TikTokPage>(new TikTokPage.TikTokPageParam());
        await Wait.Until(static () => BaseMessageBox.Top is MentorMessageBox, Game.Running);
        // The page is left while the mentor's message is up, and that must end the lesson along
        // with its light and its words.
        TransitionManager.OpenPage<MainPage>();
        await Reach<MainPage>();
        await Wait.Seconds(1, Game.Running);
        Assert.That((TutorialController.IsRunning, TutorialHighLight.IsTutorialCameraEnabled, BaseMessageBox.Top), Is.EqualTo((false, false, (BaseMessageBox?)null)));
    });

    [Test]
    public void WhoGoesHomeBeforeDeraSpeaksOfTheNextBucksHasFinishedTheFirstFurniture() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(Navigation, Decor);
        // Sends the player home as soon as a merge page has opened, which cuts the lesson off
        // before its words on the board.
        BasePage.OpenComplete += static page =>
        {
            if (page is MergePage)
                TransitionManager.OpenPage<MainPage>();
        };
        await Reach<MainPage>();
        await Follow(static () => TutorialController.CurrentTutorialId == Decor);
        await Follow(static () => !TutorialController.IsRunning);
        Assert.That((TutorialController.IsStepCompleted(Decor), BasePage.TopPage is MainPage), Is.EqualTo((true, true)));
    }, limit: 200);

    [Test]
    public void WhoGoesForBucksInsteadOfChoosingASofaFinishesTheLessonOnTheBoard()
    {
        TrialLessons.Unlearn(Navigation, Decor);
        // As an initial amount, the bucks have to be set before the game is started below.
        ConstantsConfig.Instance.FromJson("""{ "_initialBucksAmount": 30 }""");
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            // A previewed task shows that the choice of furniture is open. The tap must also wait
            // for the blockers to go, or it wouldn't reach the bar.
            await Follow(static () => BasePage.TopPage is RoomPage { PreviewedTask: not null } && !Blocker.IsAnyShown);
            await Player.Tap(Player.PlaceOf(MainTopBar.BucksBar.Object));
            await Wait.Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened }, Game.Running);
            await Player.Tap(Player.PlaceOf(BasePopup.Get<FlowPopup>()!.ButtonPlay.Object));
            await Reach<MergePage>();
            // The lesson was left at the choice of a sofa, so it has to find its end on the board,
            // without a return to the room.
            await Follow(static () => !TutorialController.IsRunning);
        }, limit: 200);
    }

    /// <summary>
    /// The lesson is made untaught before home is reached, and the board is saved before it is
    /// opened; a board saved later wouldn't be the one the player sees.
    /// </summary>
    private async Task Begin(TutorialId lesson, params string[] board)
    {
        TrialLessons.Unlearn(lesson);
        await Reach<MainPage>();
        TrialBoard.Save(board);
        await GoToBoard();
    }

    /// <summary>
    /// Looks at the condition before each gesture and makes none unless the tutorial camera is on.
    /// While the lesson offers nothing to do, it waits in steps of 0.2 seconds, so only the
    /// condition or the limit of the test ends it.
    /// </summary>
    private async Task Follow(Func<bool> until)
    {
        while (!until())
        {
            if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(Player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.2, Game.Running);
        }
    }
}
