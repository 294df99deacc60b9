namespace Lumora.Meta;

/// <summary>One task of the day's challenge, with how far it has come.</summary>
public sealed class DailyChallengeTaskView : ListElement
{
    [Stored] private Text _progressText = null!;

    /// <param name="animated">Stays for a second, as the line over the board.</param>
    public Task Init(string taskId, bool animated)
    {
        _progressText.Value = $"{DailyChallengeDataManager.GetTaskCompletedAmount(taskId)}/{DailyChallengeDataManager.CurrentChallenge!.Tasks[taskId].Amount}";
        return Wait.Seconds(animated ? 1 : 0, Alive);
    }
}
