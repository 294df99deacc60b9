using Lumora.Online;
using static Lumora.Online.LeaderboardsService;

namespace Lumora.Events;

/// <summary>The cup among the players of a game server.</summary>
internal sealed class ServedCup : ICupKeeper
{
    /// <summary>Then the player hears that there is no connection.</summary>
    private const double Patience = 15;

    public static ServedCup Instance { get; } = new();

    public string? UserId => BackendManager.UserId;

    /// <summary>The list itself is awaited for ever.</summary>
    public async Task<LeaderboardDto?> GetLeaderboard(string id)
    {
        var board = LeaderboardsService.GetLeaderboard(id);
        if (await Task.WhenAny(board, Wait.RealSeconds(Patience, Game.Running)) != board && Game.IsRunning)
            throw new TimeoutException("The server does not answer.");
        return await board;
    }

    public Task<LeaderboardRecordList> GetRecords(string id, int limit) => BackendManager.GetLeaderboardRecords(id, limit);
    public Task Add(string id, int score) => BackendManager.UpdateLeaderboardRecord(id, score);
    public void FetchResults() => MailService.FetchMails();
}
