/*
 * Prepares a far advanced game with the album's contents unlocked, then opens the album and taps
 * through its tabs while frames are recorded. Preparation, opening and tabs run in separate calls
 * of Play, and figures are printed right after the Play that they describe. The order matters, as
 * the first opening can be timed only once per launch.
 */
using Engine;
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Playthrough;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Times the first opening of the album in a launch, with every thing in it, and each of its tabs.</summary>
internal static class AlbumOpening
{
    public static void Run()
    {
        using var game = new TimedGame(seed: 1, static folder => SavedHouse.Write(folder, current: Room.Rooftop));
        game.Play(SensiblePlayer.Look);
        game.Play(async () =>
        {
            FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Collections, forced: true);
            // Adds levels 1 to the highest of each type, and UnionWith leaves those already
            // unlocked as they are.
            foreach (var (type, levels) in GameService.MainGameContainer.MergeDataManager.UnlockedTokens)
                levels.UnionWith(Enumerable.Range(1, TokensConfig.GetMaxLevel(type)));
            CollectionsDataManager.MigrateUnlockedTokens();
            await game.She.PlayUntil(static () => SensiblePlayer.Facing is MainPage);
            // The icons must be there before the popup opens, or the figures would include waiting
            // for them.
            await SensiblePlayer.Await("The album's icons do not come", CollectionsDataManager.IsAvailable);
            await Wait.RealSeconds(10, Game.Running);
        });
        game.Play(async () =>
        {
            BasePopup.Open<CollectionsPopup>();
            await SensiblePlayer.Await("The album does not open", static () => SensiblePlayer.Facing is CollectionsPopup);
            await Wait.RealSeconds(2, Game.Running);
        });
        Figures.Heading("The album's first opening");
        Figures.Frames("A frame, ms", game.Frames, 33);
        game.Play(async () =>
        {
            var things = BasePopup.Get<CollectionsPopup>()!.AllBelow<CollectionCategoryButton>()[1];
            await game.She.Tap(things);
            await Wait.RealSeconds(2, Game.Running);
            // The copy fixes the list of tabs before the first tap, so a change of the collection
            // cannot disturb the loop.
            foreach (var tab in things.TabButtons.ToArray())
            {
                await game.She.Tap(tab);
                await Wait.RealSeconds(1, Game.Running);
            }
        });
        Figures.Frames("A frame of its other tabs, ms", game.Frames, 33);
    }
}
