/*
 * Opens the hall's loot box with a copy of its configured drop, lets Play give the first tap, and
 * pictures the box once it waits for a tap again.
 */
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class RoomBoxScreen : KnownScreen<LootBoxPopup>
{
    public override async Task Show(Tour tour)
    {
        await tour.OpenPopup<LootBoxPopup>(param: new LootBoxPopup.LootBoxPopupParam { Drop = [.. TokensConfig.FindCustomRoomBox("HallBox")!.Drop], RewardBoxStartPosition = new(6, 10, 0) });
        await Play(tour.She, BasePopup.Get<LootBoxPopup>()!);
        await SensiblePlayer.Await("The box does not open", static () => BasePopup.Top is LootBoxPopup { WaitsForTap: true });
        await tour.Picture<LootBoxPopup>("open");
    }

    // The tap is low on the screen, where none of the box's things lies.
    protected override async Task Play(SensiblePlayer she, LootBoxPopup view)
    {
        // The wait also ends if the box is no longer faced, which is why WaitsForTap is checked
        // again before the tap.
        await SensiblePlayer.Await("The box takes no tap", () => view.WaitsForTap || SensiblePlayer.Facing != view);
        if (view.WaitsForTap)
            await she.Do(Deeds.Button, "the room's box", 1, () => she.Hand.Tap(new Vector2(Screen.Width / 2f, Screen.Height * 0.3f)), () => !view.WaitsForTap);
    }
}
