/*
 * Fills the mark of a finished episode from its choice progress and hands out the token for seeing
 * all choices. Init sets the label, bar, token and button; a click then runs CollectReward, which
 * adds the reward, shrinks the icon and raises RewardCollected, so that the card can replace this
 * mark with the completed one.
 */
using System.Globalization;
using Lumora.Merge;

namespace Lumora.Story;

/// <summary>Shows how many choices of a finished episode the player has seen, and the token that all of them earn.</summary>
public sealed class ChoiceProgressEpisodeListItemInfo : BaseEpisodeListItemInfo, Velmoran.ObjectPool.IReleasable
{
    private const float IconSize = 0.433f, ShrinkTime = 0.3f;

    [Stored] private Text _progressLabel = null!;
    [Stored] private FadeGroupAnimation _fadeGroupAnimation = null!;
    // The look of a completed story has none of these.
    [Stored] private Image? _progressImage;
    [Stored] private TokenSpriteElement? _rewardView;
    [Stored] private BaseButton? _collectButton;
    [Stored] private ParticleSystem? _glowVfx;

    private EpisodeConfig _config = null!;

    /// <summary>Raised when the token was collected and has shrunk away. The pool forgets the listeners.</summary>
    public event Action<ChoiceProgressEpisodeListItemInfo>? RewardCollected;

    public override void Init(EpisodeConfig episode)
    {
        _config = episode;
        var (viewed, total) = episode.GetChoicesProgress();
        _progressLabel.Value = string.Create(CultureInfo.InvariantCulture, $"{viewed}/{total}");
        // The cast comes before the division, so 3 of 4 fills 0.75 of the bar and not 0.
        _progressImage?.FillAmount = (float)viewed / total;

        var isCollected = episode.IsChoicesRewardCollected();
        if (isCollected)
            _fadeGroupAnimation.Hide();
        else
            Show();
        var reward = isCollected ? null : episode.ChoicesReward;
        _rewardView?.Object.SetActive(reward is not null);
        if (reward is { } token && _rewardView != null)
        {
            // CollectReward leaves the icon at scale 0, and a pooled view may come back in that
            // state.
            _rewardView.Transform.LocalScale = Vector3.One;
            _rewardView.LoadIcon(token.Type, token.Level, IconSize).Forget();
        }
        // At 4 of 5 the token is shown but cannot be taken; at 5 of 5 the button starts to work.
        SetCollectable(reward is not null && viewed >= total);
    }

    public void Show() => _fadeGroupAnimation.Show();
    public Task DoShow() => _fadeGroupAnimation.DoShow(0);
    public Task DoHide() => _fadeGroupAnimation.DoHide(0);

    public void OnReleased()
    {
        RewardCollected = null;
        _rewardView?.Cancel();
    }

    protected override void OnWake() => _collectButton?.Click += () => CollectReward().Forget();

    private void SetCollectable(bool isCollectable)
    {
        _collectButton?.Collider!.Enabled = isCollectable;
        if (isCollectable)
            _glowVfx?.Play();
        else
            _glowVfx?.Stop();
    }

    private async Task CollectReward()
    {
        if (_config.IsChoicesRewardCollected() || _config.ChoicesReward is not { } token)
            return;
        // The collider goes off first, so that no second click arrives while the icon shrinks.
        SetCollectable(false);
        DataFolder.WriteTogether();
        GameService.MainGameContainer.MergeRewardManager.AddReward(new(token.Type, token.Level));
        StoryManager.OnChoicesRewardCollected(_config.Id);
        // The reward and its record both precede this wait, so an animation that is cut short
        // costs only the event.
        await _rewardView!.Transform.DOScaleXY(0, ShrinkTime).With(Eases.InBack).Ended(Alive);
        RewardCollected.Raise(this);
    }
}
