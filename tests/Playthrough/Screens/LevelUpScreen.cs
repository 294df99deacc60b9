/*
 * Sets the likes to what the current level requires, then shows the level-up and pictures it. The
 * player claims the reward, which must close the popup.
 */
using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class LevelUpScreen : KnownScreen<LevelUpPopup>
{
    public override Task Show(Tour tour)
    {
        PlayerDataManager.Likes = GameConfig.LevelsConfig.Levels[PlayerDataManager.Level].RequiredLikes;
        // Not awaited, so that the picture can be taken while the level-up is still running.
        LevelManager.ShowLevelUp().Forget();
        return tour.Picture<LevelUpPopup>();
    }

    protected override Task Play(SensiblePlayer she, LevelUpPopup view) => she.Do(Deeds.Level, $"{view.ViewParam.Level}", 2, () => she.Tap(view.ClaimButton), () => SensiblePlayer.Facing != view);
}
