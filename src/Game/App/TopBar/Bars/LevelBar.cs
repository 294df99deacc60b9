using Lumora.Data;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The player's level, and the likes that make it.</summary>
public sealed class LevelBar : BaseLevelBar
{
    public override int CurrencyValue => PlayerDataManager.Likes;

    protected override int Level => PlayerDataManager.Level;
    protected override float LevelProgress => PlayerDataManager.LevelProgress;
    /// <summary>None at the last level.</summary>
    private static int? NextLevelAt => GameConfig.LevelsConfig.Levels.ElementAtOrDefault(PlayerDataManager.Level)?.RequiredLikes;

    protected override string FxName => ConstantsConfig.IsLinearFlow ? Effects.Other.FlightExp : Effects.Other.FlightFollowers;
    protected override bool UseUniversalTrail => false;
    protected override bool AnswersTap => CanBeClicked && HouseDataManager.CompletedRooms > 0 && BasePage.TopPage is not TikTokPage;

    protected override string UpdateText(float value)
    {
        var reached = base.UpdateText(value);
        if (NextLevelAt is not { } next)
            return reached;
        // Rounded, the last likes before a level would look like enough.
        return value < next && reached == next.ToFollowersString() ? $"{value:0}/{next}" : $"{reached}/{next.ToFollowersString()}";
    }

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0) =>
        TutorialController.IsFollowersBarAvailable ? base.DoShow(layer, delay) : Task.CompletedTask;
}
