using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

// Above a board, the list of offers slides to the piggy bank whenever its amount changes, and back again.
public sealed partial class TopBarOfferList
{
    private const float SlideTime = 0.3f, StayTime = 1;

    /// <summary>Holds the piggy bank beside the list of offers.</summary>
    [Stored] private Transform _offerContainer = null!;

    /// <summary>Identifies the showing of the list in which a slide to the piggy bank runs, or null. A second slide cannot start in the same showing,
    /// but it can in a later one.</summary>
    private CancellationTokenSource? _slidingIn;

    /// <summary>The piggy bank's button, or null when no slide to it runs.</summary>
    public PiggyBankButton? PiggyBankButton { get; private set; }

    private void ListenToBank()
    {
        PiggyBankManager.EventStarted += OnPiggyBankEventStarted;
        PiggyBankManager.AmountUpdated += OnPiggyBankAmountUpdated;
        PiggyBankManager.ThresholdReached += OnPiggyBankThresholdReached;
    }

    private void StopListeningToBank()
    {
        PiggyBankManager.EventStarted -= OnPiggyBankEventStarted;
        PiggyBankManager.AmountUpdated -= OnPiggyBankAmountUpdated;
        PiggyBankManager.ThresholdReached -= OnPiggyBankThresholdReached;
    }

    private void OnPiggyBankEventStarted() => SlideToBank(PiggyBankManager.CurrentProgress).Forget();
    private void OnPiggyBankThresholdReached(int index) => OnPiggyBankEventStarted();

    private void OnPiggyBankAmountUpdated(int beforeValue, int value)
    {
        if (beforeValue != value)
            SlideToBank(beforeValue).Forget();
    }

    /// <summary>Slides from the offers to the piggy bank and back. While a slide runs, no second one starts, because the bank's button itself shows
    /// further changes.</summary>
    private async Task SlideToBank(int beforeValue)
    {
        if (BasePage.TopPage is not MergePage || _cancellationTokenSource is not { } showing || _slidingIn == showing)
            return;
        _slidingIn = showing;
        try
        {
            await Slide(beforeValue, showing.Token);
        }
        finally
        {
            if (_slidingIn == showing)
                _slidingIn = null;
        }
    }

    private async Task Slide(int beforeValue, CancellationToken token)
    {
        // Waits a frame, because a delivery already takes much of this one.
        await Wait.NextFrame(token);
        var button = await AddressableRecycler.Get<PiggyBankButton>(nameof(PiggyBankButton));
        if (button == null || token.IsCancellationRequested)
        {
            AddressableRecycler.Release(button);
            return;
        }
        _offerContainer.Take(PiggyBankButton = button);
        button.SetData(null);
        button.OnResourceAmountUpdated(beforeValue, beforeValue);
        button.Hide();
        await button.DoShow().WaitAsync(token);
        await SlideTo(_offerContainer, Eases.InOutSine, token);
        _offersList.Object.SetActive(false);

        button.OnResourceAmountUpdated(beforeValue, PiggyBankManager.CurrentProgress);
        await Wait.RealSeconds(button.Duration + StayTime, token);
        _offersList.Object.SetActive(_offersList.Count > 0);
        await SlideTo(_offersList.Transform, Eases.OutQuad, token);
        await DropBankButton(animated: true);
    }

    private async Task SlideTo(Transform half, Ease ease, CancellationToken token)
    {
        var slide = Tween.Vector(() => _container.LocalPosition, UpdateContainerPosition, _container.LocalPosition with { X = -half.LocalPosition.X }, SlideTime).With(ease);
        using var stop = token.Register(() => slide.Kill());
        await slide.Completed(token);
    }

    private async Task DropBankButton(bool animated)
    {
        if (PiggyBankButton is not { } button)
            return;
        PiggyBankButton = null;
        if (animated)
            await button.DoHide();
        if (Game.IsRunning)
            AddressableRecycler.Release(button);
    }
}
