/*
 * Presents the finished season and hands out what is left of its rewards. OnOpenStart fills in the
 * level and builds one card for each currency or token, all still transparent; DoShow fades them
 * in after a short delay. The claim button collects through BattlePassDataManager and closes the
 * popup. OnCloseComplete empties the list and the fade groups, so the next opening starts without
 * old cards.
 */
using Lumora.Localization;

namespace Lumora.Meta;

/// <summary>Shows the end of a season: the level that the player has reached, and all rewards that they have earned and not taken.</summary>
public sealed class SeasonEndedPopup : Popup
{
    private const float DefaultButtonPosY = -7.85f, BottomButtonPosY = -11.6f, UpperContainerPosY = 3.24f;
    private const float PunchDelay = 3, FadeTime = 0.3f;

    [Stored] private Transform _upperContainer = null!;
    [Stored] private SceneObject _rewardsContainer = null!;
    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private Text _level = null!;
    [Stored] private ShinyButton _claimButton = null!;
    [Stored] private Text _buttonText = null!;
    [Stored] private HorizontalListView _listView = null!;
    [Stored] private FadeGroup _rewardsFadeGroup = null!, _fadeGroup = null!;
    [Stored] private ParticleSystem _vfxBase = null!, _vfxIfRewards = null!;
    [Stored] private FadeGroup _vfxFadeGroup = null!;

    private bool _closeInProgress;

    public ShinyButton ClaimButton => _claimButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _claimButton.Click += OnClaimClicked;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _closeInProgress = false;
        // Levels are counted from 0, so a reached level of 4 is shown as 5.
        _level.Value = $"{BattlePassDataManager.GetReachedLevel() + 1}";
        var rewards = BattlePassDataManager.GetAvailableRewards();
        var hasRewards = rewards.Count > 0;
        _rewardsContainer.SetActive(hasRewards);
        _buttonText.Value = hasRewards ? Texts.Common.Claim : Texts.Common.OK;
        _claimButton.Transform.Parent!.SetLocalPositionY(hasRewards ? BottomButtonPosY : DefaultButtonPosY);
        _upperContainer.SetLocalPositionY(hasRewards ? UpperContainerPosY : 0);
        _vfxBase.Play();
        _vfxFadeGroup.SetAlpha(0);
        _animation.SetAnimation(0, "appeare", loop: false).CompleteOnce += _ =>
        {
            // The appearance may end after closing has begun. Without this check the loop would
            // replace the "hide" animation.
            if (!_closeInProgress)
                _animation.SetAnimation(0, "loop", loop: true);
        };
        if (!hasRewards)
            return;
        _vfxIfRewards.Play();
        foreach (var (i, reward) in rewards.Index())
        {
            // Both checks can hold for one reward, which then gets two cards with the same index
            // and thus the same wave delay.
            if (reward.Currency != Currency.Unknown)
                Add(i, view => view.LoadIcon(reward.Currency, reward.CurrencyAmount));
            if (reward.TokenType != Merge.TokenType.Empty)
                Add(i, view => view.LoadIcon(reward.TokenType, reward.TokenLevel, reward.TokensAmount));
        }
        _listView.PlaceCards();
        _rewardsFadeGroup.SetAlpha(0);
    }

    protected override Task DoShow()
    {
        // The rewards hide themselves in their first frame, so they fade in after it.
        DelayedCall.Run(this, FadeTime, () =>
        {
            _vfxFadeGroup.Fade(1, FadeTime, FadeElements.All);
            _rewardsFadeGroup.Fade(1, FadeTime, FadeElements.All);
        });
        return base.DoShow();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _claimButton.StartPunch(PunchDelay);
        // Joined only once the popup is open, so that the opening's own fade does not disturb the
        // delayed one from DoShow. OnCloseComplete takes it out again.
        _fadeGroup.FadeGroups.Add(_vfxFadeGroup);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _closeInProgress = true;
        _animation.SetAnimation(0, "hide", loop: false);
        _claimButton.StopPunch();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _listView.Clear();
        _vfxBase.Stop();
        _vfxIfRewards.Stop();
        // Add puts two groups in here for each card. Left in, they would still be faded after
        // their cards have gone from the list.
        _rewardsFadeGroup.FadeGroups.Clear();
        _fadeGroup.FadeGroups.Remove(_vfxFadeGroup);
    }

    private void Add(int index, Action<TokenRewardView> load)
    {
        // When the recycler gives no view, the reward is left without a card and the others go on.
        if (Recycler.Get<TokenRewardView>() is not { } view)
            return;
        load(view);
        _listView.Add(view);
        view.TokenRewardVFX.SetWaveDelay(index);
        view.TokenRewardVFX.PlayVFX();
        _rewardsFadeGroup.FadeGroups.AddRange([view.FadeGroup, view.TokenRewardVFX.VfxFadeGroup]);
        view.TokenRewardVFX.VfxFadeGroup.SetAlpha(0);
    }

    private void OnClaimClicked()
    {
        // Taps while the popup opens or closes are ignored, so they cannot collect again.
        if (ViewState != ViewState.Opened)
            return;
        // The count is read before Close, because OnCloseComplete clears the list.
        BattlePassDataManager.CollectEndSeasonRewards(_listView.Count > 0);
        Close();
    }
}
