/*
 * Plays the room page while the content source is stalled, so that the LivingRoom has no view yet.
 * One test lets the content arrive later and expects pins that can be paid for; the other keeps it
 * stalled and expects the board's invitation to end on the main page.
 */
using Lumora.House;

namespace Lumora.Tests;

/// <summary>Tests of the room page over a room that is not on the device yet.</summary>
public sealed class ArrivingRoomTests : RoomPageTest
{
    /// <summary>
    /// Made when the options are first read and then reused, so that repeated reads within a test
    /// get the same content. The teardown sets it to null, which gives the next test its own.
    /// </summary>
    private TrialContent? _content;

    protected override GameOptions Options => (_content ??= new()).Options() with { FirstScene = SplashScreen.Address };

    private static string PartCounter => Scene.FindAll<Text>().Single(static text => text.Name == "PartCount").Value;

    [TearDown]
    public void RemoveContent()
    {
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void ThePageWorksWithoutItAndThePinsComeWithIt() => Run.Play(async () =>
    {
        var source = NotedSource.Install(SourceTrouble.Stalled);
        await Reach<MainPage>();
        RoomManager.Unlock(Room.LivingRoom);
        await HouseManager.DoMoveTo(Room.LivingRoom, 0, withGirl: true);
        TransitionManager.OpenPage<RoomPage>();
        await Reach<RoomPage>();
        await Settle();
        Assert.That((RoomPage.CurrentRoom.RoomView == null, Pins.Count(), PartCounter), Is.EqualTo((true, 0, "1/2")));
        await Player.Tap("NextPart");
        await Settle();
        Assert.That(PartCounter, Is.EqualTo("2/2"));

        // The counter stood at 2/2; once the room has come, the page is back at its first part.
        source.Trouble = SourceTrouble.None;
        await Wait.Until(static () => Pins.Any(), Game.Running);
        await Wait.Seconds(2, Game.Running);
        Assert.That(PartCounter, Is.EqualTo("1/2"));
        Give(100);
        await TapPin(Pins.First()!);
        Assert.That(Wallet.Bucks, Is.LessThan(100));
    }, limit: 100);

    [Test]
    public void TheBoardsInvitationLeadsHomeUntilItHasCome() => Run.Play(async () =>
    {
        NotedSource.Install(SourceTrouble.Stalled);
        await GoToBoard();
        Give(500);
        RoomManager.Unlock(Room.LivingRoom);
        RoomManager.SetCurrent(Room.LivingRoom);
        await Settle();
        await Wait.Seconds(1, Game.Running);
        await Player.Tap(Player.PlaceOf(Scene.FindFirst<Merge.MetaMergeNotificationView>()!.Object));
        await Reach<MainPage>();
    }, limit: 100);
}
