namespace Lumora.Online;

/// <summary>Keeps the SDK's own classes apart from the game's of the same name.</summary>
internal static class PellkitInternal
{
    /// <summary>Asks the native layer for ads, and remembers who waits for the one on screen.</summary>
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

        /// <param name="shown">Comes right before the ad.</param>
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

        /// <summary>Where the remote configuration has the countdown on, the ad follows it; elsewhere it comes at once.</summary>
        public bool ShowInterstitialWithPopup(string place, int countdown, Action? shown, Action? closed)
        {
            if (DebugService.InterstitialDisabled || PKManager.Instance.RemoteConfig.AdsSettings.PkInterstitialPopupEnabled == 0)
                return ShowInterstitial(place, closed, shown);
            if (!IsInterstitialAvailable(place, countdown))
                return false;

            _interstitialClosed = closed;
            shown?.Invoke();
            if (PellkitInterstitialCirclePopup.GetInstance() is { } popup)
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

        // Dropped before the call, because the callback may show the next ad.
        public void OnInterstitialClosed() => Interlocked.Exchange(ref _interstitialClosed, null)?.Invoke();
        public void OnRewardedClosed(bool rewarded) => Interlocked.Exchange(ref _rewardedClosed, null)?.Invoke(rewarded);
    }

    /// <summary>The last answer for one kind of ad. Its clock only runs forward, whatever the player does to the date.</summary>
    private sealed class Availability(string warning)
    {
        private const double ValidMilliseconds = 499;

        private double _askedAt = double.NegativeInfinity;

        public bool Answer { get; set; }

        /// <summary>False while the last answer still holds.</summary>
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
