using Lumora.Online;
using static Lumora.Online.LeaderboardsService;

namespace Lumora.Events;

/// <summary>The score keeper, which stores the scores of the cup. It is the game server or, when there is none, the game itself.</summary>
internal interface ICupKeeper
{
    static ICupKeeper Current => BackendManager.HasServer ? ServedCup.Instance : TownCup.Instance;

    /// <summary>The id under which the player's score is stored.</summary>
    string? UserId { get; }

    /// <summary>Returns the leaderboard with the given id, or null when there is none.</summary>
    Task<LeaderboardDto?> GetLeaderboard(string id);
    /// <summary>Returns the rows of the leaderboard around the player's own, the best first.</summary>
    Task<LeaderboardRecordList> GetRecords(string id, int limit);
    /// <summary>Adds cups to the player's score. The first call in a season, even with 0 cups, joins the player to that season.</summary>
    /// <param name="write">A unique id for this gain, so that it counts once even if it is sent again.</param>
    Task Add(string id, int score, string? write = null);
    /// <summary>Cancels won cups that were sent but not confirmed. If they have not been counted by now, they never will be.</summary>
    /// <returns>True when the gain is cancelled, false when it has been counted.</returns>
    Task<bool> Withdraw(string id, string write);
    /// <summary>Loads the results of past seasons.</summary>
    void FetchResults();
}
