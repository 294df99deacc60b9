namespace Velmoran.Services;

public interface IInterstitialProvider
{
    bool IsAvailable { get; }
    bool IsAvailablePlacement(string placement);
    /// <summary>Calls back once: when the ad has closed, or at once when it cannot show one.</summary>
    void Show(Action? completed, string? placement);
}

/// <summary>An ad over the whole screen that nobody asked for and that pays nothing.</summary>
public sealed class Interstitial
{
    public enum State { Unknown = 0, NotAvailable = 1, Complete = 2, MissingProvider = 3 }

    public Providers<IInterstitialProvider> Providers { get; } = new();

    public bool IsAvailable => Providers.First?.IsAvailable ?? false;
    public bool GetIsAvailable<T>() where T : IInterstitialProvider => Providers.Get<T>()?.IsAvailable ?? false;

    public Task<State> Show(string? placement) => Show(Providers.First, placement);
    public Task<State> Show<T>(string? placement) where T : IInterstitialProvider => Show(Providers.Get<T>(), placement);

    /// <summary>Availability is asked without the placement.</summary>
    public async Task<State> Show(IInterstitialProvider? provider, string? placement) =>
        provider is null ? State.MissingProvider
        : !provider.IsAvailable ? State.NotAvailable
        : await Advertisements.Outcome<State>(record => provider.Show(() => record(State.Complete), placement));
}
