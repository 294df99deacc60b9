/*
 * Splits the opening in two: HideLock moves the house to the room's first part and opens the
 * padlocks, then ShowRoom makes the view and lifts the veil.
 */
namespace Lumora.House;

/// <summary>Plays the opening of a room. Between its two steps the room is unlocked.</summary>
public class RoomUnlockScript : Component
{
    public virtual async Task HideLock(RoomBasis roomBasis)
    {
        var item = BasePage.GetPage<MainPage>()?.Navigation.FindItem(roomBasis.Room);
        item?.UnlockFade(0.3f);
        await HouseManager.DoMoveTo(roomBasis.Room, 0, withGirl: true);
        item?.DoUnlock().Forget();
        await roomBasis.DoHideLocks();
    }

    public virtual async Task ShowRoom(RoomBasis roomBasis)
    {
        // Has to finish first, since Unveil does nothing while RoomView is null.
        await roomBasis.Load();
        HouseManager.DoMoveTo(roomBasis.Room, 0, withGirl: false).Forget();
        HouseManager.DoMoveGirlTo(roomBasis.Room, 0, isNew: true).Forget();
        await roomBasis.Unveil();
    }
}
