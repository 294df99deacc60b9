namespace Lumora.Online;

/// <summary>Contains those classes of the publisher's SDK that have the same name as a class of the game.</summary>
internal static class PellkitInternal
{
    /// <summary>Requests ads from <see cref="PellkitBridge"/>, and keeps the callback for the ad that is on screen.</summary>
    public sealed class AdsManager
    {
        private static AdsManager? _instance;

        private readonly Availability _interstitial = new("Method IsInterstitialAvailable is called more than once within 500 ms.");
        private readonly Availability _rewarded = new("Method IsRewardedAvailable is called more than once within 500 ms.");
        private Action? _interstitialClosed;
        private Action<bool>? _rewardedClosed;

        public static AdsManager Instance => _instance ??= new();

        public bool IsInterstitialAvailable(string place, int countdown)
        {
            if (DebugService.InterstitialDisabled)
                return true;
            if (_interstitial.BeginQuery())
                _interstitial.Answer = PKBridgeManager.Instance.IsInterstitialAvailable(place, countdown);
            return _interstitial.Answer;
        }

        public bool IsRewardedAvailable(string place)
        {
            if (DebugService.RewardedDisabled)
                return true;
            if (_rewarded.BeginQuery())
                _rewarded.Answer = PKBridgeManager.Instance.IsRewardedAvailable(place);
            return _rewarded.Answer;
        }

        /// <param name="shown">Called right before the ad appears.</param>
        public bool ShowInterstitial(string place, Action? closed, Action? shown = null)
        {
            if (DebugService.InterstitialDisabled)
            {
                shown?.Invoke();
                closed?.Invoke();
                return true;
            }
            if (!IsInterstitialAvailable(place, 0))
                return false;

            _interstitialClosed = closed;
            _interstitial.Answer = false;
            shown?.Invoke();
            if (PKBridgeManager.Instance.ShowInterstitial(place, 0))
                return true;
            _interstitialClosed = null;
            return false;
        }

        /// <summary>Shows an interstitial after a countdown, or at once where the remote configuration has the countdown switched off.</summary>
        public bool ShowInterstitialWithPopup(string place, int countdown, Action? shown, Action? closed)
        {
            if (DebugService.InterstitialDisabled || PKManager.Instance.RemoteConfig.AdsSettings.PkInterstitialPopupEnabled == 0)
                return ShowInterstitial(place, closed, shown);
            if (!IsInterstitialAvailable(place, countdown) || PellkitInterstitialCirclePopup.GetInstance() is not { } popup)
                return false;

            _interstitialClosed = closed;
            shown?.Invoke();
            popup.ShowPopup(place, closed, countdown);
            return true;
        }

        public void ShowRewarded(string place, Action<bool>? closed)
        {
            if (DebugService.RewardedDisabled || !IsRewardedAvailable(place))
            {
                closed?.Invoke(DebugService.RewardedDisabled);
                return;
            }

            _rewardedClosed = closed;
            if (PKBridgeManager.Instance.ShowRewarded(place))
                _rewarded.Answer = false;
            else
                OnRewardedClosed(false);
        }

        // The callback is dropped before it is called, because it may show the next ad.
        public void OnInterstitialClosed() => Interlocked.Exchange(ref _interstitialClosed, null)?.Invoke();
        public void OnRewardedClosed(bool rewarded) => Interlocked.Exchange(ref _rewardedClosed, null)?.Invoke(rewarded);
    }

    /// <summary>
    /// Keeps for a short time whether one kind of ad is available. It measures this time by a clock that does not change with the device's date.
    /// </summary>
    private sealed class Availability(string warning)
    {
        private const double ValidMilliseconds = 499;

        private double _askedAt = double.NegativeInfinity;

        public bool Answer { get; set; }

        /// <summary>Called before asking again whether an ad is available. Returns false while the last answer can still be used.</summary>
        public bool BeginQuery()
        {
            var now = Math.Round(Clock.RealTime * 1000);
            if (now - _askedAt <= ValidMilliseconds)
            {
                PellkitDebug.LogWarning(warning);
                return false;
            }
            _askedAt = now;
            return true;
        }
    }
}
