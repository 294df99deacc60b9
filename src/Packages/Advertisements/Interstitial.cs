namespace Velmoran.Services;

public interface IInterstitialProvider
{
    bool IsAvailable { get; }
    bool IsAvailablePlacement(string placement);
    /// <summary>Shows an ad. Calls back once: when the ad has closed, or at once when there is none to show.</summary>
    void Show(Action? completed, string? placement);
}

/// <summary>An ad over the whole screen that the player did not ask for and that pays no reward.</summary>
public sealed class Interstitial
{
    public enum State { Unknown = 0, NotAvailable = 1, Complete = 2, MissingProvider = 3 }

    public Providers<IInterstitialProvider> Providers { get; } = new();

    public bool IsAvailable => Providers.First?.IsAvailable ?? false;
    public bool GetIsAvailable<T>() where T : IInterstitialProvider => Providers.Get<T>()?.IsAvailable ?? false;

    public Task<State> Show(string? placement) => Show(Providers.First, placement);
    public Task<State> Show<T>(string? placement) where T : IInterstitialProvider => Show(Providers.Get<T>(), placement);

    /// <summary>Shows an ad if the provider has any. Whether it has one for this placement is not checked.</summary>
    public async Task<State> Show(IInterstitialProvider? provider, string? placement) =>
        provider is null ? State.MissingProvider
        : !provider.IsAvailable ? State.NotAvailable
        : await Advertisements.Outcome<State>(record => provider.Show(() => record(State.Complete), placement));
}
