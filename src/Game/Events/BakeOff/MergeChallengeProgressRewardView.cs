using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Shows the tokens in the prize of one step, side by side.</summary>
public class MergeChallengeProgressRewardView : Element
{
    private const float FadeTime = 0.4f;

    [Stored] private TokenSpriteElement[] _rewardElements = [];
    /// <summary>The texts with the amounts, one for each icon.</summary>
    [Stored] private Text[] _amountTexts = [];
    [Stored] private float _nativeIconSize = 1;

    public IReadOnlyList<TokenSpriteElement> RewardsElements => _rewardElements;

    public void SetData(IReadOnlyList<MergeChallengeTokenReward> rewards, bool isCollected)
    {
        for (var i = 0; i < _rewardElements.Length; i++)
        {
            var isUsed = i < rewards.Count;
            _rewardElements[i].Object.SetActive(isUsed);
            _amountTexts[i].Value = isUsed ? $"x{rewards[i].Amount}" : "";
            if (isUsed)
                _rewardElements[i].LoadIcon(rewards[i].Type, rewards[i].Level, _nativeIconSize).Forget();
        }
        OnSetData(isCollected);
    }

    /// <summary>Hides one of the tokens with its amount, until other ones are shown.</summary>
    public void Empty(int index)
    {
        _rewardElements[index].HideIcon();
        _amountTexts[index].Value = "";
    }

    public void DoFade(float alpha)
    {
        foreach (var element in _rewardElements)
            element.DOFade(alpha, FadeTime, multiply: true);
    }

    protected void ShowAmounts(bool isOn)
    {
        foreach (var text in _amountTexts)
            text.Object.SetActive(isOn);
    }

    protected virtual void OnSetData(bool isCollected) { }
}
