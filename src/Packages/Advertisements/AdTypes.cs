namespace Velmoran.Services;

[Flags]
public enum AdTypes { None = 0, Interstitial = 1, Banner = 2, RewardedVideo = 4, NonSkippableVideo = 8 }

public static class AdTypesExtensions
{
    /// <summary>Whether the two sets have a kind in common.</summary>
    public static bool Contains(this AdTypes target, AdTypes value) => (target & value) != 0;
}
