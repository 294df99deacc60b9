using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>Shows a league's picture in a popup. It is loaded before the popup opens, and released when the popup has closed.</summary>
internal static class LeaguePicture
{
    extension(Image image)
    {
        public async Task ShowLeague(LeagueType league) => image.Sprite = await ChampionsCupEventSpritesStorage.GetLeagueSprite(league);

        public void HideLeague()
        {
            image.Sprite = null;
            ChampionsCupEventSpritesStorage.UnloadCurrentLeagueSprite();
        }
    }
}
