/*
 * Makes a rating prompt due in a room, then finishes a task or unlocks the next room.
 */
using Lumora.Data;
using Lumora.House;

namespace Lumora.Tests;

public class RatingInARoomTests : RoomPageTest
{
    [Test]
    public void ADuePromptFollowsATaskAndComesBeforeTheNextRoom([Values] bool isNextRoom) => Run.Play(async () =>
    {
        await OpenRoom();
        RateUsDataManager.RunTrigger("Moment");
        // Not awaited yet, because the step ends only after the popup that interrupts it is
        // answered.
        var step = isNextRoom ? RoomManager.UnlockNextRoom() : TapPin(Post);
        await Wait.Until(static () => BasePopup.Top is RateUsPopup { ViewState: ViewState.Opened }, Game.Running);
        await Player.Tap("Rate");
        await step;
        Assert.That(RateUsDataManager.IsRateUsConfirmed);
    });
}
