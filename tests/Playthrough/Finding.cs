using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>Something that must not happen to a player. It ends the run, and keeps a description of the board.</summary>
public sealed class Finding(string message) : Exception(message)
{
    public string Board { get; } = Game.IsRunning && StartupManager.IsInitedOnce ? Describe(GameService.CurrentGameContainer) : "";

    private static string Describe(GameContainer board) => $"""
        {BoardText.Of(board)}
        orders: {string.Join("; ", board.TaskGenerationSystem.DataManager.GetTasks().Select(static order => string.Join(" + ", order.Targets)))}
        waiting: {string.Join(", ", board.TaskRewardsDataManager.Rewards.Select(static reward => $"{reward.TokenType}:{reward.TokenLevel}"))}
        """;
}
