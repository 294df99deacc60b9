/*
 * Feeds the player's level, likes and progress to the base level counter, whose DoShow it calls
 * only once the tutorial has made the bar available.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The player's level, and the likes towards the next one.</summary>
public sealed class LevelBar : BaseLevelBar
{
    public override int CurrencyValue => PlayerDataManager.Likes;

    protected override int Level => PlayerDataManager.Level;
    protected override float LevelProgress => PlayerDataManager.LevelProgress;

    protected override string FxName => ConstantsConfig.IsLinearFlow ? Effects.Other.FlightExp : Effects.Other.FlightFollowers;
    protected override bool UseUniversalTrail => false;
    /// <summary>
    /// A tap needs at least one completed room, so the bar stays inert while CompletedRooms is 0.
    /// </summary>
    protected override bool AnswersTap => CanBeClicked && HouseDataManager.CompletedRooms > 0 && BasePage.TopPage is not TikTokPage;

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0) =>
        TutorialController.IsFollowersBarAvailable ? base.DoShow(layer, delay) : Task.CompletedTask;
}
