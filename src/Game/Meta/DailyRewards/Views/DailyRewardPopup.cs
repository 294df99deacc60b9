/*
 * Runs one opening of the daily reward from filling the views to closing. OnOpenStart loads the
 * month bar and the week, DoShow uncovers the ready day and picks the buttons, and the back key
 * and both buttons end in Collect. Collect waits for the ad, pays, plays the flights, moves the
 * month bar on and closes. Payment comes before the animations, so cutting them short costs the
 * player nothing. OnCloseStart and OnCloseComplete then undo what OnOpenStart set up.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Meta;

/// <summary>Uncovers the reward of the day and moves the month on. Every way out takes the reward; a video doubles it.</summary>
public sealed class DailyRewardPopup : Popup
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.daily_reward_popup;
    private const float CollectAnimationDuration = 0.5f;

    [Stored] private MonthRewardsProgressBar _progressBar = null!;
    [Stored] private DailyRewardDaysContainer _daysContainer = null!;
    [Stored] private GetOrNoButtonsElement _getOrNoButtons = null!;
    [Stored] private ShinyButton _collectButton = null!;
    [Stored] private BaseUiAnimation _collectButtonAnimation = null!, _headerAnimation = null!;
    [Stored] private Text _timerText = null!;
    [Stored] private ParticleSystem _coverPS = null!;
    [Stored] private FloatingObjects _coverAnimation = null!;

    /// <summary>
    /// The first flag lets one answer through per opening. The second remembers that this popup hid
    /// the shop button, so closing shows it again only in that case.
    /// </summary>
    private bool _isAnswered, _hidShopButton;

    public DailyRewardDayView? RewardView => _daysContainer.ReadyToCollectDayView;
    public GetOrNoButtonsElement GetOrNoButton => _getOrNoButtons;
    public ShinyButton CollectButton => _collectButton;

    public override void BackPressed() => Collect(1, static () => AdsManager.ShowInterstitial(InterstitialAdsPlacement.daily_reward_popup_cancel)).Forget();

    protected override void OnCreate()
    {
        base.OnCreate();
        // The player has accepted, and gets the doubled reward even if the video fails.
        _getOrNoButtons.Confirm += () => Collect(2, static () => AdsManager.ShowReward(Video)).Forget();
        _collectButton.Click += () => Collect(1, static () => Task.CompletedTask).Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _isAnswered = false;
        _getOrNoButtons.Hide();
        _headerAnimation.Hide();
        _collectButtonAnimation.Hide();
        _collectButton.Object.SetActive(false);
        // The bar starts one day behind: with 7 completed days it stands at 6, and
        // PlayMonthRewardCollection later moves it to 7.
        _progressBar.Init(DailyRewardDataManager.CompletedMonthDays, GameConfig.DailyRewardsConfig.MonthlyRewards);
        _daysContainer.SetData(DailyRewardDataManager.CurrentWeekDailyRewards);
        DailyRewardDataManager.ResetTimerTick += OnResetTimerTick;
        // Called once by hand so that the label is filled before the first tick. Without a timer
        // it gets a zero time.
        OnResetTimerTick(DailyRewardDataManager.NextRewardTimer?.TimeLeft ?? default);
        if (_hidShopButton = MainTopBar.Instance != null && MainTopBar.ShopButton.IsShown)
            MainTopBar.Instance!.ToggleShop(false);
        _coverPS.Transform.SetLocalScaleXY(1);
        _coverPS.Play();
        _coverAnimation.StartFloatingInstant();
    }

    protected override async Task DoShow()
    {
        _headerAnimation.DoShow(0).Forget();
        // The wait ends with a cancellation when Alive is cancelled, so the buttons below are not
        // brought up after that.
        await base.DoShow().WaitAsync(Alive);
        if (RewardView != null)
            await RewardView.PlayOpenAnimation();
        // The doubling offer needs both a reward and an available video. Otherwise the single
        // collect button appears, which also serves to close the popup when no day is ready.
        if (RewardView != null && Video.IsAvailable())
        {
            _getOrNoButtons.DoShow(0).Forget();
            Analytics.TrackRewardedOffer(Video);
            return;
        }
        _collectButton.Object.SetActive(true);
        _collectButtonAnimation.DoShow(0).Forget();
        _collectButton.StartPunch(3);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        // Pairs with the subscription in OnOpenStart; left out, each opening would add another
        // handler.
        DailyRewardDataManager.ResetTimerTick -= OnResetTimerTick;
        HideButtons();
        _progressBar.OnClose();
        // The days go now, but the bar only stops its animations and keeps its markers until
        // OnCloseComplete, so they stay in place while the window hides.
        _daysContainer.Dispose();
        _coverPS.Stop();
        _coverPS.Transform.DOScaleXY(0, 0.2f).With(Eases.InBack);
        _coverAnimation.StopFloatingInstant();
        if (_hidShopButton)
            MainTopBar.Instance!.ToggleShop(true);
    }

    protected override Task DoHide()
    {
        TooltipManager.DoHide();
        return Task.WhenAll(base.DoHide(), _headerAnimation.DoHide(0), MainTopBar.Instance?.ReturnLevelsPlace() ?? Task.CompletedTask);
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _coverPS.Stop(clear: true);
        _progressBar.Dispose();
    }

    private static void Queue(DailyTokenReward reward, int boost) => GameService.MainGameContainer.MergeRewardManager.AddRewards(reward.ToConfig(), reward.Amount * boost);

    // The rewards and the record of the day are saved in one write. Only the flights come later.
    private static void Pay(int day, DailyRewardConfig goods, int boost)
    {
        DataFolder.WriteTogether();
        DailyRewardDataManager.CollectWeekDay(day);
        foreach (var money in goods.CurrencyRewards)
            PlayerDataManager.Receive(money.Amount * boost, money.Type, GamePlacement.DailyRewards, CurrencyBarUpdateType.None);
        foreach (var token in goods.Tokens)
            Queue(token, boost);
    }

    /// <summary>
    /// Multiplies currencies and tokens by boost, so 50 coins with a boost of 2 are paid as 100.
    /// Monthly rewards are not boosted. Without a ready day no ad is shown and the popup just
    /// closes.
    /// </summary>
    private async Task Collect(int boost, Func<Task> showAd)
    {
        if (_isAnswered || ViewState != ViewState.Opened)
            return;
        // Set before the first await, so a second tap during the ad returns at the check above.
        _isAnswered = true;
        if (RewardView is { Day: var day, Config: var goods } view)
        {
            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            // Taken before the ad, so that the check after it concerns the opening in which the
            // player answered.
            var opening = Alive;
            _getOrNoButtons.Pause();
            // The popup may be closed from outside during the ad. The day is paid all the same.
            await showAd();
            // Asked again because time has passed during the ad; a day that can no longer be
            // collected is not paid.
            if (DailyRewardDataManager.IsWeekDayCanBeCollected(day))
                Pay(day, goods, boost);
            try
            {
                opening.ThrowIfCancellationRequested();
                HideButtons();
                await Task.WhenAll(view.PlayRewardApplyingAnimation(), FlyCurrencies(view, boost)).WaitAsync(opening);
            }
            catch (OperationCanceledException) when (Game.IsRunning)
            {
                // Pay credited the money without updating the bars, which the flights would have
                // done. As they were cut short, the bars are brought up to date here. The month
                // step and Close are skipped.
                goods.CurrencyRewards.ForEach(static money => MainTopBar.CatchUp(money.Type));
                return;
            }
            await PlayMonthRewardCollection();
            await Wait.Seconds(CollectAnimationDuration, opening);
        }
        Close();
    }

    /// <summary>
    /// Each currency starts from the reward view with the same index, or from the middle of the day
    /// when there are fewer views than currencies.
    /// </summary>
    private async Task FlyCurrencies(DailyRewardDayView view, int boost)
    {
        Sounds.Merge.m_obj_collect.PlaySound();
        await Wait.Seconds(0.25, Alive);
        await Task.WhenAll(view.Config.CurrencyRewards.Select((money, i) =>
            Fly(money.Type, money.Amount * boost, i < view.RewardViews.Count ? view.RewardViews[i].RewardImagePosition : view.Position)));
    }

    private async Task Fly(Currency currency, int amount, Vector3 from)
    {
        // Without a bar there is nothing to fly to, and the amount has already been credited by
        // Pay.
        if (MainTopBar.Get(currency) is not { } bar)
            return;
        // Energy borrows the place of the levels in the top bar; DoHide gives it back.
        if (currency == Currency.Energy)
            await MainTopBar.Instance!.LendLevelsPlace().WaitAsync(Alive);
        await bar.ApplyWithEffects(from, LayerHelper.Popup, amount);
    }

    /// <summary>
    /// Moves the bar by one day, which may make the marker of that day ready. A marker left ready
    /// by Init can be taken here too, but one call takes a single stage.
    /// </summary>
    private async Task PlayMonthRewardCollection()
    {
        await _progressBar.SetDay(_progressBar.CurrentDay + 1, force: false);
        if (_progressBar.ReadyToCollectStage is not { } stage || !DailyRewardDataManager.IsMonthDayCanBeCollected(stage.Day))
            return;
        DataFolder.WriteTogether();
        DailyRewardDataManager.CollectMonthDay(stage.Day);
        Queue(stage.RewardConfig, boost: 1);
        await stage.PlayCollectAnimation();
    }

    private void HideButtons()
    {
        _collectButton.StopPunch();
        _getOrNoButtons.DoHide(0).Forget();
        _collectButtonAnimation.DoHide(0).Forget();
    }

    /// <summary>
    /// Minutes are kept at 1 or more, so 40 seconds left are passed on as 0 hours and "01".
    /// </summary>
    private void OnResetTimerTick(TimeSpan timeLeft) => _timerText.Value = Texts.Common.HourMinute(timeLeft.Hours, $"{Math.Max(1, timeLeft.Minutes):00}");
}
