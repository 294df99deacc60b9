/*
 * Plays the trend game, in which a ticket opens a page of videos and the player must pick the
 * right one. Tests gain tickets through TikTokManager, start a level with TryRunTiktok, wait for
 * TikTokPage and choose a card with Pick. They then look at what is left behind: tickets, likes,
 * loaded assets, the fade and the input blocker. The tests of the house's rewards and of the
 * shipped videos go through the configured data instead of playing a level.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;
using Lumora.MiniGames;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

public class TrendGameTests : PlayedGameTest
{
    /// <summary>
    /// Looked up at each use, because a test may leave the page and come to it again.
    /// </summary>
    private static TikTokPage Page => BasePage.GetPage<TikTokPage>()!;

    /// <summary>
    /// Follows one ticket through a wrong choice, which keeps it and pays nothing, and a right one,
    /// which spends it for 30 likes. The list of events fixes their order as well as their number.
    /// </summary>
    [Test]
    public void AWrongVideoCostsNothingAndTheRightOnePaysAndLeadsHome() => Run.Play(async () =>
    {
        List<string> heard = [];
        TikTokGameController.SelectItem += choice => heard.Add($"chosen {choice.IsCorrect}");
        TikTokGameController.Completed += choice => heard.Add($"seen {choice.IsCorrect}");
        TikTokGameController.CorrectChoiceCompleted += _ => heard.Add("found");
        TikTokGameController.LikesApplied += likes => heard.Add($"{likes} likes");
        await Reach<MainPage>();
        TikTokManager.GainTicket("LivingRoom");
        Assert.That(TikTokManager.TryRunTiktok());
        await Reach<TikTokPage>();
        // Remembered so that the question after the mistake can be shown to be another one.
        var first = TikTokDataManager.GetLastViewedId("LivingRoom");

        await Pick(isCorrect: false);
        var nola = Scene.FindFirst<NolaTikTokSkeleton>()!.Skeleton.State;
        await Wait.Until(() => heard.Contains("seen False"), Game.Running);
        // The reaction is read one frame after the event, when the animation has had its turn to
        // change.
        await Wait.NextFrame(Game.Running);
        Assert.That(nola.GetCurrent(0)!.Clip.Name, Is.EqualTo("BadSigh"), "Nola reacts at once");
        Player.Press(Key.Escape);
        // The empty page has to be seen first; otherwise the wait for TikTokPage could be met by
        // the page that is just being left.
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>(), Game.Running);
        await Reach<TikTokPage>();
        Assert.That((TikTokDataManager.Tickets.Count, PlayerDataManager.Likes), Is.EqualTo((1, 0)));
        Assert.That(TikTokDataManager.GetLastViewedId("LivingRoom"), Is.Not.EqualTo(first), "another question");

        await Pick(isCorrect: true);
        await Wait.Seconds(1, Game.Running);
        await Player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        await Player.Tap("Skip");
        await Reach<MainPage>();
        Assert.That(heard, Is.EqualTo(["chosen False", "seen False", "chosen True", "seen True", "found", "30 likes"]));
        // The casts on null give both tuples the same type, which the comparison needs.
        Assert.That((TikTokDataManager.HasTickets, PlayerDataManager.Likes, Scene.FindFirst<TrendStudio>()), Is.EqualTo((false, 30, (TrendStudio?)null)));
        Assert.That(TikTokDataManager.GetCompletedIds("LivingRoom"), Has.Count.EqualTo(1));
        // Goes through the icons of all configured trends, not only those just shown, and expects
        // none among the handles still held.
        var icons = TikTokStorage.AnimationConfigs.SelectMany(static trend => trend.Variations).Select(static video => TikTokGameController.GetTrendIconAddress(video.Animation));
        Assert.That(icons.Where(static icon => Assets.AsyncOperationHandles.Contains(ResourceLocations.Get(icon)!)), Is.Empty, "nothing of it stays loaded");
    }, limit: 100);

    /// <summary>
    /// Two tickets are gained so that another trend follows the first. Likes start one below what
    /// level 1 requires, so the reward for the right video is sure to bring the level-up popup.
    /// </summary>
    [Test]
    public void WhoDrumsOnTheHeartAfterANewLevelSeesTheNextTrendAndNothingElse() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        RoomManager.CompleteRoom(Room.LivingRoom);
        TikTokManager.GainTicket("LivingRoom");
        TikTokManager.GainTicket("Kitchen");
        PlayerDataManager.Likes = GameConfig.LevelsConfig.Levels[1].RequiredLikes - 1;
        TikTokManager.TryRunTiktok();
        await Reach<TikTokPage>();
        await Pick(isCorrect: true);
        await Wait.Until(static () => BasePopup.Top is LevelUpPopup { ViewState: ViewState.Opened }, Game.Running);
        await Player.Tap(Player.PlaceOf(BasePopup.Get<LevelUpPopup>()!.ClaimButton.Object));
        // Taps the level bar again and again until the next trend begins to open. None of these
        // taps may leave a popup behind, which the empty stack proves at the end.
        while (!BasePage.IsOpened<EmptyPage>())
            await Player.Tap(Player.PlaceOf(MainTopBar.LevelBar.Object));
        await Reach<TikTokPage>();
        Assert.That(BasePopup.IsStackEmpty, Is.True);
    }, limit: 100);

    /// <summary>
    /// Starts the same unloadable level twice in a row. Only one cancellation and one error may
    /// come of it, and neither the fade nor the blocker may stay.
    /// </summary>
    [Test]
    public void ALevelThatCannotBeLoadedLeadsHomeWithOneError() => Run.Play(async () =>
    {
        ExpectedErrors.Add("Nobody/Knows");
        var cancelled = 0;
        TikTokGameController.Cancelled += () => cancelled++;
        var video = new TikTokAnimationConfig.TikTokTrendVariation();
        Json.Overwrite(video, """{ "_animation": "Nobody/Knows" }""");
        await Reach<MainPage>();
        for (var i = 0; i < 2; i++)
            TikTokGameController.RunLevel(new(TikTokStorage.Tickets[0], [], [new(new(), video, isCorrect: true)]), unload: false);
        await Wait.Until(() => cancelled > 0, Game.Running);
        await Reach<MainPage>();
        // Leaves time for a second cancellation or a late error to show itself before they are
        // counted.
        await Wait.Seconds(1, Game.Running);
        Assert.That((cancelled, Run.Errors.Count(), Fade.Overlay, Scene.FindFirst<Blocker>()), Is.EqualTo((1, 1, (FadeRecyclable?)null, (Blocker?)null)));
    });

    /// <summary>
    /// The house shows the kitchen while Nola stays behind; starting the trend must bring the view
    /// to the hall, with its room loaded.
    /// </summary>
    [Test]
    public void FromOverALockedRoomNolaFilmsWhereSheLivesAndBackLeadsHome() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await HouseManager.DoMoveTo(Room.Kitchen, 1, withGirl: false);
        TikTokManager.GainTicket("Kitchen");
        TikTokManager.TryRunTiktok();
        await Reach<TikTokPage>();
        Assert.That((HouseManager.CurrentRoom, HouseManager.CurrentRoomView.RoomView != null), Is.EqualTo((Room.Hall, true)));
        // While the choices are locked the back key has no effect: a second later the page is
        // still open and still locked.
        Page.LockChoices();
        Player.Press(Key.Escape);
        await Wait.Seconds(1, Game.Running);
        Assert.That((BasePage.IsOpened<TikTokPage>(), Page.ChoicesPanelView.IsLocked), Is.EqualTo((true, true)));
        await Page.UnlockChoices();
        Assert.That(Page.ChoicesPanelView.IsLocked, Is.False);
        // Two presses without a frame awaited between them must lead home just once, with the
        // ticket kept and Nola back at 0.
        Player.Press(Key.Escape);
        Player.Press(Key.Escape);
        await Reach<MainPage>();
        await Wait.Seconds(1, Game.Running);
        Assert.That((TikTokDataManager.Tickets.Count, HouseManager.Girl.Position.X), Is.EqualTo((1, 0f)));
    });

    /// <summary>
    /// With the source offline the video cannot arrive and a dialog comes up. Closing it has to
    /// cancel the level once, keep the ticket and clear the screen.
    /// </summary>
    [Test]
    public void WhoDoesNotWantToWaitForAVideoIsHomeWithTheTicket() => Run.Play(async () =>
    {
        NotedSource.Install(SourceTrouble.Offline);
        var cancelled = 0;
        TikTokGameController.Cancelled += () => cancelled++;
        await Reach<MainPage>();
        TikTokManager.GainTicket("BackYard");
        TikTokManager.TryRunTiktok();
        // Accepts the dialog in either state, Open or Opened; the second that follows lets it
        // settle before the tap.
        await Wait.Until(static () => BaseMessageBox.Top is LoadingErrorResolveDialog { ViewState: ViewState.Opened or ViewState.Open }, Game.Running);
        await Wait.Seconds(1, Game.Running);
        await Player.Tap("Container/Close");
        await Reach<MainPage>();
        await Wait.Seconds(1, Game.Running);
        Assert.That((cancelled, TikTokDataManager.Tickets.Count, Fade.Overlay, Scene.FindFirst<Blocker>()), Is.EqualTo((1, 1, (FadeRecyclable?)null, (Blocker?)null)));
    });

    /// <summary>
    /// Completes two rooms in the save and starts the game twice more. The next start pays a ticket
    /// for the living room and none for the hall; the one after it must not pay again.
    /// </summary>
    [Test]
    public void RoomsThatWereDoneBeforeTheyPaidTicketsPayThemOnce()
    {
        Run.Play(static () => Reach<MainPage>());
        RoomManager.CompleteRoom(Room.LivingRoom);
        RoomManager.CompleteRoom(Room.Hall);
        Restart();
        Run.Play(static () => Reach<MainPage>());
        Assert.That(TikTokDataManager.Tickets, Is.EqualTo(["LivingRoom"]));
        Assert.That(ItemNotificationManager.TikTok.Amount, Is.Zero, "there is no button yet");
        Restart();
        Run.Play(static () => Reach<MainPage>());
        Assert.That(TikTokDataManager.Tickets, Has.Count.EqualTo(1));
    }

    /// <summary>
    /// Tickets are grouped by pool, and a pool with two tickets contributes its first two correct
    /// videos. Over the whole house this has to give ten different trends, so a repeated trend or a
    /// pool shorter than its tickets fails the test.
    /// </summary>
    [Test]
    public void TheHousePaysATicketForEachOfItsTrends()
    {
        var tickets = HouseStorage.GetRooms().SelectMany(static room => HouseStorage.GetRoomRewards(room)!).OfType<TikTokReward>().Select(static reward => TikTokStorage.FindTicket(reward.LootId)!);
        var trends = tickets.GroupBy(static ticket => ticket.PoolId).SelectMany(static pool => TikTokStorage.FindPool(pool.Key)!.CorrectItems.Take(pool.Count()));
        Assert.That(trends.Select(static video => video.Trend).ToArray(), Is.Unique.And.Length.EqualTo(10));
    }

    /// <summary>
    /// Collects faults from all tickets and reports them together, so one run names each broken
    /// address. Every video needs an icon, a sound, its skeletons, a clip in Nola's data and known
    /// suits.
    /// </summary>
    [Test]
    public void EveryTicketFindsItsVideosAndTheWrongOnesShip() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var nola = Resources.Load<SceneObject>(TikTokGameController.GetPrefabAddress("Nola"))!.Get<SkeletonAnimation>()!.Data!;
        List<string> faults = [];
        foreach (var ticket in TikTokStorage.Tickets)
        {
            TikTokManager.GainTicket(ticket.ID);
            var pool = TikTokStorage.FindPool(ticket.PoolId)!;
            Assert.That((pool.CorrectItems.Length, pool.IncorrectItems.Length), Is.EqualTo((2, 3)));
            foreach (var item in pool.Items)
            {
                var video = TikTokStorage.FindAnimationConfig(item.TrendAnimKey, item.Variation)!;
                string[] addresses =
                [
                    TikTokGameController.GetTrendIconAddress(video.Animation), TikTokGameController.GetSoundAddress(video.Animation),
                    .. video.UsedSkeletons.Select(TikTokGameController.GetSkeletonDataAssetAddress),
                ];
                faults.AddRange(addresses.Where(static address => !Addressables.Locate(address).Result!.Any()));
                // An unknown suit yields null, which differs from the name asked for, so it counts
                // as a fault too.
                if (nola.FindClip(video.Animation) is null || video.UsedSkins.Any(skin => SkinManager.SkinData(SkinCategory.Suit, skin)?.Skin != skin))
                    faults.Add(video.Animation);
                // Wrong videos must also load from Resources, without a download; right ones need
                // only be locatable.
                if (pool.IncorrectItems.Contains(item))
                    faults.AddRange(addresses.Where(static address => Resources.Load(address, typeof(EngineObject)) == null));
            }
        }
        // All downloads begin during this time.
        await Wait.Seconds(5, Game.Running);
        Assert.That(faults, Is.Empty);
    });

    /// <summary>
    /// Inactive cards are passed over, since they may still hold data. First throws if no visible
    /// card fits, so a missing choice fails here and not at a later wait.
    /// </summary>
    private Task Pick(bool isCorrect) =>
        Player.Tap(Player.PlaceOf(Page.ChoicesPanelView.Items.First(card => card.Object.Active && card.Data.IsCorrect == isCorrect).Object));
}
