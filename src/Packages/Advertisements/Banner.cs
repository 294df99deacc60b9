/*
 * Shows and hides banners through a registered provider, either the first one or the one of a
 * given class, and reports the result as a State.
 */
namespace Velmoran.Services;

public interface IBannerProvider
{
    bool Displayed { get; }
    bool IsAvailable { get; }
    void Show(Action? shown);
    void Hide();
}

/// <summary>An ad in a strip that stays on screen until it is hidden.</summary>
public sealed class Banner
{
    public enum State { Unknown = 0, NotAvailable = 1, Shown = 2, MissingProvider = 3 }

    public Providers<IBannerProvider> Providers { get; } = new();

    public Task<State> Show() => Show(Providers.First);
    public Task<State> Show<T>() where T : IBannerProvider => Show(Providers.Get<T>());

    /// <summary>
    /// Provider and availability are checked first, so MissingProvider and NotAvailable return
    /// without a show. Otherwise the task waits for the provider's callback, and a provider that
    /// never calls it yields no State.
    /// </summary>
    public async Task<State> Show(IBannerProvider? provider) =>
        provider is null ? State.MissingProvider
        : !provider.IsAvailable ? State.NotAvailable
        : await Advertisements.Outcome<State>(record => provider.Show(() => record(State.Shown)));

    public void Hide() => Hide(Providers.First);
    public void Hide<T>() where T : IBannerProvider => Hide(Providers.Get<T>());
    public void Hide(IBannerProvider? provider) => provider?.Hide();
}
