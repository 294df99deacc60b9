/*
 * Shows a finished story's rewards and collects one answer from the player. OnOpenStart lays out
 * the photo, currency and tokens and hides the buttons; DoShow then brings the content in,
 * followed by either the video choice or the OK button. The buttons lead through Answer to
 * WatchVideo, Decline or Confirm, which play the reward's flight and tell the opener through the
 * parameters' RewardClaimed event. Whether tokens were queued and an answer was given is kept on
 * the parameters, while the pooled token views belong to one opening and go back in
 * OnCloseComplete.
 */
using System.Globalization;
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>
/// The popup that celebrates the end of a story. The story's currency is paid before it opens, and only a video adds to that. The tokens go into the
/// board's reward queue when it opens.
/// </summary>
public sealed class StoryCompletePopup : Popup<StoryCompletePopup.StoryCompletePopupParams>
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.story_complete_page_ads_click;
    private const float Step = 4.5f, RowWidth = 15;
    private const float OkWithRewardsY = -10.405f, OkAloneY = -9.26f;
    private const int Particles = 7;
    /// <summary>How much higher the photo is when there are no rewards below it, in units.</summary>
    private const float PhotoGrowth = 2.4f;
    /// <summary>The width of the scene that is seen through the photo, in units.</summary>
    private const float PhotoWidth = 12.3f / CameraZoomManager.SceneCompleteZoom;

    public sealed class StoryCompletePopupParams : ViewParam
    {
        public Currency RewardCurrency { get; init; }
        public int RewardAmount { get; init; }
        public TokenInfo[] MergeItemsReward { get; init; } = [];
        public bool IsEpisode { get; init; }

        /// <summary>Raised when the player is done with the popup.</summary>
        public event Action? RewardClaimed;

        // Another popup may come between, and this one then opens again with the same parameters.
        internal bool AreTokensQueued { get; set; }
        /// <summary>
        /// True while an answer is being carried out and after it has succeeded. An answer that
        /// returns false clears it, so the player can choose again.
        /// </summary>
        internal bool IsAnswered { get; set; }

        internal void OnRewardClaimed() => RewardClaimed.Raise();
    }

    [Stored] private Text _multiplierLabel = null!, _rewardAmountLabel = null!, _moreRewardAmountLabel = null!, _followersCount = null!;
    [Stored] private Image _rewardCurrencyIcon = null!, _moreRewardCurrencyIcon = null!, _backgroundFade = null!;
    /// <summary>The mat around the photo, which hides the rest of the episode's scene.</summary>
    [Stored] private Image _mount = null!;
    [Stored] private GetOrNoButtonsElement _getOrNoButtons = null!;
    [Stored] private ShinyButton _buttonOk = null!;
    [Stored] private AnimationsSet _animationsSet = null!, _rewardsAnimations = null!;
    [Stored] private BaseUiAnimation _buttonOkAnimation = null!, _rewardAnimation = null!, _backgroundFadeAnimation = null!;
    [Stored] private Transform _rewardsContainer = null!;
    [Stored] private SceneObject _currencyRewardContainer = null!;
    [Stored] private SceneObject[] _episodeLook = [], _dialogueLook = [];
    [Stored] private ParticleSystem _confetti = null!;
    [Stored] private Image _photo = null!;
    [Stored] private Transform _photoFoot = null!;

    private readonly List<RewardView> _rewardElements = [];
    private float _photoHeight, _surroundHeight, _windowY;

    /// <summary>Raised when the player has taken rewards, with true after a video. A story without rewards does not raise it.</summary>
    public static event Action<bool>? RewardClaimed;
    public static event Action? MoreRewardClick, NoClick;

    public GetOrNoButtonsElement GetOrNoButtons => _getOrNoButtons;
    public ShinyButton ButtonOk => _buttonOk;
    /// <summary>
    /// Decides the layout, the place of the OK button and whether the static RewardClaimed is
    /// raised on OK. In the mergeless flow it is false whatever the parameters hold.
    /// </summary>
    public bool HasRewards => HasCurrency || (!ConstantsConfig.IsMergelessFlow && ViewParam.MergeItemsReward.Length > 0);

    private bool HasCurrency => !ConstantsConfig.IsMergelessFlow && ViewParam.RewardAmount > 0;

    protected override void OnCreate()
    {
        // The heights and position are read once, before SizePhoto changes them. Each opening is
        // then sized from these values, and growth does not add up when the popup is reused.
        base.OnCreate();
        (_photoHeight, _surroundHeight, _windowY) = (_photo.Size.Y, _backgroundFade.Size.Y, _backgroundFade.Transform.LocalPosition.Y);
        _getOrNoButtons.Confirm += () => Answer(WatchVideo).Forget();
        _getOrNoButtons.Deny += () => Answer(Decline).Forget();
        _buttonOk.Click += () => Answer(Confirm).Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        Array.ForEach(_episodeLook, part => part.SetActive(ViewParam.IsEpisode));
        Array.ForEach(_dialogueLook, part => part.SetActive(!ViewParam.IsEpisode));
        // Passing 0 matters as well, because it puts back the layout that an earlier opening may
        // have enlarged.
        SizePhoto(ViewParam.IsEpisode && !HasRewards ? PhotoGrowth : 0);
        ShowCurrency();
        ShowTokens();
        _animationsSet.ShowParams.Sequential = ViewParam.IsEpisode;
        _animationsSet.Hide();
        // The reward animation is hidden by itself, since it joins the set below, after the set
        // has been hidden.
        _rewardAnimation.Hide();
        if (HasRewards)
            _animationsSet.Add(_rewardAnimation);
        _buttonOkAnimation.Hide();
        _buttonOk.Hide();
        _getOrNoButtons.Hide();

        Sounds.Music.results_theme?.StoppedAt = 0;
        Sounds.Music.results_theme.PlayMusic();
        _backgroundFade.SetAlpha(0);
        _backgroundFade.DOFade(0.8f, 0.3f);
        _backgroundFadeAnimation.Hide();
        _backgroundFadeAnimation.DoShow(0).Forget();
        // The label starts at 0 because the count up to the player's likes waits 0.2 seconds
        // before it begins.
        ShowLikes(0);
        Tween.Int(static () => 0, ShowLikes, PlayerDataManager.Likes, 0.3).After(0.2).BindTo(this);
    }

    protected override async Task DoShow()
    {
        // Taken before the first wait, so that every later step checks the same token and the
        // buttons do not appear once the popup is gone.
        var alive = Alive;
        if (ViewParam.IsEpisode)
            ShowSceneInPhoto();
        _confetti.Play();
        await base.DoShow().WaitAsync(alive);

        // The counter comes before the buttons, because the reward flies to it as soon as one of them is tapped.
        if (HasCurrency)
            MainTopBar.Instance?.DoShow(Object.Layer, showSettings: false, showShop: false, showOffer: false, ViewParam.RewardCurrency).Forget();
        // With a factor below 2 the video would add nothing.
        if (HasCurrency && ConstantsConfig.EpisodeAdMultiplier > 1 && Video.IsAvailable())
            await _getOrNoButtons.DoShow(0).WaitAsync(alive);
        else
            await DoShowButtonOk().WaitAsync(alive);
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        Analytics.TrackRewardedOffer(Video);
    }

    protected override async Task DoHide()
    {
        TooltipManager.DoHide();
        _buttonOk.StopPunch();
        _confetti.Stop(clear: true);
        await (MainTopBar.Instance?.DoHide() ?? Task.CompletedTask);
        await Task.WhenAll(base.DoHide(), _getOrNoButtons.DoHide(0), _buttonOkAnimation.DoHide(0));
    }

    protected override void OnCloseComplete()
    {
        // Views return to the pool and both lists are emptied, because ShowTokens adds a full new
        // set at the next opening. The reward animation leaves its set for the same reason:
        // OnOpenStart adds it again when there are rewards.
        _rewardElements.ForEach(UIPool.Release);
        _rewardElements.Clear();
        _rewardsAnimations.Clear();
        _animationsSet.Remove(_rewardAnimation);
        base.OnCloseComplete();
    }

    /// <summary>
    /// Without a top bar counter for the currency this completes at once, so the answer goes on
    /// without a flight.
    /// </summary>
    private static Task Fly(Currency currency, Image from) =>
        MainTopBar.Get(currency)?.ApplyWithEffects(from.Transform.Position, LayerHelper.MessageBox, Particles) ?? Task.CompletedTask;

    /// <summary>Makes the photo's window higher by the given height, and moves everything below it down.</summary>
    private void SizePhoto(float growth)
    {
        // A centred image that grows by 2.4 and moves down by 1.2 keeps its upper edge in place
        // and lowers its bottom edge by 2.4, which is how far the foot below it moves.
        _photo.Size = _photo.Size with { Y = _photoHeight + growth };
        _photo.Transform.SetLocalPositionY(-growth / 2);
        _photoFoot.SetLocalPositionY(-growth);
        _backgroundFade.Size = _mount.Size = _backgroundFade.Size with { Y = _surroundHeight + growth };
        _backgroundFade.Transform.SetLocalPositionY(_windowY - growth / 2);
        _backgroundFadeAnimation.Transform.SetLocalPositionY(-growth);
        // The mount moves the other way, up by half the growth, so within its own parent its lower
        // edge stays where it was.
        _mount.Transform.SetLocalPositionY(_windowY + growth / 2);
    }

    /// <summary>Lets the camera show the same part of the scene in the photo on every screen. A low screen shrinks the photo and moves it.</summary>
    private void ShowSceneInPhoto()
    {
        BasePage.GetPage<ChoicesPage>()?.Progress.DoHide().Forget();
        var (window, scale) = (_backgroundFade.Transform.Position.Y - Transform.Position.Y, _backgroundFade.Transform.Parent!.LocalScale.X);
        float? x = null;
        if (Scene.FindFirst<SetEdges>() is { } edges)
        {
            // The scale follows the width that Fit grants: if that is 80% of PhotoWidth, the scale
            // becomes 1.25 times as large. Without SetEdges in the scene, x stays null and the
            // scale is the parent's own.
            var (middle, width) = edges.Fit(CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!.Transform.LocalPosition.X, PhotoWidth);
            (x, scale) = (middle, scale * PhotoWidth / width);
        }
        // The vertical offset is how far the window stands from its designed height, in scene
        // units. At a scale of 1, a window 1.2 below _windowY gives 1.2 divided by
        // SceneCompleteZoom.
        CameraZoomManager.DoZoomSceneComplete(0.6f, scale, (_windowY - window / scale) / CameraZoomManager.SceneCompleteZoom, x).Forget();
    }

    private void ShowLikes(int likes) => _followersCount.Value = likes.ToString(CultureInfo.InvariantCulture);

    private void ShowCurrency()
    {
        _currencyRewardContainer.SetActive(HasCurrency);
        if (!HasCurrency)
            return;
        var (amount, factor) = (ViewParam.RewardAmount, ConstantsConfig.EpisodeAdMultiplier);
        _rewardCurrencyIcon.Sprite = _moreRewardCurrencyIcon.Sprite = ViewParam.RewardCurrency.Sprite();
        _rewardAmountLabel.Value = amount.ToString(CultureInfo.InvariantCulture);
        // This label shows the total including what is already paid. For 50 coins and a factor of
        // 3 it reads 150, while WatchVideo pays the missing 100.
        _moreRewardAmountLabel.Value = (amount * factor).ToString(CultureInfo.InvariantCulture);
        _multiplierLabel.Value = string.Create(CultureInfo.InvariantCulture, $"x{factor}");
    }

    private void ShowTokens()
    {
        var tokens = ViewParam.MergeItemsReward;
        // Queueing happens once for a parameter object, while the views below are built again at
        // each opening.
        if (!ViewParam.AreTokensQueued)
        {
            ViewParam.AreTokensQueued = true;
            DataFolder.WriteTogether();
            foreach (var token in tokens)
                GameService.MainGameContainer.MergeRewardManager.AddReward(new(token.Type, token.Level));
        }
        if (!HasRewards)
            return;

        // Shrinks a row that is too wide: three tokens take 13.5 and keep full size, four take 18
        // and are scaled to about 0.83. With no tokens the float division gives infinity, and Min
        // leaves 1.
        _rewardsContainer.SetLocalScaleXY(MathF.Min(1, RowWidth / (Step * tokens.Length)));
        foreach (var (i, token) in tokens.Index())
        {
            var view = UIPool.Get<RewardView>(nameof(RewardView))!;
            view.Object.SetParent(_rewardsContainer.Object, keepWorld: false);
            // Centres the row on zero, so two tokens stand at -2.25 and 2.25.
            view.SetLocalPosition((i - (tokens.Length - 1) / 2f) * Step, 0, 0).Set(token);
            _rewardElements.Add(view);
            _rewardsAnimations.Add(view.Animation);
        }
    }

    private async Task DoShowButtonOk()
    {
        _buttonOkAnimation.Transform.SetLocalPositionY(HasRewards ? OkWithRewardsY : OkAloneY);
        _buttonOk.Show();
        await _buttonOkAnimation.DoShow(0);
        _buttonOk.StartPunch(3);
    }

    /// <summary>Carries out the player's answer. Only one answer counts, and it runs to its end even if the popup closes meanwhile.</summary>
    private async Task Answer(Func<StoryCompletePopupParams, Task<bool>> answer)
    {
        // Kept in a local, because the popup may close during the waits and the answer must still
        // act on the parameters it began with.
        var param = ViewParam;
        if (param.IsAnswered)
            return;
        // Set before the first wait, so a second tap that arrives meanwhile is turned away.
        param.IsAnswered = true;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        param.IsAnswered = await answer(param);
    }

    private async Task<bool> WatchVideo(StoryCompletePopupParams param)
    {
        MoreRewardClick.Raise();
        // False means that no reward was earned. Nothing has been paid or announced to the opener
        // by then, and Answer reopens the choice.
        if (!await AdsManager.ShowRewardWithMessage(Video, _getOrNoButtons.ConfirmButton.Transform, -PopupMessage.Rise))
            return false;
        var bonus = param.RewardAmount * (ConstantsConfig.EpisodeAdMultiplier - 1);
        // The bonus is granted before the flight is awaited, so it does not depend on the
        // animation finishing.
        PlayerDataManager.Receive(bonus, param.RewardCurrency, GamePlacement.StoryCompletePopup, CurrencyBarUpdateType.None);
        await Fly(param.RewardCurrency, _moreRewardCurrencyIcon);
        MainTopBar.Instance?.Hide();
        param.OnRewardClaimed();
        RewardClaimed.Raise(true);
        return true;
    }

    /// <summary>
    /// Pays nothing, because the base amount was granted before the popup opened; the flight just
    /// displays it. The opener is told last, after the interstitial has ended, so whatever it does
    /// next does not overlap the ad.
    /// </summary>
    private async Task<bool> Decline(StoryCompletePopupParams param)
    {
        RewardClaimed.Raise(false);
        NoClick.Raise();
        await Fly(param.RewardCurrency, _rewardCurrencyIcon);
        MainTopBar.Instance?.Hide();
        await AdsManager.ShowInterstitial(InterstitialAdsPlacement.story_complete_popup_cancel_click);
        param.OnRewardClaimed();
        return true;
    }

    private async Task<bool> Confirm(StoryCompletePopupParams param)
    {
        // The two checks differ for a story that pays tokens alone: the claim is announced, but
        // there is no currency to fly. With no rewards at all, just the opener is told.
        if (HasRewards)
            RewardClaimed.Raise(false);
        if (HasCurrency)
        {
            await Fly(param.RewardCurrency, _rewardCurrencyIcon);
            MainTopBar.Instance?.Hide();
        }
        param.OnRewardClaimed();
        return true;
    }
}
