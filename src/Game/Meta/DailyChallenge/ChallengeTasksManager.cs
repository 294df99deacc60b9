using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Reports what counts for the tasks of a daily challenge. A task's id is also the key of its caption.</summary>
public static class ChallengeTasksManager
{
    public const string MergeItems = "Popup/DailyChallenge/MergeItems";
    public const string CompleteTasks = "Popup/DailyChallenge/CompleteTasks";
    public const string SpendGems = "Popup/DailyChallenge/Spend";

    /// <param name="count">Called with the task's id and the number to add. A payment in gems comes as one call.</param>
    public static void SubscribeOnTasks(Action<string, int> count)
    {
        TasksMechanics.TaskCompletedStatic += _ => CountOnMainBoard(CompleteTasks);
        MergeGrid.StaticMerged += (_, _) => CountOnMainBoard(MergeItems);
        PlayerDataManager.CurrencySpent += spend =>
        {
            if (spend.Currency == Currency.Gems)
                count(SpendGems, spend.Amount);
        };

        void CountOnMainBoard(string id)
        {
            if (GameService.CurrentGameContainer.IsMain)
                count(id, 1);
        }
    }
}
