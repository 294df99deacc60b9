using Lumora.MiniGames;

namespace Lumora;

/// <summary>Gives testers tickets for trend videos, and starts the game with any of the videos.</summary>
public static class DebugTrends
{
    private static int _chosen;

    public static string Chosen => Videos.ElementAtOrDefault(_chosen)?.Variation ?? "none";

    private static TikTokPoolConfig.TikTokPoolItem[] Videos => [.. TikTokStorage.PoolConfigs.SelectMany(static pool => pool.CorrectItems).DistinctBy(static video => video.Variation)];

    public static void GainTicket() => TikTokManager.GainTicket(TikTokStorage.Tickets.ToArray().Random()!.ID);
    public static void ChooseNext() => _chosen = (_chosen + 1) % Math.Max(1, Videos.Length);

    /// <summary>Starts the trend game with two videos: the chosen one is the correct answer, and the next one in the list is wrong.</summary>
    public static void Play()
    {
        TikTokChoiceModel[] choices = [.. Videos.Concat(Videos).Skip(_chosen).Take(2).Select(static (video, i) =>
            new TikTokChoiceModel(video, TikTokStorage.FindAnimationConfig(video.TrendAnimKey, video.Variation)!, isCorrect: i == 0))];
        var trends = TikTokStorage.FakeTrends.Take(2).Select(static label => new TikTokTrendData(label, IsCorrect: false)).Append(new(choices[0].Trend, IsCorrect: true));
        TikTokGameController.RunLevel(new(TikTokStorage.Tickets[0], [.. trends], choices), unload: false);
    }
}
