/*
 * Drives a room the way a player does, through taps on pins and option buttons, and reads back
 * what the room shows and what the player owns. OpenRoom leads from the main page into the room.
 * Each tap made through Tap ends in Settle, so the next step finds no popup, blocker or unfinished
 * job in its way.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>The started game, with helpers for working on a room.</summary>
public abstract class RoomPageTest : PlayedGameTest
{
    protected const string Post = "Task-5-1", Sheets = "Task-5-2", Sofa = "Task-5-3", Curtains = "Task-5-4", Cobwebs = "Task-6-1", Counter = "Task-6-2", Wardrobe = "Task-6-3";

    protected static RoomPage Page => BasePage.GetPage<RoomPage>()!;
    protected static RoomView View => RoomPage.CurrentRoom.RoomView!;
    protected static IEnumerable<string?> Pins => Scene.FindAll<RoomObjectPin>().Select(static pin => pin.Id);
    /// <summary>The names of the pictures that the room shows.</summary>
    protected static IEnumerable<string> Looks => View.AllBelow<SpriteRenderer>(false).Select(static picture => picture.Name);
    protected static IEnumerable<string> Gifts => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Select(static gift => $"{gift.TokenType}:{gift.TokenLevel}");
    protected static (int Bucks, int Likes) Wallet => (PlayerDataManager.Bucks, PlayerDataManager.Likes);

    /// <summary>
    /// This sets the balance and does not add to it.
    /// </summary>
    protected static void Give(int bucks) => PlayerDataManager.Set(bucks, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);

    /// <summary>Completes jobs of the hall in the save alone, with the first option.</summary>
    protected static void MarkDone(params string[] tasks) => Array.ForEach(tasks, static task => HouseDataManager.CompleteTask(Room.Hall, task, 0));

    /// <summary>Waits until a page takes touches again, and closes popups on the way.</summary>
    protected async Task Settle()
    {
        // Three calm checks in a row are needed, 0.1 seconds apart, so that a popup which follows
        // shortly after another is still caught. If the second check finds something, calm goes
        // from 1 to -1, the loop raises it to 0, and three more checks follow.
        for (var calm = 0; calm < 3; calm++)
        {
            await Wait.Seconds(0.1, Game.Running);
            if (BasePopup.Top is { } popup)
                Dismiss(popup);
            if (BasePopup.Top != null || BasePage.OpenInProgress || Scene.FindFirst<Blocker>() != null || BasePage.GetPage<RoomPage>() is { IsTaskCompletionInProgress: true })
                calm = -1;
        }

        static void Dismiss(BasePopup popup)
        {
            // A popup that is still opening or already closing is left alone, and a later round
            // looks at it again.
            if (popup.ViewState == ViewState.Opened)
                popup.Close();
        }
    }

    protected async Task OpenRoom(int bucks = 1000)
    {
        await Reach<MainPage>();
        // Popups over the main page have to go first, or they could take the tap on the button.
        await Settle();
        Give(bucks);
        await Player.Tap(Player.PlaceOf(BasePage.GetPage<MainPage>()!.DecorButton.Object));
        await Reach<RoomPage>();
        await Settle();
    }

    protected async Task Tap(Component thing)
    {
        await Player.Tap(Player.PlaceOf(thing.Object));
        await Settle();
    }

    protected Task TapPin(string task) => Tap(View.GetPin(task)!);
    protected Task Try(int option) => Tap(Page.Panel.OptionButtons[option].PreviewButton);

    protected async Task Furnish(string task, int option)
    {
        await TapPin(task);
        await Try(option);
        await Tap(Page.Panel.OptionButtons[option].Button!);
    }
}
