namespace Lumora.Events;

/// <summary>The row of one level in the event's list of rewards, with its free reward and the one for players with the ticket.</summary>
public sealed class AdditionalGridEventLevelView : ListElement, Velmoran.UI.IReleasable
{
    [Stored] private Text _levelText = null!;
    [Stored] private AdditionalGridEventRewardSlotView _defaultReward = null!, _premiumReward = null!;
    [Stored] private AnimationsSet _animationsSet = null!;
    [Stored] private Image _background = null!;
    [Stored] private Sprite _defaultBackgroundSprite = null!, _completedBackgroundSprite = null!;
    [Stored] private Color32 _defaultOutlineColor, _completedOutlineColor;

    /// <summary>
    /// The level that the player has to complete for the rewards in this row. The row itself shows the number of the next level, which the player
    /// reaches by that.
    /// </summary>
    public int Level { get; private set; }
    public CheckpointData Data { get; private set; } = null!;
    public AdditionalGridEventRewardSlotView DefaultReward => _defaultReward;
    public AdditionalGridEventRewardSlotView PremiumReward => _premiumReward;

    public void Init(CheckpointData data, int level, bool isCollected)
    {
        (Data, Level) = (data, level);
        var isGrandPrize = level == AdditionalGridEventDataManager.CurrentConfig?.Rewards.LastLevel;
        _defaultReward.Init(data.MainReward, isCollected, isGrandPrize);
        _premiumReward.Init(data.PremiumReward, isCollected && AdditionalGridEventDataManager.IsPremiumPurchased, isGrandPrize);
        _levelText.Value = $"{level + 1}";
        _levelText.SetOutline(isCollected ? _completedOutlineColor : _defaultOutlineColor);
        _background.Sprite = isCollected ? _completedBackgroundSprite : _defaultBackgroundSprite;
        _animationsSet.Hide();
    }

    public void SetPremiumRewardsCompletedState() => _premiumReward.SetCompletedState();
    public void RemovePremiumLock() => _premiumReward.RemoveLock();
    public Task DoShow() => _animationsSet.DoShow(0);
    public Task DoHide() => _animationsSet.DoHide(0);

    public void OnReleased()
    {
        _defaultReward.Clear();
        _premiumReward.Clear();
    }
}
