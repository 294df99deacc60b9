namespace Lumora.MiniGames;

/// <summary>The videos of one trend, and what each of them needs.</summary>
public sealed class TikTokAnimationConfig
{
    [Stored] private string _trend = "";
    [Stored] private TikTokTrendVariation[] _variations = [];

    public string Trend => _trend;
    public IReadOnlyList<TikTokTrendVariation> Variations => _variations;

    public sealed class TikTokTrendVariation
    {
        [Stored] private string _animation = "";
        [Stored] private string[] _usedSkeletons = [], _usedSkins = [];

        /// <summary>The name of the video's clip, which is also that of its icon and its sound.</summary>
        public string Animation => _animation;
        public IReadOnlyList<string> UsedSkeletons => _usedSkeletons;
        public IReadOnlyList<string> UsedSkins => _usedSkins;
    }
}
