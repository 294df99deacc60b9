using Lumora.Online;
using static Lumora.Online.LeaderboardsService;

namespace Lumora.Events;

/// <summary>Who keeps the cup's scores: the game server or, where the game has none, the town.</summary>
internal interface ICupKeeper
{
    static ICupKeeper Current => BackendManager.HasServer ? ServedCup.Instance : TownCup.Instance;

    /// <summary>How it calls the player.</summary>
    string? UserId { get; }

    /// <summary>Null when there is none of that name.</summary>
    Task<LeaderboardDto?> GetLeaderboard(string id);
    /// <summary>Best first, around the player's own.</summary>
    Task<LeaderboardRecordList> GetRecords(string id, int limit);
    /// <summary>A gain of 0 enters her.</summary>
    /// <param name="write">Names this gain, so that it can be sent again and counts once.</param>
    Task Add(string id, int score, string? write = null);
    /// <summary>For a gain whose answer was lost: unless it counts already, it never will.</summary>
    /// <returns>False when it counts.</returns>
    Task<bool> Withdraw(string id, string write);
    /// <summary>Asks for the results of seasons that are over.</summary>
    void FetchResults();
}
