using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Shows one of the two rewards of a level: the free one, or the one for players with the event's ticket. It is pale when the player has got the
/// reward.
/// </summary>
public sealed class AdditionalGridEventRewardSlotView : Component
{
    private const float CollectedAlpha = 0.4f;

    /// <summary>The lock on a reward that needs the ticket. Null for free rewards.</summary>
    [Stored] private Image? _lock;
    [Stored] private Image _checkImage = null!;
    [Stored] private bool _isPremium;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private FadeGroupAnimation _fadeGroupAnimation = null!;
    [Stored] private HorizontalLayout _horizontalLayout = null!;
    [Stored] private SceneObject _defaultBackground = null!, _grandPrizeBackground = null!;

    public bool IsLocked => _lock is { Object.ActiveSelf: true, Color.A: > 0 };
    public bool IsChecked => _checkImage.Object.ActiveSelf;
    public int RewardsCount => _horizontalLayout.Elements.Count;

    public void Init(EventReward reward, bool isCollected, bool isGrandPrize)
    {
        if (_lock != null)
        {
            _lock.SetAlpha(1);
            _lock.Object.SetActive(_isPremium && !AdditionalGridEventDataManager.IsPremiumPurchased);
        }
        _defaultBackground.SetActive(!isGrandPrize);
        _grandPrizeBackground.SetActive(isGrandPrize);
        if (reward.HasCurrency)
            CreateRewardView(isCollected)?.SetData(reward.CurrencyReward.Currency, reward.CurrencyReward.Amount, _isPremium);
        foreach (var token in reward.TokensReward.Where(static token => token.TokenType != TokenType.Empty))
            CreateRewardView(isCollected)?.SetData(token.TokenType, token.TokenLevel, token.TokenAmount, _isPremium).Forget();
        UpdateState(isCollected);
        _checkImage.SetAlpha(1);
    }

    /// <summary>Shows that the player has got the reward. Called after the player has bought the event's ticket.</summary>
    public void SetCompletedState()
    {
        UpdateState(true);
        _checkImage.SetAlpha(0);
        _checkImage.DOFade(1, _fadeGroupAnimation.ShowDuration);
        _fadeGroup.Fade(CollectedAlpha, _fadeGroupAnimation.ShowDuration, FadeElements.All);
        RemoveLock();
    }

    public void RemoveLock() => _lock?.DOFade(0, _fadeGroupAnimation.ShowDuration);

    public void Clear()
    {
        _horizontalLayout.Clear(release: true);
        _fadeGroup.FadeGroups.Clear();
    }

    private void UpdateState(bool isCollected)
    {
        _checkImage.Object.SetActive(isCollected);
        _fadeGroupAnimation.ShowAlpha = isCollected ? CollectedAlpha : 1;
    }

    private EventRewardView? CreateRewardView(bool isCollected)
    {
        if (Recycler.Get<EventRewardView>() is not { } view)
            return null;
        view.SetFadeGroupShowAlpha(isCollected ? CollectedAlpha : 1);
        _fadeGroup.FadeGroups.Add(view.FadeGroup);
        _horizontalLayout.Add(view);
        return view;
    }
}
