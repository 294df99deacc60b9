using Velmoran.Services;

namespace Lumora.Online;

public sealed class PellkitInterstitial(string defaultPlacement) : IInterstitialProvider
{
    /// <summary>
    /// The placement whose availability <see cref="IsAvailable"/> returns. It is set before each ad, because that property has no parameter for it.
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
