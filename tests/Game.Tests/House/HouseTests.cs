/*
 * Plays the home screen with real swipes and taps and checks which room is shown, which views are
 * loaded and what the girl does. Before each test the content source is wrapped so that it is
 * offline and the game is brought to the main page; a test then lifts or changes the trouble to
 * let rooms arrive, fail or stall. Test bodies run inside Run.Play, where waiting goes by the
 * game's clock. After each test the logged errors must match those the test announced in
 * ExpectedErrors.
 */
using System.Runtime.CompilerServices;
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;

namespace Lumora.Tests;

public class HouseTests : PlayedGameTest
{
    /// <summary>
    /// Finger movements in sixteenths of the screen width, named after where the view goes:
    /// dragging the finger left leads right. Right and Up carry a slant of 1, which must not
    /// outweigh the main direction of 2.2.
    /// </summary>
    private static readonly Vector2 Right = new(-2.2f, 1), Left = new(2.2f, 0), Up = new(1, -2.2f), Down = new(0, 2.2f);

    private TrialContent _content = null!;
    private TrialSource _source = null!;

    /// <summary>
    /// The content is made on first use, since the options can be asked for before a set-up method
    /// runs. NUnit shares one fixture object between tests by default, so the field is cleared on
    /// tear-down to give the next test content of its own.
    /// </summary>
    protected override GameOptions Options => (_content ??= new()).Options() with { FirstScene = SplashScreen.Address };

    private static NolaViewController Girl => HouseManager.Girl;
    private static string Clip => Girl.NolaView.Skeleton.State.GetCurrent(0)!.Clip.Name;
    private static (Room, int) Shown => (HouseManager.CurrentRoom, HouseManager.CurrentStickIndex);
    /// <summary>
    /// Finds loaded views, not slots: a locked or missing room can be the current one and still not
    /// appear here.
    /// </summary>
    private static IEnumerable<Room> Views => Scene.FindAll<RoomView>().Select(view => view.Room);

    [SetUp]
    public void ComeHomeWithoutAnyRoomFetched()
    {
        // The wrapper goes in before the main page is reached, so no other room can be fetched on
        // the way. The Hall shows all the same.
        Addressables.Source = _source = new(Addressables.Source) { Trouble = SourceTrouble.Offline };
        Run.Play(Reach<MainPage>);
    }

    [TearDown]
    public void ForgetTheDownloads()
    {
        // An error passes if it contains one of the expected texts, so a fragment such as a room's
        // name is enough.
        Assert.That(Run.Errors.Where(e => !ExpectedErrors.Exists(e.Contains)), Is.Empty);
        Run.Dispose();
        _content.Dispose();
        _content = null!;
    }

    private static Task Pass(double seconds) => Wait.Seconds(seconds, Game.Running);
    private static Task Until(Func<bool> condition) => Wait.Until(condition, Game.Running);

    private async Task Swipe(params Vector2[] ways)
    {
        foreach (var way in ways)
        {
            // Both axes are scaled by the width, which keeps a swipe's angle on any screen shape.
            // Right, for example, moves the finger by 2.2 / 16, about 14 percent of the width, to
            // the left. The pause afterwards lets the view settle before the next swipe or check.
            Vector2 middle = new(Screen.Width / 2f, Screen.Height / 2f);
            await Player.Drag(0.1, middle, middle + way * Screen.Width / 16);
            await Pass(0.4);
        }
    }

    private async Task Own(params Room[] rooms)
    {
        // The trouble stays lifted afterwards, so views can also be loaded by the rest of the
        // test.
        _source.Trouble = SourceTrouble.None;
        foreach (var room in rooms)
        {
            RoomManager.Unlock(room);
            await HouseManager.GetRoomDownloadingHandler(room).DownloadAsync();
        }
    }

    [Test]
    public void SwipesLeadThroughPartsRoomsAndFloorsAndSheStaysOutOfLockedOnes() => Run.Play(async () =>
    {
        var lockedLoads = 0;
        RoomBasis.LockedViewLoaded += _ => lockedLoads++;
        List<(Room, int)> way = [];
        // The first swipe is an exact diagonal and leads nowhere, and the next two push against
        // the left and lower ends of the house. The second Up at the Rooftop does the same at the
        // top.
        foreach (var swipe in (Vector2[])[new(-1.9f, 1.9f), Left, Down, Right, Right, Up, Left, Up, Up, Down, Down, Left])
        {
            await Swipe(swipe);
            way.Add(Shown);
            Assert.That(Views, Is.EqualTo(HouseManager.CurrentRoom == Room.Hall ? [Room.Hall] : Array.Empty<Room>()));
            Assert.That(Girl.LocalPosition.X, Is.InRange(8, 24));
        }
        // Going left enters a room at its last part: Bathroom 1 and, at the end, Hall 1. Going
        // down from the Rooftop leads to the Study, although the way up came from the Bathroom.
        Assert.That(way, Is.EqualTo(
        [
            (Room.Hall, 0), (Room.Hall, 0), (Room.Hall, 0), (Room.Hall, 1), (Room.LivingRoom, 0), (Room.Study, 0), (Room.Bathroom, 1),
            (Room.Rooftop, 0), (Room.Rooftop, 0), (Room.Study, 0), (Room.LivingRoom, 0), (Room.Hall, 1),
        ]));
        // Counts arrivals, not rooms: LivingRoom, Study, Bathroom, Rooftop, then Study and
        // LivingRoom again. The swipe that stays at the Rooftop adds none.
        Assert.That(lockedLoads, Is.EqualTo(6));

        // Starting from Hall 1, the swipe to the right would change rooms and is refused, while
        // the one to the left only changes the part.
        HouseManager.SetScrollEnabled(rooms: false, roomParts: true);
        await Swipe(Right, Left);
        Assert.That(Shown, Is.EqualTo((Room.Hall, 0)));
    });

    [Test]
    public void ASwipeLeadsNowhereOnceALessonLetsOnlyWhatIsLitBeTouched() => Run.Play(async () =>
    {
        // Left running on purpose: the drag takes 0.1 seconds, so the restriction set after 0.05
        // falls in the middle of it and must still stop it.
        var swipe = Swipe(Right);
        await Pass(0.05);
        Tutorials.TutorialHighLight.SetTutorialCameraLayer();
        await swipe;
        Assert.That(Shown, Is.EqualTo((Room.Hall, 0)));
    });

    [Test]
    public void ARoomThatSheWorkedOnAndLeftIsGoneFromTheMemory()
    {
        // The view is touched in a separate method that returns just a weak reference, so no local
        // variable here can keep it alive through the collection.
        var hall = WorkInTheHall();
        Run.Play(static () => HouseManager.DoMoveTo(Room.LivingRoom, 0, withGirl: false));
        Run.Play(static () => Pass(3));
        // Touches remember what lay below the last one, so another one has to follow before the room can be freed.
        Run.Play(() => Swipe(Left));
        GC.Collect();
        Assert.That(hall.IsAlive, Is.False);

        // Inlining would move the view into the caller's frame, where a leftover reference could
        // make the test fail without a leak.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference WorkInTheHall()
        {
            Run.Play(static () => HouseManager.SwitchToEdit(hideGirl: true, withoutPins: false, roomPart: -1, forbidScroll: true));
            Run.Play(static () => HouseManager.EndEdit(withGirl: true));
            return new(Scene.FindFirst<RoomView>());
        }
    }

    [Test]
    public void ThePadlockInViewStirsUntilTheRoomIsLeft() => Run.Play(async () =>
    {
        // The second swipe reaches the LivingRoom, which is still locked and so has padlocks.
        await Swipe(Right, Right);
        List<(int Part, double Time)> stirs = [];
        var start = Clock.UtcNow;
        // The index tells the padlocks of the room's parts apart. Only the one of part 0, which is
        // in view, may stir.
        foreach (var (part, padlock) in HouseManager.CurrentRoomView.AllBelow<SkeletonAnimation>().Index())
            padlock.State.Start += _ => stirs.Add((part, (Clock.UtcNow - start).TotalSeconds));
        await Pass(10);
        // Ten more seconds pass after leaving, so a padlock that went on stirring would add a
        // third entry.
        await Swipe(Left);
        await Pass(10);
        Assert.That(stirs.Select(stir => stir.Part), Is.EqualTo([0, 0]));
        Assert.That(stirs[1].Time - stirs[0].Time, Is.EqualTo(4.5).Within(0.05));
    });

    [Test]
    public void SheTurnsWalksAndEndsFacingRightAndOnlyHerLatestWalkArrives() => Run.Play(async () =>
    {
        var start = Clock.UtcNow;
        await HouseManager.DoMoveGirlTo(Room.Hall, 1, isNew: false);
        // The way from one part to the next takes 16 / 15.4, about 1.04 seconds.
        Assert.That((Clock.UtcNow - start).TotalSeconds, Is.EqualTo(16 / 15.4).Within(0.05));

        // Not awaited, so that a second walk to the same place can replace it about halfway.
        var first = HouseManager.DoMoveGirlTo(Room.Hall, 0, isNew: false);
        await Pass(0.5);
        var second = HouseManager.DoMoveGirlTo(Room.Hall, 0, isNew: true);
        await first;
        // The replaced walk's task ends without an arrival: she is still walking, and the negative
        // scale shows that she faces left.
        Assert.That((Clip, Girl.NolaView.Transform.WorldScale.X < 0), Is.EqualTo(("Walk", true)));
        await second;
        Assert.That(Clip, Does.StartWith("Shock"));
        // On arrival the scale of the parent is back at 1, which turns her to the right even
        // though she came walking left.
        Assert.That((Girl.Position.X, Girl.NolaView.Transform.Parent!.LocalScale.X), Is.EqualTo((0f, 1f)));
    });

    /// <summary>
    /// The second room is the one whose height she must have while she walks to the first.
    /// </summary>
    [TestCase(Room.Kitchen, Room.LivingRoom)]
    [TestCase(Room.Bathroom, Room.Bathroom)]
    public void SentFarAwaySheWalksOnlyTheLastStretchAndOnTheFloor(Room goal, Room floorOf) => Run.Play(async () =>
    {
        await Own(Room.LivingRoom, Room.Kitchen, Room.Bathroom);
        // Not awaited, because the checks need her in the middle of the walk.
        HouseManager.DoMoveTo(goal, 0, withGirl: true).Forget();
        await Until(() => Clip == "Walk");
        Assert.That(Girl.LocalPosition.Y, Is.EqualTo(HouseManager.FindRoomView(floorOf)!.LocalPosition.Y));
        // She is 10 to 25 units from her goal when the walk begins, so the long way from the Hall
        // is skipped.
        Assert.That(Math.Abs(Girl.LocalPosition.X - HouseManager.FindRoomView(goal)!.GetGirlPosition(0).X), Is.InRange(10, 25));
        await Until(() => Clip != "Walk");
        Assert.That(Clip, Does.StartWith("Bad"));
        Assert.That(Vector2.Distance(Girl.Position2D, HouseManager.FindRoomView(goal)!.GirlPositions[0]), Is.LessThan(0.001));
        Assert.That(Views, Is.EqualTo([goal]));
    });

    [Test]
    public void ARoomThatIsNotHereOffersARetryAndAppearsByItself() => Run.Play(async () =>
    {
        var loads = 0;
        // Counts the LivingRoom's views alone, to prove at the end that one tap on the retry
        // brought exactly one.
        RoomBasis.ViewLoaded += slot => loads += slot.Room == Room.LivingRoom ? 1 : 0;
        RoomManager.Unlock(Room.LivingRoom);
        _source.Trouble = SourceTrouble.Failing;
        ExpectedErrors.Add("LivingRoom");
        await Swipe(Right, Right);
        // The failed load is awaited without a catch: the failure must show as a notice and a
        // logged error, not as an exception.
        await HouseManager.CurrentRoomView.Load();
        await Player.See("Retry", 30);
        Assert.That(Views, Is.Empty);

        _source.Trouble = SourceTrouble.None;
        await Player.Tap("Retry");
        await Until(() => Views.Any());
        // Leaves time for the veil and the download notice to go, which must both be missing
        // afterwards.
        await Pass(1);
        Assert.That((loads, Player.Find("Veil"), Player.Find("Download1")), Is.EqualTo((1, default(SceneObject), default(SceneObject))));
    });

    /// <summary>
    /// The Hall's view stands in as the small version because it can be loaded offline. With null
    /// the room has neither version.
    /// </summary>
    [TestCase("Rooms/Hall/View", true)]
    [TestCase(null, false)]
    public void WithoutItsFullVersionARoomShowsTheSmallOneOrItsPlaceholder(string? small, bool hasView) => Run.Play(async () =>
    {
        var config = Room.LivingRoom.Config()!;
        (config.RoomReference, config.RoomReferenceLowRes) = small is null ? (null, null) : (config.RoomReference, new Velmoran.AssetManagement.ComponentReference<RoomView>(small));
        // The slots have to be set up again after the settings were changed, and before the room
        // is unlocked and visited.
        HouseManager.Init();
        RoomManager.Unlock(Room.LivingRoom);
        await Swipe(Right, Right);
        var slot = HouseManager.CurrentRoomView;
        Assert.That((slot.RoomView is { IsLowRes: true }, slot.Object.Find("Placeholder")!.Active), Is.EqualTo((hasView, !hasView)));
    });

    /// <summary>
    /// Runs in four combinations, since starting on the board and having the room as the current
    /// one must make no difference to where the mission ends.
    /// </summary>
    [Test]
    public void AMissionWhoseRoomIsNotHereWaitsAtHome([Values] bool fromTheBoard, [Values] bool isWorkedOn) => Run.Play(async () =>
    {
        RoomManager.Unlock(Room.LivingRoom);
        if (isWorkedOn)
            RoomManager.SetCurrent(Room.LivingRoom);
        if (fromTheBoard)
            await GoToBoard();
        List<BasePage?> opened = [];
        BasePage.TransitionStart += (_, page) => opened.Add(page);
        MissionsManager.RunMission(new() { MissionType = MissionType.RoomTask, MissionRoom = Room.LivingRoom });
        await Until(static () => HouseManager.IsLoaded && HouseManager.CurrentRoom == Room.LivingRoom && HouseManager.CurrentRoomView.AllBelow<RoomDownloadInfoView>().Any(static notice => notice.Object.Active));
        await Pass(2);
        // From the board, the main page is the one page that opens; at home none does. No fade may
        // be left covering the download notice.
        Assert.That((string.Join(' ', opened.Select(static page => page?.Type.Name)), BasePage.TopPage is MainPage, Fade.Overlay == null), Is.EqualTo((fromTheBoard ? "MainPage" : "", true, true)));
    });

    [Test]
    public void TheBoardUnloadsTheHouseAndTheWayBackFindsTheFirstUnfinishedPart() => Run.Play(async () =>
    {
        await GoToBoard();
        Assert.That((HouseManager.IsLoaded, Views.Count(), HouseManager.IsRoomPartScrollAllowed), Is.EqualTo((false, 0, false)));
        // Finishing the first pack makes part 1 the first unfinished one, which is where the way
        // back must lead.
        foreach (var task in HouseStorage.GetRoomTasksPackData(Room.Hall)![0].Tasks.Keys)
            HouseDataManager.CompleteTask(Room.Hall, task, 0);

        List<(bool, bool)> atLoaded = [];
        // A load asked for while one is starting must return at once instead of starting another.
        HouseManager.LoadingStarted += () => Assert.That(HouseManager.Load().IsCompleted);
        HouseManager.Loaded += () => atLoaded.Add((HouseManager.IsLoaded, BasePage.IsOpened<MainPage>()));
        await GoHome();
        // Loaded is raised once, before IsLoaded turns true and before the main page counts as
        // opened, so its listeners cannot rely on either.
        Assert.That(atLoaded, Is.EqualTo([(false, false)]));
        Assert.That((Shown, Views.Single(), Girl.NolaView.Object.Active), Is.EqualTo(((Room.Hall, 1), Room.Hall, true)));
        Assert.That(Clip, Does.StartWith("Happy"));
    });

    [Test]
    public void AFailedLoadCanBeTriedAgainAndAnUnknownRoomMovesNothing() => Run.Play(async () =>
    {
        HouseManager.Unload();
        // The Attic has no floor in the house, so loading faults at once. The failure must not
        // block the next load, made with a valid room.
        HouseDataManager.SetCurrentRoom(Room.Attic);
        Assert.That(HouseManager.Load().IsFaulted);
        HouseDataManager.SetCurrentRoom(Room.Hall);
        await HouseManager.Load();

        ExpectedErrors.Add("Floor with room Attic not found!");
        // The unknown room is logged and the task ends normally, with part and view unchanged.
        await HouseManager.DoMoveTo(Room.Attic, 1, withGirl: true);
        Assert.That((Shown, Views.Single(), Run.Errors.Count()), Is.EqualTo(((Room.Hall, 0), Room.Hall, 1)));
    });

    [Test]
    public void TheNextRoomOpensWithItsSavesHeldBack() => Run.Play(async () =>
    {
        _source.Trouble = SourceTrouble.None;
        List<(string, bool)> heard = [];
        RoomManager.Unlocked += room => heard.Add(($"unlocked {room}", BaseDataManager.RestrictSave));
        RoomManager.RoomStarted += room => heard.Add(($"started {room}", BaseDataManager.RestrictSave));
        RoomManager.RoomUnlocked += room => heard.Add(($"opened {room}", BaseDataManager.RestrictSave));
        RoomManager.CompleteRoom(Room.Hall);
        await RoomManager.UnlockNextRoom();
        // Listeners of the first two events run while saving is held back; RoomUnlocked comes
        // after it is released.
        Assert.That(heard, Is.EqualTo([("unlocked LivingRoom", true), ("started LivingRoom", true), ("opened LivingRoom", false)]));
        Assert.That((Views.Single(), Player.Find("Veil")), Is.EqualTo((Room.LivingRoom, default(SceneObject))), "the room can be seen");
        await Until(() => Clip.StartsWith("Shock", StringComparison.Ordinal) && Views.Contains(Room.LivingRoom));
    });

    [Test]
    public void AnOpeningThatFailsReleasesInputAndSaves() => Run.Play(async () =>
    {
        // Swaps the slot's unlock script for one that throws, so the opening fails after it has
        // begun.
        var slot = HouseManager.FindRoomView(Room.LivingRoom)!;
        slot.Get<RoomUnlockScript>()!.Destroy();
        slot.Object.Add<JammedLock>();
        RoomManager.CompleteRoom(Room.Hall);
        Assert.That(RoomManager.UnlockNextRoom().IsFaulted);
        // The swipe to Hall 1 works only if input was given back after the failure.
        await Swipe(Right);
        Assert.That((BaseDataManager.RestrictSave, Shown), Is.EqualTo((false, (Room.Hall, 1))));
    });

    [Test]
    public void AViewThatComesAfterItsSlotWasUnloadedGoesBackAndTwoLoadsMakeOne([Values(0, 2)] int laterLoads) => Run.Play(async () =>
    {
        // The slot believes that the room is on the device, while the view is held up on its way.
        var (config, slot) = (Room.LivingRoom.Config()!, HouseManager.FindRoomView(Room.LivingRoom)!);
        // Points to a view that is at hand, so that IsDownloaded finds the room present. The real
        // reference, put back below, then stalls.
        config.RoomReferenceLowRes = new("Rooms/Hall/View");
        HouseManager.Init();
        await slot.IsDownloaded();
        config.RoomReferenceLowRes = config.RoomReference;
        _source.Trouble = SourceTrouble.Stalled;
        RoomManager.Unlock(Room.LivingRoom);

        var first = slot.Load();
        slot.Unload();
        // With 0 later loads the late view has no owner and must go; with 2, both share a single
        // view. The first task must finish in either case.
        Task[] loads = [first, .. Enumerable.Range(0, laterLoads).Select(_ => slot.Load())];
        Assert.That(loads.Select(load => load.IsCompleted), Is.All.False);
        _source.Trouble = SourceTrouble.None;
        await Task.WhenAll(loads);
        await Pass(0.1);
        // The smaller of the later loads and 1: no view for 0, one for 2.
        Assert.That(Views.Count(room => room == Room.LivingRoom), Is.EqualTo(Math.Min(laterLoads, 1)));
    });

    [Test]
    public void HerIdleActionsKeepTheirPausesAndNoneComesDuringAWalk() => Run.Play(async () =>
    {
        List<(string Clip, double Pause)> actions = [];
        var rest = Clock.UtcNow;
        Girl.NolaView.Idle();
        // Any clip that starts resets the time, idle ones and walks included, so a pause counts
        // from the last change of clip. Just the actions are listed.
        Girl.NolaView.Skeleton.State.Start += entry =>
        {
            if (!entry.Clip.Name.StartsWith("Idle", StringComparison.Ordinal) && entry.Clip.Name != "Walk")
                actions.Add((entry.Clip.Name, Math.Round((Clock.UtcNow - rest).TotalSeconds, 1)));
            rest = Clock.UtcNow;
        };
        // Goes to parts 1, 0, 1 and 0. At about 1.04 seconds each this takes longer than the first
        // pause of 4 seconds, so an action that ignored walking would show up.
        for (var walk = 1; walk <= 4; walk++)
            await HouseManager.DoMoveGirlTo(Room.Hall, walk % 2, isNew: false);
        Assert.That(actions, Is.Empty);

        await Until(() => actions.Count == 4);
        Assert.That(actions[0].Pause, Is.EqualTo(4));
        Assert.That(actions[1..].Select(action => action.Pause), Is.All.AnyOf(7, 12));
        // Pairs each action with the one after it: the same clip may not play twice in a row.
        Assert.That(actions.Zip(actions[1..], (one, next) => one.Clip == next.Clip), Is.All.False);
    });

    private sealed class JammedLock : RoomUnlockScript
    {
        public override Task HideLock(RoomBasis roomBasis) => throw new InvalidOperationException("Jammed");
    }
}
