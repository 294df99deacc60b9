/*
 * Opening looks up the live token for the saved record, subscribes to its timer and to token
 * updates, and fills in the time and the price. Showing then decides once whether the video button
 * takes part. Accepting pays with gems and the other button plays a video, and both end the wait
 * only if the same token is still waiting at that moment. Closing or destroying the popup ends the
 * subscriptions and forgets the token.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Merge;

/// <summary>
/// Offers to end a generator's wait, for gems or for a video. It follows the generator's own token on the board, because a second token with the same
/// saved record would count the recharge twice.
/// </summary>
public sealed class TokenParentRechargePopup : GetOrNoPopup<TokenParentRechargePopup.TokenParentRechargePopupParam>
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.merge_parent_timer_skip_popup;
    private const float BuyButtonPositionX = 3.29f, IconSize = 2.5f, PunchDelay = 3;

    public sealed class TokenParentRechargePopupParam : ViewParam
    {
        public TokenData? Token { get; init; }

        /// <summary>
        /// Whether the generator still waits for its recharge. The wait may have ended, or the board closed, while the popup was loading.
        /// </summary>
        public override bool Enabled => Generator is { HasCharges: false };

        /// <summary>
        /// Searches the board anew at each read, so the result can change while the popup is open.
        /// Null when no board is open, no holder has the record, or its token does not recharge.
        /// </summary>
        internal IRechargingToken? Generator =>
            GameService.CurrentGameContainer.GameController?.Grid.Holders.FirstOrDefault(holder => holder.TokenData == Token)?.Token as IRechargingToken;
    }

    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Text _timeText = null!, _costText = null!;
    [Stored] private ShinyButton _adButton = null!;
    [Stored] private BaseUiAnimation _adButtonAnimation = null!;

    private IRechargingToken? _generator;
    private bool _isAdAvailable;

    /// <summary>
    /// Also false when the board now shows the record through another token, and after
    /// StopFollowing has cleared the field.
    /// </summary>
    private bool IsWaiting => _generator is { HasCharges: false } && _generator == ViewParam.Generator;

    protected override void OnCreate()
    {
        base.OnCreate();
        _adButton.Click += () => Answer(WatchVideo).Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _generator = ViewParam.Generator;
        _adButtonAnimation.Hide();
        // Nothing is subscribed in this case, and OnOpenComplete closes the popup because
        // IsWaiting is false.
        if (_generator is null)
            return;
        _icon.LoadIcon(ViewParam.Token!.Type, ViewParam.Token.Level, IconSize).Forget();
        _generator.TimerChanged += OnTokenTimerChanged;
        BaseToken.InfoUpdated += OnInfoUpdated;
        // The texts would otherwise stay unfilled until the next TimerChanged.
        OnTokenTimerChanged(_generator.TimeLeft);
    }

    protected override async Task DoShow()
    {
        // Read once and kept, so that the layout, the punch, the tracking and DoHide agree even if
        // availability changes in the meantime.
        _isAdAvailable = Video.IsAvailable() && GameService.CurrentGameContainer.MergeDataManager.IsParentAdRechargeAvailable;
        GetOrNoButtonsElement.ConfirmButton.Transform.SetLocalPositionX(_isAdAvailable ? BuyButtonPositionX : 0);
        _adButton.SetVisible(_isAdAvailable);
        await Task.WhenAll(base.DoShow(), _isAdAvailable ? _adButtonAnimation.DoShow(0) : Task.CompletedTask);
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        // The recharge may have finished during the opening animation, when OnInfoUpdated does not
        // close the popup yet.
        if (!IsWaiting)
            Close();
        else if (_isAdAvailable)
        {
            _adButton.StartPunch(PunchDelay);
            Analytics.TrackRewardedOffer(Video);
        }
    }

    protected override void OnCloseStart()
    {
        StopFollowing();
        _adButton.StopPunch();
        base.OnCloseStart();
    }

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), _isAdAvailable ? _adButtonAnimation.DoHide(0) : Task.CompletedTask);

    protected override Task Accept()
    {
        if (IsWaiting)
            _generator!.SkipForGems();
        return Task.CompletedTask;
    }

    protected override Task Decline() => GameConfig.TokenParentRechargeRewardConfig.InterInsteadAdsReward
        ? AdsManager.ShowInterstitial(InterstitialAdsPlacement.merge_parent_timer_skip_popup_cancel_click)
        : Task.CompletedTask;

    protected override void OnDestroy()
    {
        StopFollowing();
        base.OnDestroy();
    }

    /// <summary>
    /// Runs on closing and again on destruction, where the second call has no effect. The field is
    /// cleared last because it is needed to leave the timer's event.
    /// </summary>
    private void StopFollowing()
    {
        BaseToken.InfoUpdated -= OnInfoUpdated;
        _generator?.TimerChanged -= OnTokenTimerChanged;
        _generator = null;
    }

    private void OnTokenTimerChanged(TimeSpan timeLeft)
    {
        if (_generator is not { HasCharges: false })
            return;
        _timeText.Value = timeLeft.ToTimerText();
        _costText.Value = $"{_generator.SkipPrice()}<s=1.25><q=Gems></s>";
    }

    private void OnInfoUpdated(BaseToken token)
    {
        // The event is shared by all tokens, hence the comparison. Once the player has answered,
        // the popup is left to close by that answer.
        if (ReferenceEquals(token, _generator) && _generator.HasCharges && !IsAnswered && ViewState == ViewState.Opened)
            Close();
    }

    private async Task WatchVideo()
    {
        // The popup closes either way. A message that is anchored to it would close with it.
        if (await AdsManager.ShowRewardWithMessage(Video, anchor: null) && IsWaiting)
            BaseToken.CallSkip(_generator!, byAds: true);
    }
}
