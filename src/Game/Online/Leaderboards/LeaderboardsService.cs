namespace Lumora.Online;

/// <summary>The leaderboards that the game server has, which are loaded once in each launch. Fields have the names that the server uses.</summary>
public static class LeaderboardsService
{
    public sealed class LeaderboardsDto
    {
        public LeaderboardDto?[]? leaderboards;
    }

    public sealed class LeaderboardDto
    {
        public string? id, name;
        public LeaderboardResetDto? reset;
        public DivisionSettings[]? settings;
        /// <summary>The start of the leaderboard's first season, in the format of ISO 8601.</summary>
        public string? start_time;
        /// <summary>The end of the leaderboard, in the format of ISO 8601. Empty when it has none.</summary>
        public string? end_time;
    }

    public sealed class LeaderboardResetDto
    {
        public bool Promotions, ResetScore, Shuffle;
        /// <summary>When the seasons of the leaderboard end, in cron notation.</summary>
        public string? Schedule;
    }

    public sealed class DivisionSettings
    {
        public DivisionsCapacitySettings? Divisions;
        public int PromoteNumber, RewardTopN;
    }

    public sealed class DivisionsCapacitySettings
    {
        public int Number, PlayersNumber;
    }

    private const int SecondsBetweenTries = 5;

    public static LeaderboardsDto? Data { get; set; }

    public static void Init() => BackendManager.WhenAuthenticated(static () => Load().Forget());

    /// <summary>Returns the leaderboard of the given name. Waits until the list has been loaded, which never happens without a server.</summary>
    public static async Task<LeaderboardDto?> GetLeaderboard(string leaderboardId)
    {
        if (Data is null)
            await Wait.Until(static () => Data is not null, Game.Running);
        return Data!.leaderboards?.FirstOrDefault(board => board?.name == leaderboardId);
    }

    private static async Task Load()
    {
        while ((Data ??= await BackendManager.GetLeaderboards()) is null)
            await Wait.Seconds(SecondsBetweenTries, Game.Running);
    }
}
