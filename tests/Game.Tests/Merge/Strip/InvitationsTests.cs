/*
 * Checks the invitations beside the strip, which lead from the board to the room, the phone or an
 * offer. Own sets a balance, Pass lets the game react, and the tests then read the invitation
 * objects and the strip's X, which is 0 without an invitation and 2 when it has moved over for
 * one. Changes that come during a collect or an entry's flow have to wait until it has ended. Taps
 * on an invitation are followed to the page they open.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests of the invitations on the real page of the board, which lead away from it.</summary>
public sealed class InvitationsTests : HomeTest
{
    /// <summary>
    /// These three are looked up anew at each use, so they follow the current controller after a
    /// trip home and back. They need a board to exist and fail without one.
    /// </summary>
    private static GameController Board => GameService.MainGameContainer.GameController!;
    private static MetaMergeNotificationViewsHandler Invitations => Board.Orders.NotificationViewsHandler!;
    private static TaskList Strip => Board.Orders.TaskList;

    [Test]
    public void TheRoomInvitesWhileItCanBePaidAndAnOfferTakesItsPlace() => AtHome(async () =>
    {
        await GoToBoard();
        Assert.That((Board.MetaMergeNotificationViewsHolder.ThereAreAliveNotifications, Strip.LocalPosition.X), Is.EqualTo((false, 0f)));
        Own(40, Currency.Bucks);
        await Pass(1);
        var decor = Invitations.DecorNotification!;
        // The decor invitation fills its place while the chat's place still shows its empty stand,
        // NoChat.
        Assert.That((Strip.LocalPosition.X, Player.Find("NoChat") != null, Player.Find("NoDecor") != null), Is.EqualTo((2f, true, false)));

        TrialFeatures.StartOffer();
        await Pass(1);
        // The offer does not remove the decor invitation, it only switches its button off, so the
        // same object can return later.
        Assert.That((decor.Button.Object.Active, Invitations.DynamicOfferNotification!.Button.Object.Active), Is.EqualTo((false, true)));
        // The offer ends, starts and ends again with no time to react in between. What counts is
        // the last state, with no offer left over.
        TrialFeatures.EndOffer();
        TrialFeatures.StartOffer();
        TrialFeatures.EndOffer();
        await Pass(1);
        Assert.That((decor.Button.Object.Active, Invitations.DynamicOfferNotification == null, Strip.LocalPosition.X), Is.EqualTo((true, true, 2f)));

        Own(0, Currency.Bucks);
        await Pass(1);
        Assert.That((Invitations.DecorNotification == null, Strip.LocalPosition.X), Is.EqualTo((true, 0f)));
        Own(40, Currency.Bucks);
        await Pass(1);
        await Player.Tap(Player.PlaceOf(Invitations.DecorNotification!.Object));
        await Reach<RoomPage>();
        await Player.See("Pin Task-5-1");
        await GoHome();
        await GoToBoard();
        // After leaving and coming back there is one view in the scene, so the old one has not
        // been left beside the new one.
        Assert.That((Scene.FindAll<MetaMergeNotificationView>().Count(), Strip.LocalPosition.X), Is.EqualTo((1, 2f)));
    });

    [Test]
    public void AfterALookAtALockedRoomItLeadsToTheOneInWork() => AtHome(async () =>
    {
        Own(40, Currency.Bucks);
        // She is taken to a room that is still locked. The invitation must lead to the room with
        // the open task and not to the one last looked at.
        await HouseManager.DoMoveTo(Room.LivingRoom, 0, withGirl: false);
        await Pass(1);
        Assert.That(HouseManager.CurrentRoom.IsUnlocked(), Is.False);
        await GoToBoard();
        await Pass(1);
        await Player.Tap(Player.PlaceOf(Invitations.DecorNotification!.Object));
        await Reach<RoomPage>();
        await Player.See("Pin Task-5-1");
    });

    [Test]
    public void AnInvitationThatAnOrderPaysForWaitsUntilTheStripHasMoved() => AtHome(async () =>
    {
        TrialBoard.Save("c2");
        var order = TrialOrders.Add("c2", TrialOrders.Pays(40, Currency.Bucks));
        await GoToBoard();
        await Player.Collect(order);
        // The badge already counts the room as payable here, so the missing invitation below is
        // held back by the collect and not by missing money.
        await Until(static () => ItemNotificationManager.CurrentRoom.Amount > 0);
        Assert.That(Invitations.DecorNotification, Is.Null);
        await Until(static () => Board.Orders.CurrentCollectingTask == null);
        await Pass(1);
        Assert.That((Invitations.DecorNotification != null, Strip.LocalPosition.X), Is.EqualTo((true, 2f)));
    });

    [Test]
    public void AChangeDuringAnEntrysFlowWaitsThroughEveryMoveUntilTheFlowHasEnded() => AtHome(async () =>
    {
        await GoToBoard();
        await Pass(1);
        // The flow is started without being awaited, so that the money arrives and the strip moves
        // while it is still running.
        Board.Orders.HoldStill(static opening => Wait.Seconds(4, opening)).Forget();
        Own(40, Currency.Bucks);
        var moves = 0;
        Strip.MoveFinished += () => moves++;
        for (var i = 0; i < 2; i++)
        {
            // The count starts from zero in each round, so each waits for the end of a move of its
            // own and not of an earlier one.
            moves = 0;
            Strip.Sort(withAnimation: true).Forget();
            await Until(() => moves > 0);
            // The end of a move alone must not let the invitation in. Money is there, but updates
            // stay barred until the flow is over.
            Assert.That((ItemNotificationManager.CurrentRoom.Amount > 0, Board.Orders.CanBeUpdated, Invitations.DecorNotification == null), Is.EqualTo((true, false, true)));
        }
        await Until(static () => Board.Orders.CanBeUpdated);
        await Pass(1);
        Assert.That((Invitations.DecorNotification != null, Strip.LocalPosition.X), Is.EqualTo((true, 2f)));
    });

    [Test]
    public void AChatInvitationWithNobodyToShowHasNoPictureAndOpensThePhone() => AtHome(async () =>
    {
        // The phone, its episodes and their downloader are set up before the board opens, so the
        // chat has persons to show once there are 15 stars.
        TrialPhone.Install();
        TrialPhone.PlayAhead();
        BackgroundDownloadManager.Get<EpisodesContentDownloader>()!.Init();
        await GoToBoard();
        Own(15, Currency.Stars);
        await Pass(2);
        var chat = Invitations.ChatNotification!;
        // The badge is not told that the episodes are gone, and keeps its count.
        foreach (var person in PersonManager.GetUnlockedPersons())
            PersonEpisodesConfig.GetEpisodes(person).Clear();
        // With no episodes left the list finds nobody, so the person becomes Unknown and no figure
        // is drawn. The tap still opens the phone.
        chat.UpdatePersonsList(updateAnimation: true);
        await Pass(2);
        Assert.That((chat.CurrentChatPerson, chat.AllBelow<SkeletonAnimation>().Count()), Is.EqualTo((Person.Unknown, 0)));
        await Player.Tap(Player.PlaceOf(chat.Object));
        await Reach<PhonePage>();
    });

    [Test]
    public void TheChatShowsWhoeverHasSomethingToTellAndOpensThePhone() => AtHome(async () =>
    {
        TrialPhone.Install();
        TrialPhone.PlayAhead();
        BackgroundDownloadManager.Get<EpisodesContentDownloader>()!.Init();
        await GoToBoard();
        Own(15, Currency.Stars);
        await Pass(2);
        var chat = Invitations.ChatNotification!;
        var seen = new List<Person>();
        // Three looks with a pause of 10 between them show the two persons taking turns, such as
        // Zudo, Troy, Zudo; the first and third are therefore the same.
        for (var i = 0; i < 3; i++)
        {
            seen.Add(chat.CurrentChatPerson);
            // Single also checks that the figure of the person before has been removed.
            Assert.That(chat.AllBelow<SkeletonAnimation>().Single().Data, Is.EqualTo(seen[^1].Config()!.SkeletonData));
            await Pass(10);
        }
        Assert.That((seen[0] != seen[1], seen[0] == seen[2], seen.Contains(Person.Zudo), seen.Contains(Person.Troy)), Is.EqualTo((true, true, true, true)), string.Join(' ', seen));

        // The test waits until Zudo is shown, so that Troy's figure has yet to be made when his
        // data is changed.
        await Until(() => chat.CurrentChatPerson == Person.Zudo);
        Json.Overwrite(Person.Troy.Config()!, """{ "_skeletonData": "" }""");
        // The loss of the stars makes the chat move on to Troy, who is now shown without a figure.
        Own(0, Currency.Stars);
        await Pass(1);
        Assert.That((chat.CurrentChatPerson, chat.AllBelow<SkeletonAnimation>().Count()), Is.EqualTo((Person.Troy, 0)), "one without a figure");
        await Player.Tap(Player.PlaceOf(chat.Object));
        await Reach<PhonePage>();
    });

    [Test]
    public void ARefusedSwitchLeavesNoCurtainForALaterPage() => AtHome(async () =>
    {
        TrialFeatures.StartPicnic();
        await GoToBoard();
        // The event page is pointed at an asset that does not exist, so the switch fails and its
        // error is expected.
        ViewConfig.GetConfig(typeof(EventMergePage))!.With("_assetReference", new AssetReference("Nowhere"));
        ExpectedErrors.Add("Nowhere");
        await Player.Tap(Player.PlaceOf(Strip.Items.OfType<SwitchFieldTaskElement>().Single().Object));
        AdditionalGridEventDataManager.End();
        Assert.That(Strip.Items.OfType<SwitchFieldTaskElement>(), Is.Empty);

        var curtains = 0;
        // Curtains are counted only from here, after the failed switch. One left waiting by it
        // would show itself when the next page opens.
        Fade.ShowStarted += () => curtains++;
        await Page.OpenAsync<EmptyPage>();
        Assert.That(curtains, Is.Zero);

        // The entry is taken from the pool and used outside the strip. Its click must open the
        // merge page with exactly one curtain and leave no text showing on the entry.
        var back = MergePool.Get<SwitchFieldTaskElement>(SwitchFieldTaskElement.PoolKey)!;
        back.Init(isEventField: true);
        await Reach<EmptyPage>();
        back.OnClick();
        await Reach<MergePage>();
        Assert.That((curtains, back.AllBelow<Text>(inactive: false).Count()), Is.EqualTo((1, 0)));
    });

    [Test]
    public void WithMissionsTheirEntriesStandInPlaceOfTheInvitations() => AtHome(async () =>
    {
        // An exit slot with target level 12 puts a go-away card into the strip, whose words are
        // checked below.
        TrialOrders.Generator.CreateSlot(new() { SlotId = "Exit", SlotType = TaskGenerationSystemConfig.SlotType.Exit, Reward = "Level", TargetLevel = 12, PersonsPoolId = "Nobody", Charges = 0 });
        // The fourth mission is an episode that costs stars.
        for (var i = 0; i < 3; i++)
            MissionsDataManager.CompleteCurrentMissionDebug();
        await GoToBoard();
        await Pass(1);
        Assert.That(Strip.Items, Is.All.InstanceOf<TaskListElement>());
        // With the stars the mission can be paid, and the unlocked feature adds the special order;
        // the two entries then stand ahead of the order.
        Own(500, Currency.Stars);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyEventBadge);
        await Until(static () => Strip.Items.OfType<SpecialOrderTaskElement>().Any());
        await Pass(1);
        Assert.That(Strip.Items.Select(static entry => entry.GetType()), Is.EqualTo([typeof(MissionsTaskElement), typeof(SpecialOrderTaskElement), typeof(TaskListElement), typeof(GoAwayTaskListElement)]));
        Assert.That(Board.MetaMergeNotificationViewsHolder.ThereAreAliveNotifications, Is.False);

        var card = (GoAwayTaskListElement)Strip.Items[^1];
        // The state is set by hand to try both wordings: a level reward shows its number and a
        // text, an episode one text alone. Inactive texts are left out.
        card.UpdateState(new() { Reward = "Dance" });
        Assert.That(Words(), Is.EqualTo(["12", Texts.GoAwayTask.ReachLevel]));
        card.UpdateState(new() { Reward = "Episode" });
        Assert.That(Words(), Is.EqualTo([Texts.GoAwayTask.CompleteAnEpisode]));

        // Without stars the missions entry and the go-away card leave the strip. The offer still
        // gets its invitation, so the strip moves to 2, but this time no empty chat stand appears
        // beside it.
        Own(0, Currency.Stars);
        TrialFeatures.StartOffer();
        await Pass(2);
        Assert.That(Strip.Items.Select(static entry => entry.GetType()), Is.EqualTo([typeof(SpecialOrderTaskElement), typeof(TaskListElement)]));
        Assert.That((Strip.LocalPosition.X, Player.Find("NoChat")), Is.EqualTo((2f, (SceneObject?)null)));

        IEnumerable<string> Words() => card.AllBelow<Text>(inactive: false).Select(static text => text.Value);
    }, GameFlowType.Linear);
}
