namespace Velmoran.Services;

[Flags]
public enum AdTypes { None = 0, Interstitial = 1, Banner = 2, RewardedVideo = 4, NonSkippableVideo = 8 }

public static class AdTypesExtensions
{
    /// <summary>The two have at least one kind in common.</summary>
    public static bool Contains(this AdTypes target, AdTypes value) => (target & value) != 0;
}
