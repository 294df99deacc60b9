namespace Lumora.MiniGames;

/// <summary>A question of the trend game: which of two videos fits one of the trends?</summary>
/// <param name="Ticket">The ticket with which the player pays.</param>
/// <param name="Trends">The trends in the order of their labels.</param>
/// <param name="Choices">The videos in the order of their cards. One is right, and the other fits none of the trends.</param>
public sealed record TikTokLevelModel(TikTokTicket Ticket, TikTokTrendData[] Trends, TikTokChoiceModel[] Choices);

public readonly record struct TikTokTrendData(string Label, bool IsCorrect);

public sealed class TikTokChoiceModel(TikTokPoolConfig.TikTokPoolItem item, TikTokAnimationConfig.TikTokTrendVariation video, bool isCorrect)
{
    /// <summary>The id of the video in saves and reports.</summary>
    public string Id => item.Id;
    public string Trend => item.Trend;
    /// <summary>The name of the video's clip. It is also the address of the icon and of the sound, below their folders.</summary>
    public string Animation => video.Animation;
    public IReadOnlyList<string> SkeletonTags => video.UsedSkeletons;
    public IReadOnlyList<string> UsedSkins => video.UsedSkins;
    public bool IsCorrect => isCorrect;
}
