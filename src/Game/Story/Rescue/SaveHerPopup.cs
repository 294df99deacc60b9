using Lumora.Data;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>The popup with five seconds in which to rescue Nola from a failed stage. It answers once, and the story's restart closes it.</summary>
public sealed class SaveHerPopup : Popup
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.save_her_button_click;
    private const float Seconds = 5;

    public sealed class SaveHerPopupParam : ViewParam
    {
        /// <summary>Raised with the player's answer: true when Nola was rescued.</summary>
        public event Action<bool>? SaveResult;

        public void OnSaveResult(bool saved) => SaveResult.Raise(saved);
    }

    private static bool? _isFreeSave;

    [Stored] private RadialProgressBar _timer = null!;
    [Stored] private GetOrNoButtonsElement _getOrNoButtons = null!;
    [Stored] private ShinyButton _confirmFreeButton = null!;
    [Stored] private BaseUiAnimation _freeButtonAnimation = null!;

    private SaveHerPopupParam? _params;
    private bool _isAnswered;

    public static event Action? StaticClickSave, StaticClickNo;

    /// <summary>Whether rescuing Nola costs no video, which holds until the player has completed the episode that the settings name.</summary>
    public static bool IsFreeSave => _isFreeSave ??= BeginsFree();

    protected override void OnCreate()
    {
        base.OnCreate();
        _timer.TimerEnd += OnTimerEnd;
        _getOrNoButtons.Confirm += () => SaveForVideo().Forget();
        _getOrNoButtons.Deny += () => Decline().Forget();
        _confirmFreeButton.Click += SaveForFree;
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        (_params, _isAnswered) = (param as SaveHerPopupParam, false);
        _getOrNoButtons.Hide();
        _freeButtonAnimation.Hide();
        _timer.Init(Seconds);
    }

    protected override Task DoShow()
    {
        var isFree = IsFreeSave || !Video.IsAvailable();
        _getOrNoButtons.Object.SetActive(!isFree);
        _freeButtonAnimation.Object.SetActive(isFree);
        return Task.WhenAll(isFree ? _freeButtonAnimation.DoShow(0) : _getOrNoButtons.DoShow(0), base.DoShow());
    }

    protected override void OnOpenComplete()
    {
        Analytics.TrackRewardedOffer(Video);
        _timer.Run();
    }

    protected override void OnCloseStart() => TakeAnswer();

    private static bool BeginsFree()
    {
        var lastFree = GameConfig.GameSettings.FreeSaveHersUntilEpisode;
        if (string.IsNullOrWhiteSpace(lastFree) || NarrativeDataManager.IsStoryCompleted(lastFree))
            return false;
        // A story reports the end of each of its slices as a completion, but only the last one ends the free rescues.
        EpisodeConfig.StaticCompleted += OnCompleted;
        return true;

        void OnCompleted(EpisodeConfig story)
        {
            if (!NarrativeDataManager.IsStoryCompleted(lastFree))
                return;
            _isFreeSave = false;
            EpisodeConfig.StaticCompleted -= OnCompleted;
        }
    }

    /// <summary>Stops the clocks and takes the answer. Returns false when there has been one already.</summary>
    private bool TakeAnswer()
    {
        if (_isAnswered)
            return false;
        _isAnswered = true;
        _timer.Pause();
        _getOrNoButtons.Pause();
        return true;
    }

    private void OnTimerEnd()
    {
        if (!TakeAnswer())
            return;
        Log.Info("Not Saved!");
        _params?.OnSaveResult(false);
    }

    private void SaveForFree()
    {
        if (!TakeAnswer())
            return;
        StaticClickSave.Raise();
        _params?.OnSaveResult(true);
    }

    private async Task SaveForVideo()
    {
        if (!TakeAnswer())
            return;
        StaticClickSave.Raise();
        if (await AdsManager.ShowRewardWithMessage(Video, _getOrNoButtons.Transform, -PopupMessage.Rise).WaitAsync(Alive))
        {
            _params?.OnSaveResult(true);
            return;
        }

        _isAnswered = false;
        _timer.Continue();
        _getOrNoButtons.Unpause();
    }

    private async Task Decline()
    {
        if (!TakeAnswer())
            return;
        StaticClickNo.Raise();
        await AdsManager.ShowInterstitial(InterstitialAdsPlacement.save_her_popup_cancel_click).WaitAsync(Alive);
        _params?.OnSaveResult(false);
    }
}
