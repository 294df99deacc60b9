using System.Globalization;

namespace Lumora.Online;

/// <summary>
/// Announces an interstitial ad with a countdown, after which the ad appears. It counts in real time and stops while the game is minimised. The same
/// object is used for the whole launch.
/// </summary>
public sealed class PellkitInterstitialCirclePopup : Component
{
    private const float AppearSeconds = 0.35f, AppearScale = 0.7f, ShakeDegrees = 7;

    private static PellkitInterstitialCirclePopup? _instance;
    /// <summary>The placement for which the ad is requested that the countdown announces.</summary>
    private static string _place = "";

    public Text? timerText;
    /// <summary>The round bar that shows how much time is left until the ad.</summary>
    public Image? progressBar;

    [Stored] private Camera _camera = null!;
    [Stored] private Transform _container = null!;
    /// <summary>The picture of the clock, which shakes with every second.</summary>
    [Stored] private Transform _clock = null!;

    private float _remainingTime, _duration, _age;
    private int _shownSeconds, _blurredLayer;
    private bool _isPaused, _shouldSkipUpdate;
    private Action? _interstitialCloseCallback;

    public bool isShowing { get; private set; }

    /// <summary>Returns the popup with the countdown, which is created when first needed. Null when there is no template for it.</summary>
    public static PellkitInterstitialCirclePopup? GetInstance()
    {
        if (_instance != null)
            return _instance;
        _instance = PKUtils.FindComponentOnRootObjects<PellkitInterstitialCirclePopup>() ?? Make();
        if (_instance == null)
            return null;
        PKUtils.SetupCanvas(_instance._camera);
        _instance.Object.KeepAcrossScenes();
        _instance.Object.Name = "[PellkitInterstitialCirclePopup]";
        return _instance;
    }

    /// <param name="onInterstitialClosed">Called after the ad. Not called when there is no ad at the end of the countdown.</param>
    /// <param name="countdown">The length in seconds. With 0, the remote configuration decides.</param>
    public void ShowPopup(string place, Action? onInterstitialClosed, int countdown)
    {
        if (isShowing)
        {
            Pellkit.trackEvent("pk_interstitial_popup_skip", place, _place);
            return;
        }
        (_interstitialCloseCallback, _place) = (onInterstitialClosed, place);
        _duration = _remainingTime = countdown > 0 ? countdown : PKManager.Instance.RemoteConfig.AdsSettings.PkInterstitialPopupDelay;
        _age = 0;
        ShowTimeLeft();
        Pellkit.trackEvent("pk_interstitial_popup_show", 0, countdown, place, "");
        (isShowing, _isPaused, _shouldSkipUpdate) = (true, Application.IsPaused, false);
        Object.SetActive(true);
    }

    /// <param name="eventName">The name of the event that is reported.</param>
    /// <param name="force">Whether to close without showing the ad. The callback is called at once then.</param>
    /// <param name="rewardPlace">The placement of the video that the player has chosen instead, or an empty text.</param>
    public void HidePopUp(string eventName, bool force, string rewardPlace)
    {
        Object.SetActive(false);
        isShowing = false;
        Pellkit.trackEvent(eventName, _place, rewardPlace == "" ? "" : $"rewarded_placement: {rewardPlace}");
        // The callback is dropped before it is called, because it may announce the next ad.
        var closed = Interlocked.Exchange(ref _interstitialCloseCallback, null);
        if (force)
            closed?.Invoke();
        else
            PellkitInternal.AdsManager.Instance.ShowInterstitial(_place, closed);
    }

    protected override void OnEnable()
    {
        Application.PauseChanged += OnApplicationPause;
        // Input is blocked, so that the player does not click on the ad by accident when it appears.
        InputManager.Capture(static () => { });
        _blurredLayer = BasePopup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup;
        VisualEffect.Blur?.StartEffect(_blurredLayer, null);
        Animate();
    }

    protected override void OnDisable()
    {
        Application.PauseChanged -= OnApplicationPause;
        InputManager.EndCapture();
        VisualEffect.Blur?.StopEffect(_blurredLayer, null);
    }

    protected override void OnUpdate()
    {
        if (!isShowing || _isPaused)
            return;
        // The first frame after a pause is as long as the pause.
        if (_shouldSkipUpdate)
        {
            _shouldSkipUpdate = false;
            return;
        }
        _remainingTime = MathF.Max(0, _remainingTime - Clock.RealDelta);
        _age += Clock.RealDelta;
        ShowTimeLeft();
        Animate();
        if (_remainingTime == 0)
            HidePopUp("pk_interstitial_popup_hide", false, "");
    }

    private static PellkitInterstitialCirclePopup? Make() =>
        PellkitAssets.Instance.InterstitialPopup is { } template ? template.Object.Copy().Get<PellkitInterstitialCirclePopup>() : null;

    private void OnApplicationPause(bool isPaused)
    {
        _shouldSkipUpdate |= _isPaused && !isPaused;
        _isPaused = isPaused;
    }

    private void ShowTimeLeft()
    {
        progressBar?.FillAmount = _duration > 0 ? _remainingTime / _duration : 0;
        var seconds = (int)MathF.Ceiling(_remainingTime);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        timerText?.Value = seconds.ToString(CultureInfo.InvariantCulture);
        if (isShowing && seconds > 0)
            Sounds.UI.continue_count.PlaySound();
    }

    private void Animate()
    {
        _container.SetLocalScaleXY(float.Lerp(AppearScale, 1, Eases.OutBack(MathF.Min(_age / AppearSeconds, 1))));
        var sinceTick = _shownSeconds - _remainingTime;
        _clock.LocalAngles = new(0, 0, ShakeDegrees * MathF.Exp(-7 * sinceTick) * MathF.Sin(MathF.Tau * 4 * sinceTick));
    }
}
