using Lumora.Data;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>A plain token of a chain, and the base of every kind that shows its own picture.</summary>
public class Token : BaseToken
{
    private const float LeavingTime = 0.3f;

    [Stored] private BaseTokenView _tokenView = null!;

    private Tween? _partFade;

    /// <summary>The container of what some kinds of tokens show in addition to their picture. It fades together with the picture.</summary>
    protected virtual Transform? FadingPart => null;

    public TokenSpriteElement Icon => _tokenView.Icon;
    /// <summary>Whether the token is used up or sold, and is shrinking away.</summary>
    public bool IsLeaving { get; private set; }

    public override bool CanBeMerged => !IsLeaving;
    public override bool CanDrag => !IsLeaving;

    public bool IsSellAllowed => TutorialController.IsStepCompleted(TutorialId.Merge)
        && (!TokenHelper.IsParent(Type) || TokenHelper.IsDisposableParent(Type) || IsParentSellAllowed);

    /// <summary>
    /// Whether a token from a generator's chain may be sold. Pieces of a generator may not until the player has built one from them.
    /// </summary>
    protected virtual bool IsParentSellAllowed => TokenHelper.IsParent((Type, DataManager.GetMaxUnlockedLevel(Type)));

    protected bool IsAdsInProgress { get; private set; }
    protected bool CanBeDiscarded => IsSellAllowed && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.TokensDiscard);

    /// <summary>Plays the sound of merging two tokens of that level.</summary>
    public static void PlaySound(int level) => MergeSound(level).PlaySound();

    public static SoundClip? MergeSound(int level) => level switch
    {
        1 => Sounds.Merge.merge_01,
        2 => Sounds.Merge.merge_02,
        3 => Sounds.Merge.merge_03,
        4 => Sounds.Merge.merge_04,
        5 => Sounds.Merge.merge_05,
        6 => Sounds.Merge.merge_06,
        7 => Sounds.Merge.merge_07,
        _ => Sounds.Merge.merge_08,
    };

    public override void OnReceived()
    {
        _tokenView.SetAlpha(1);
        Icon.HideIcon();
    }

    public override void Init(TokenData tokenData, GameController gameController)
    {
        IsLeaving = IsAdsInProgress = false;
        base.Init(tokenData, gameController);
        _tokenView.EnableMaxLevelIndicator(!HasUpgrade);
        LoadIcon().Forget();
    }

    public override void ShowUpgrade(bool playAnimation)
    {
        // A picture that was missing may have been downloaded since.
        Icon.LoadIcon(Type, Level).Forget();
        if (playAnimation)
            Transform.Change();
    }

    public override Task DoFade(float fade, Ease ease)
    {
        _partFade?.Kill();
        if (FadingPart is { } part)
            _partFade = Tween.Float(() => part.Opacity, opacity => part.Opacity = opacity, fade, BaseTokenView.FadeTime).With(ease).BindTo(this);
        return _tokenView.DoFade(fade, ease);
    }

    public override void SetAlpha(float value)
    {
        _tokenView.SetAlpha(value);
        FadingPart?.Opacity = value;
    }

    public override void StopFade() => _tokenView.StopFade();
    public void DisableMaxLevelIndicator() => _tokenView.EnableMaxLevelIndicator(false);

    /// <summary>
    /// Shrinks the token away. It stays on its cell until the caller removes it, but can no longer be touched. Null when it is already shrinking.
    /// </summary>
    public Tween? Hide()
    {
        if (IsLeaving)
            return null;
        IsLeaving = true;
        Wrapper.Hold();
        UpdateInfo();
        Transform.KillTweens();
        return Transform.DOScaleXY(0, LeavingTime).With(Eases.InBack);
    }

    /// <summary>
    /// Shrinks the token away and then removes it from the board. If the page closes before that, the token is removed when the board is next shown.
    /// </summary>
    public void Dispose() => Hide()?.OnCompleted(() => GameController.Grid.Remove(this, release: true));

    public override ButtonsFlowParams? GetInfoPanelParams()
    {
        if (IsLeaving || TokenConfig is not { CanBeSold: true } config || TokenData.Modifier is LockedTokenModifier or BubbleTokenModifier || !CanBeDiscarded)
            return null;
        return config.SellingPrice == 0 ? new() { CanBeRemoved = true } : new() { MainButtonParams = SellButton(config) };
    }

    public override string ToolTip() =>
        (Type == TokenType.CoffeeBeans ? Texts.ToolTip.AddCoffeeBeans + "\n" : "") + (HasUpgrade ? Texts.Page.Merge.WithUpgrade : Texts.ToolTip.MaxLevel);

    public override void OnReleased()
    {
        base.OnReleased();
        Icon.Cancel();
    }

    protected virtual async Task LoadIcon()
    {
        var alive = Alive;
        await Icon.LoadIcon(Type, Level).WaitAsync(alive);
        // The chain's animations are loaded beforehand. Most chains have none.
        foreach (var part in (string[])["Animation", "Effects", $"Animation_Open_{Level}"])
            await TokenHelper.PreloadAnimation(Type, $"AnimatedTokens/{Type}_{part}", alive).WaitAsync(alive);
    }

    protected ButtonParams SellButton(BaseTokenConfig config) => new()
    {
        Title = Texts.Common.Sell,
        ButtonText = $"+{config.SellingPrice}",
        IconSpriteKey = $"Currency/{config.SellingCurrencyType}",
        ClickCallback = CallSell,
    };

    protected ButtonParams UseButton() => new() { Title = Texts.Common.UseIt, ButtonText = "", IconSpriteKey = "Common/Use", ClickCallback = CallUse };

    /// <summary>Shows a rewarded video, while input is blocked. Returns whether the reward was earned; if not, a message tells the player.</summary>
    protected Task<bool> WatchVideo(RewardAdsPlacement placement) => AdsManager.ShowRewardWithMessage(placement, Transform).WaitAsync(Alive);

    /// <summary>
    /// Creates the info panel's button that skips the countdown of an <see cref="ISkipTimerToken"/> for a video. The countdown pauses during the
    /// video.
    /// </summary>
    /// <param name="goOn">Sets the countdown up again from the saved deadline, when the video has earned nothing.</param>
    protected AdsButtonParams VideoSkipButton(string title, RewardAdsPlacement placement, Timer countdown, Action goOn)
    {
        Analytics.TrackRewardedOffer(placement);
        return new(title, () => AdsUnlock(placement, countdown, goOn).Forget());
    }

    private async Task AdsUnlock(RewardAdsPlacement placement, Timer countdown, Action goOn)
    {
        if (IsAdsInProgress)
            return;
        var (alive, isRewarded) = (Alive, false);
        IsAdsInProgress = true;
        countdown.Pause();
        try
        {
            isRewarded = await WatchVideo(placement);
        }
        finally
        {
            IsAdsInProgress = false;
            if (!isRewarded && !alive.IsCancellationRequested)
                goOn();
        }
        if (isRewarded)
            CallSkip((ISkipTimerToken)this, byAds: true);
    }
}
