using Velmoran.Services;

namespace Lumora.Online;

/// <summary>The SDK knows no skipping: a video that was left early has failed.</summary>
public sealed class PellkitRewardedVideo(string defaultPlacement) : IRewardedVideoProvider
{
    public bool IsAvailable => IsAvailablePlacement(defaultPlacement);

    public bool IsAvailablePlacement(string placement) => Pellkit.isRewardedAvailable(placement);

    public void Show(Action? completed, Action? skipped, Action? failed, string? placement)
    {
        Log.Warning($"[Analytics] Show RewardedVideo : {placement}");
        Pellkit.showRewarded(string.IsNullOrEmpty(placement) ? defaultPlacement : placement, rewarded => (rewarded ? completed : failed)?.Invoke());
    }
}
