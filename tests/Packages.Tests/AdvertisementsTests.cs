/*
 * Checks what a caller learns after showing a rewarded or interstitial video, and how a provider
 * list treats two providers of one class. The nested Provider runs its callbacks inside Show, so
 * each test knows which outcome was reported, and when. One test steps frames by hand to see the
 * delay; another lets the game drive the awaits.
 */
using Trying;
using Velmoran.Services;
using State = Velmoran.Services.RewardedVideo.State;

namespace Velmoran.Tests;

public class AdvertisementsTests
{
    /// <summary>A provider that has an ad in general, but none for any placement.</summary>
    private sealed class Provider : IRewardedVideoProvider, IInterstitialProvider
    {
        public bool IsAvailable => true;
        public bool IsAvailablePlacement(string placement) => false;
        public void Show(Action? completed, string? placement) => completed!();

        public void Show(Action? completed, Action? skipped, Action? failed, string? placement)
        {
            // The result must be Skipped, so the later call replaces the earlier Failed.
            failed!();
            skipped!();
        }
    }

    [Test]
    public void AnOutcomeIsSeenAFrameLaterAndTheLastOneCounts()
    {
        using var game = new TestGame();
        Advertisements.RewardedVideo.Providers.Add(new Provider());
        var show = Advertisements.RewardedVideo.Show<Provider>(null);
        Assert.That(show.IsCompleted, Is.False);
        game.Step();
        Assert.That(show.IsCompleted && show.Result == State.Skipped);
    }

    [Test]
    public void OnlyAVideoWithAPlacementAsksForIt()
    {
        using var game = new TestGame();
        game.Play(async () =>
        {
            // The rewarded video goes by IsAvailablePlacement, which is false here, while the
            // interstitial completes in spite of the same answer.
            Assert.That(await Advertisements.RewardedVideo.Show(new Provider(), ""), Is.EqualTo(State.NotAvailable));
            Assert.That(await Advertisements.Interstitial.Show(new Provider(), "page"), Is.EqualTo(Interstitial.State.Complete));
        });
    }

    [Test]
    public void OneProviderOfAClassIsKept()
    {
        var (providers, first) = (new Providers<IInterstitialProvider>(), new Provider());
        providers.Add(first);
        providers.Add(new Provider());
        Assert.That(providers.First, Is.SameAs(first));
        // Removal goes by class: another instance takes out the first.
        providers.Remove(new Provider());
        Assert.That(providers.First, Is.Null);
    }
}
