using Velmoran.Services;

namespace Lumora.Online;

/// <summary>
/// Shows rewarded videos through the publisher's SDK. The SDK does not report skipped videos, so a video that was closed early counts as failed.
/// </summary>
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
