using System.Net;
using Lumora.Online;
using static Lumora.Online.LeaderboardsService;

namespace Lumora.Events;

/// <summary>Stores the cup's scores on the game server, where players compete with each other.</summary>
internal sealed class ServedCup : ICupKeeper
{
    /// <summary>How long to wait for an answer of the server before the player is told that there is no connection, in seconds.</summary>
    private const double Patience = 10;

    public static ServedCup Instance { get; } = new();

    public string? UserId => BackendManager.UserId;

    /// <summary>
    /// Returns the leaderboard of that id. Logs in first, because the server sends its leaderboards only then. Throws when they take too long.
    /// </summary>
    public async Task<LeaderboardDto?> GetLeaderboard(string id)
    {
        await BackendManager.TryAuthAsync(fetchCloudData: false);
        if (!BackendManager.Authenticated)
            throw new TimeoutException("The server does not answer.");
        var board = LeaderboardsService.GetLeaderboard(id);
        if (await Task.WhenAny(board, Wait.RealSeconds(Patience, Game.Running)) != board && Game.IsRunning)
            throw new TimeoutException("The server does not answer.");
        return await board;
    }

    public Task<LeaderboardRecordList> GetRecords(string id, int limit) => BackendManager.GetLeaderboardRecords(id, limit);
    public Task Add(string id, int score, string? write) => BackendManager.UpdateLeaderboardRecord(id, score, write);

    public async Task<bool> Withdraw(string id, string write)
    {
        try
        {
            await BackendManager.UpdateLeaderboardRecord(id, 0, write);
            return true;
        }
        catch (HttpRequestException e) when (e.StatusCode == HttpStatusCode.Conflict)
        {
            return false;
        }
    }

    public void FetchResults() => MailService.FetchMails();
}
