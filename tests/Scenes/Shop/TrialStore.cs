/*
 * Finds the store's dialog in the scene and taps its confirm or cancel button through Answer.
 */
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>Answers the store's dialog as soon as it appears.</summary>
public static class TrialStore
{
    public static StoreDialog? Dialog => Scene.FindFirst<StoreDialog>();

    public static Task Buy(Player player) => Answer(player, "Sheet/Confirm");
    public static Task Cancel(Player player) => Answer(player, "Sheet/Cancel");

    private static async Task Answer(Player player, string button)
    {
        await player.See(button);
        // Ends 0.1 real seconds after the dialog's DeafSeconds, so the tap comes later than that
        // time.
        await Wait.RealSeconds(StoreDialog.DeafSeconds + 0.1, Game.Running);
        await player.Tap(button);
    }
}
