using Lumora.Data;
using static Lumora.Online.GameServerClient;

namespace Lumora.Online;

// Requests for leaderboards, mail and the account. Requests for lists and claims log their errors and return null; the others throw.
public sealed partial class BackendManager
{
    public static Task<LeaderboardsService.LeaderboardsDto?> GetLeaderboards() => GetAsync<LeaderboardsService.LeaderboardsDto>("leaderboards/list");
    public static Task<MailService.MailDto[]?> GetMails() => GetAsync<MailService.MailDto[]>("mails/list");
    public static Task ClaimMail(string mailId) => PutAsync($"mails/{Segment(mailId)}/claimed");

    /// <summary>Returns the rows of a leaderboard around the player's own, the best first.</summary>
    public static Task<LeaderboardRecordList> GetLeaderboardRecords(string leaderboardId, int limit) =>
        Call<LeaderboardRecordList>(new(HttpMethod.Get, $"leaderboards/{Segment(leaderboardId)}/records?limit={limit}"));

    /// <summary>Adds an amount to the player's score on a leaderboard.</summary>
    /// <param name="write">A unique id for this gain. If the gain is sent again, it has to have the same id, and counts once.</param>
    public static Task UpdateLeaderboardRecord(string leaderboardId, int score, string? write = null) =>
        Call<Unread>(new(HttpMethod.Post, $"leaderboards/{Segment(leaderboardId)}/records", new { score, write }));

    public static Task UpdateAccount(string displayName) => Call<Unread>(new(HttpMethod.Put, "account", new { username = DeviceId, display_name = displayName }));

    /// <summary>
    /// Sends the player's name to the server, unless the server has it already. Never throws: a name that
    /// could not be sent is sent after the next login.
    /// </summary>
    public static async Task SendDisplayName()
    {
        if (!Authenticated || PlayerDataManager.Name is not { Length: > 0 } name || Instance.Data.SentName == $"{UserId} {name}")
            return;
        try
        {
            await UpdateAccount(name);
            Instance.Data.SentName = $"{UserId} {name}";
            Instance.Save();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Warning($"[Backend] The name is sent later: {e.Message}");
        }
    }

    private static Task<T?> GetAsync<T>(string source) where T : class => TryCall<T>(new(HttpMethod.Get, source, IsPatient: true));
    private static Task PutAsync(string source) => TryCall<Unread>(new(HttpMethod.Put, source, IsPatient: true));

    private static async Task<T?> TryCall<T>(Request request) where T : class
    {
        try
        {
            var answer = await Call<T>(request);
            Failing.Remove(request.Path);
            return answer;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            if (Failing.Add(request.Path))
                Log.Error($"[Backend] {e.Message}");
            return null;
        }
    }

    // Addresses read one or two dots as a step along the path, even if they are escaped. Such an id is replaced by another text.
    private static string Segment(string id) => id is "." or ".." ? "%252E" : Uri.EscapeDataString(id);
}
