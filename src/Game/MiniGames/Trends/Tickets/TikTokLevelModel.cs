namespace Lumora.MiniGames;

/// <summary>One question: which of two videos fits one of these trends?</summary>
/// <param name="Trends">In the order of the labels.</param>
/// <param name="Choices">In the order of the cards: one is right, the other fits none of the trends.</param>
public sealed record TikTokLevelModel(TikTokTicket Ticket, TikTokTrendData[] Trends, TikTokChoiceModel[] Choices);

public readonly record struct TikTokTrendData(string Label, bool IsCorrect);

public sealed class TikTokChoiceModel(TikTokPoolConfig.TikTokPoolItem item, TikTokAnimationConfig.TikTokTrendVariation video, bool isCorrect)
{
    /// <inheritdoc cref="TikTokPoolConfig.TikTokPoolItem.Id"/>
    public string Id => item.Id;
    public string Trend => item.Trend;
    /// <summary>Also the address of its icon and its sound, below their folders.</summary>
    public string Animation => video.Animation;
    public IReadOnlyList<string> SkeletonTags => video.UsedSkeletons;
    public IReadOnlyList<string> UsedSkins => video.UsedSkins;
    public bool IsCorrect => isCorrect;
}
