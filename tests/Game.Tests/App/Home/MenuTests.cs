/*
 * Checks which buttons the home screen shows in each game flow, how they move when one appears or
 * goes, and where taps on them lead. It also covers the popups for new contacts and outfits, and
 * the bar that moves between rooms. Tests change the saved state first and often call Reopen,
 * because the page takes up many of these changes when it opens. Positions and widths are compared
 * after waits long enough for the movement to end, or deliberately in the middle of it.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class MenuTests : HomeTest
{
    private static HouseNavigationItem Item(Room room) => Home.Navigation.FindItem(room)!;

    /// <summary>
    /// The names must stand in the same order as in the array inside the test, because the two
    /// sequences are compared element by element.
    /// </summary>
    [TestCase(GameFlowType.Default, "Play DecorButton ChatButton RoomsBar Settings")]
    [TestCase(GameFlowType.Linear, "Play MissionsButton NextMissionButton Settings")]
    [TestCase(GameFlowType.Mergeless, "Play NextMissionButton Settings")]
    public void EachFlowHasItsButtons(GameFlowType flow, string shown) => AtHome(async () =>
    {
        await Pass(0.5);
        string[] all = ["Play", "DecorButton", "ChatButton", "RoomsBar", "MissionsButton", "SpecialOrderButton", "NextMissionButton", "Settings"];
        Assert.That(all.Where(name => Player.Find(name) != null), Is.EqualTo(shown.Split(' ')));
    }, flow);

    [Test]
    public void ANewButtonAppearsInItsPlaceWhileTheOthersMoveAside() => AtHome(async () =>
    {
        MenuButton[] row = [Home.DecorButton, Home.LookButton, Home.TikTokButton, Home.CollectionButton, Home.ChatButton];
        Unlock(FeatureNames.Look, FeatureNames.TikTok);
        await Reopen();
        Home.CollectionButton.SetLocked(false, withAnimation: true);
        Home.RecalculateButtonsPositions(withAnimation: true);
        // Buttons stand 3.05 apart around zero. The four old ones still hold their places for a
        // row of four, from -4.575 to 4.575, while the new one is already at 3.05, its place in a
        // row of five. After 0.3 seconds the others have moved out to -6.1, -3.05, 0 and 6.1.
        Assert.That(row.Select(static button => button.LocalPosition.X), Is.EqualTo((float[])[-4.575f, -1.525f, 1.525f, 3.05f, 4.575f]).Within(0.001));
        await Pass(0.3);
        Assert.That(row.Select(static button => button.LocalPosition.X), Is.EqualTo((float[])[-6.1f, -3.05f, 0, 3.05f, 6.1f]).Within(0.001));

        // A button being locked stays active while it disappears: it is still there after 0.2
        // seconds and gone after 0.3.
        Home.LookButton.SetLocked(true, withAnimation: true);
        await Pass(0.2);
        Assert.That(Home.LookButton.Object.Active);
        await Pass(0.1);
        Assert.That(Home.LookButton.Object.Active, Is.False);
    });

    [Test]
    public void WithoutATicketTrendsLeadsToTheRoom() => AtHome(async () =>
    {
        Unlock(FeatureNames.TikTok);
        await Reopen();
        await Player.Tap("TrendsButton");
        await Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened or ViewState.Open });
        await Pass(2);
        // No ticket is gained in this test, so the popup's play button must lead to the room page.
        await Player.Tap(Player.PlaceOf(((FlowPopup)BasePopup.Top!).ButtonPlay.Object));
        await Reach<RoomPage>();
    });

    [Test]
    public void ANewContactPopsUpOnceAndCountsAlsoWhenItIsTappedAway() => AtHome(async () =>
    {
        var shown = 0;
        ChatMenuButton.NewContactShowed += () => shown++;
        Person.Troy.Unlock();
        await Reopen();
        await Player.See("NewContact");
        await Pass(0.4);
        // The tap comes while the contact is still on show. It must open the phone and also count
        // the contact as shown, so the next visit home brings nothing.
        await Player.Tap("ChatButton");
        Assert.That(shown, Is.EqualTo(1));
        await Reach<PhonePage>();
        await GoHome();
        await Pass(0.3);
        Assert.That(Player.Find("NewContact"), Is.Null);
    });

    [TestCase(true)]
    [TestCase(false)]
    public void AnOutfitOfAStoryPopsUpWhenTheSalonIsOpen(bool isOpen) => AtHome(async () =>
    {
        Unlock(isOpen ? FeatureNames.Look : FeatureNames.Default);
        await Scenes.TrialStory.Hold();
        // The outfit is bought while the story is held open, so the popup is owed on the next
        // visit home. It appears there only if Look was unlocked.
        SkinDataManager.Purchase(SkinManager.SetData("Duck")!, Online.SourceType.Free);
        StoryManager.ExitFromEpisode();
        await Reach<PhonePage>();
        await GoHome();
        await Pass(0.5);
        Assert.That(Home.GetBelow<NewSkinView>()!.Object.ActiveSelf, Is.EqualTo(isOpen));
    });

    [Test]
    public void OnlyNeighboursLeadThroughTheRoomsAndTheBarFollows() => AtHome(async () =>
    {
        Room[] rooms = [.. RoomManager.RoomConfigs.Select(static config => config.Room)];
        // The third room is two steps from the first, so this tap must not go there. The drag that
        // follows shifts the bar alone: the current room stays, and the bar comes back to centre
        // on it.
        await Player.Tap(Player.PlaceOf(Item(rooms[2]).Object));
        await Player.Drag(0.3, Player.PlaceOf(Item(rooms[2]).Object), Player.PlaceOf(Item(rooms[0]).Object));
        await Pass(0.6);
        Assert.That((HouseManager.CurrentRoom, Item(rooms[0]).Width), Is.EqualTo((rooms[0], 3.15f)));
        Assert.That(Item(rooms[0]).Position.X, Is.Zero.Within(0.001));

        await Player.Tap(Player.PlaceOf(Item(rooms[1]).Object));
        await Until(() => HouseManager.CurrentRoom == rooms[1]);
        await Pass(0.6);
        Assert.That(Item(rooms[1]).Position.X, Is.Zero.Within(0.001));
        // The second room is still locked although it is being visited, so it does not grow to
        // 3.15, and the first shrinks back once it is left.
        Assert.That(rooms.Select(static room => Item(room).Width), Is.All.EqualTo(2.64f), "a locked room stays small");
        // HideValue is 0.2 times the distance from the current room, with a sign for the side.
        // With the second room current, the first four give -0.2, 0, 0.2 and 0.4.
        Assert.That(rooms[..4].Select(static room => Item(room).HideValue), Is.EqualTo((float[])[-0.2f, 0, 0.2f, 0.4f]).Within(0.001));
    });

    [Test]
    public void ACompletedRoomOpensTheNextOneAtTheNextOpening() => AtHome(async () =>
    {
        RoomManager.CompleteRoom(Room.Hall);
        var unlocked = false;
        // Attached after CompleteRoom, so the flag can be set only by an unlock that comes later,
        // here during the reopening.
        RoomManager.RoomUnlocked += _ => unlocked = true;
        await Reopen();
        await Until(() => unlocked);
        await Pass(1);
        var item = Item(Room.LivingRoom);
        Assert.That((RoomManager.CurrentRoom, item.IsUnlocked, item.Width), Is.EqualTo((Room.LivingRoom, true, 3.15f)));
        Assert.That(item.Position.X, Is.Zero.Within(0.001));
    });

    [Test]
    public void TheDecorButtonWaitsForARoomThatIsNotHereAndLeavesALockedOne() => AtHome(async () =>
    {
        // Loading stalls from here on, so the rooftop counts as unlocked but its content does not
        // arrive. The tap must then change neither the page nor the room.
        Addressables.Source = new TrialSource(Addressables.Source) { Trouble = SourceTrouble.Stalled };
        RoomManager.Unlock(Room.Rooftop);
        await HouseManager.DoMoveTo(Room.Rooftop, 0, withGirl: true);
        await Player.Tap("DecorButton");
        await Pass(1);
        Assert.That((BasePage.TopPage, HouseManager.CurrentRoom), Is.EqualTo((Home, Room.Rooftop)));
        // The kitchen was not unlocked here, so there is nothing to wait for: the same button goes
        // to the hall and opens the room page there.
        await HouseManager.DoMoveTo(Room.Kitchen, 0, withGirl: true);
        await Player.Tap("DecorButton");
        await Reach<RoomPage>();
        Assert.That(HouseManager.CurrentRoom, Is.EqualTo(Room.Hall));
    });

    [Test]
    public void TheRoomsBarWaitsForItsLesson() => AtHome(async () =>
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Navigation);
        await Reopen();
        Assert.That(Player.Find("RoomsBar"), Is.Null);
    });
}
