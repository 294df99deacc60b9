/*
 * Chooses a move for whatever runs on the empty page: the outfit game comes first, then a move
 * from HouseGamePlay, and plain watching if that returns null. Show opens the page, runs the tour
 * of house stories on it and goes back to the main page.
 */
using Lumora.MiniGames;

namespace Lumora.Playthrough;

/// <summary>The page behind films, scenes and small games. The player watches, or plays the game.</summary>
public sealed class EmptyScreen : KnownScreen<EmptyPage>
{
    public override async Task Show(Tour tour)
    {
        await Page.OpenAsync<EmptyPage>();
        await tour.Picture<EmptyPage>();
        await HouseStoriesTour.Show(tour);
        await Page.OpenAsync<MainPage>();
    }

    protected override Task Play(SensiblePlayer she, EmptyPage view)
    {
        if (!SensiblePlayer.IsHeldUp && Scene.FindFirst<PickOutfitMiniGame>() is { } game && game != null)
            return Dress(she, game);
        return HouseGamePlay.Play(she) ?? she.Watch();
    }

    private static Task Dress(SensiblePlayer she, PickOutfitMiniGame game)
    {
        var panel = game.PickOutfitPanel;
        // The panels are checked from the last step back to the first, so each call makes one move
        // for the stage the game has reached. A game that has vanished counts as success.
        if (game.ConfirmOutfitPanel.IsShowed)
            return she.Do(Deeds.Button, "dressed", 1, () => she.Hand.Tap("Done"), () => game == null || !game.ConfirmOutfitPanel.IsShowed);
        if (!game.IsStarted && !panel.IsShowed)
            return she.Do(Deeds.Button, "dress Nola", 1, SensiblePlayer.TapTheMiddle, () => game == null || game.IsStarted || panel.IsShowed);
        if (!panel.IsShowed || panel.IsBlockerShowed)
            return Wait.RealSeconds(0.3, Game.Running);
        var looks = panel.Items.Where(static look => look is { IsShowed: true, IsAds: false }).ToList();
        // The whim is scaled to an index: 0.5 with four looks picks index 2. Looks that need an ad
        // are already left out.
        return she.Do(Deeds.Button, "a look", 1.5, () => she.Tap(looks[(int)(she.Whim * looks.Count)]), () => game == null || panel.IsBlockerShowed || !panel.IsShowed);
    }
}
