using Velmoran.Services;

namespace Lumora.Online;

public sealed class PellkitInterstitial(string defaultPlacement) : IInterstitialProvider
{
    /// <summary>
    /// The placement for which <see cref="IsAvailable"/> tells whether an ad is available. It must be set before that property is read.
    /// </summary>
    public static string AvailablePlacement { get; set; } = "";

    public bool IsAvailable => IsAvailablePlacement(OrDefault(AvailablePlacement));

    public bool IsAvailablePlacement(string placement) => Pellkit.isInterstitialAvailable(placement, 0);

    public void Show(Action? completed, string? placement)
    {
        placement = OrDefault(placement);
        Log.Warning($"[Analytics] Show Interstitial : {placement}");
        // The SDK never calls back for an ad that it has refused, but the caller is waiting.
        if (!Pellkit.showInterstitial(placement, completed))
            completed?.Invoke();
    }

    private string OrDefault(string? placement) => string.IsNullOrEmpty(placement) ? defaultPlacement : placement;
}
