using Engine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Playthrough;
using Lumora.Shop;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Times the first opening of the shop in a launch, with all of its categories.</summary>
internal static class ShopOpening
{
    /// <param name="onBoard">Whether the player goes to the board at once, so that the main page has no time to get the shop ready.</param>
    public static void Run(bool onBoard)
    {
        using var game = new TimedGame(seed: 1, static folder => SavedHouse.Write(folder, current: Room.Rooftop));
        game.Play(SensiblePlayer.Look);
        game.Play(async () =>
        {
            ShopScreen.UnlockAll();
            await game.She.PlayUntil(static () => SensiblePlayer.Facing is MainPage);
            await BasePage.GetPage<MainPage>()!.ShowMainTopBar();
            if (onBoard)
            {
                await game.She.Follow(BasePage.GetPage<MainPage>()!.PlayButton);
                await game.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
            }
            await Wait.RealSeconds(10, Game.Running);
        });
        game.Play(async () =>
        {
            await ShopScreen.Enter(game.She);
            await SensiblePlayer.Await("The shop does not open", static () => SensiblePlayer.Facing is ShopPopup);
            await Wait.RealSeconds(2, Game.Running);
        });
        Figures.Heading($"The shop's first opening, {(onBoard ? "on the board" : "on the main page")}");
        Figures.Frames("A frame, ms", game.Frames, 33);
    }
}
