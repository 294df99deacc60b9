using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>The boat that a popup shows. It is there when the popup opens, and lets go of its memory when that has closed.</summary>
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
