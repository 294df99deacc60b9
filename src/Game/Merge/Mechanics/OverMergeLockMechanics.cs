using Lumora.Data;
using Lumora.Tutorials;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>Keeps a beginner from merging a chain beyond the levels that the orders need, until a certain lesson is done.</summary>
public sealed class OverMergeLockMechanics : BaseMergeMechanic
{
    /// <param name="first">The dragged token.</param>
    public bool IsMergeAvailable(TokenWrapper first) =>
        GameConfig.GameSettings.OverMergeSettings is not { IsOverMergeEnabled: true } settings
        || TutorialController.IsStepCompleted(settings.TutorialWhichDisablesOverMerge)
        || IsMergeAllowed(Game.TaskGenerationSystem.DataManager.GetTasks(), first.TokenData);

    /// <summary>
    /// Whether the token may be merged: only while it is below the highest level that the orders still lack or, if they lack none, below the lowest
    /// that they need.
    /// </summary>
    public bool IsMergeAllowed(List<TaskData> tasks, TokenData mergedTokenData)
    {
        var needed = tasks.SelectMany(static task => task.Targets).Where(target => target.TokenType == mergedTokenData.Type).Select(static target => target.Level).ToList();
        if (needed.Count == 0)
            return true;
        var present = Game.Grid.FindAll(token => token.Type == mergedTokenData.Type).Select(static holder => holder.TokenData.Level);
        return mergedTokenData.Level < needed.Except(present).DefaultIfEmpty(needed.Min()).Max();
    }
}
