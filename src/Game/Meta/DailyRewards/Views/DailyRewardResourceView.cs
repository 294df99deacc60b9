/*
 * Shows a currency or a token through the same icon and label. Both SetData overloads end in
 * Reset, which leaves an open reward invisible until DoShow fades it in, and PlayCollectAnimation
 * later swaps it for the tick.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>One reward of a day: hidden, uncovered with its amount, or ticked off.</summary>
public sealed class DailyRewardResourceView : Element
{
    private const float TokenScale = 0.75f, CurrencySize = 1.2f, FadeTime = 0.2f;

    [Stored] private TokenSpriteElementWithTooltip _icon = null!;
    [Stored] private Text _countText = null!;
    [Stored] private Image _collectedImage = null!;

    /// <summary>
    /// Decides whether the icon can be tapped and whether the collect animation holds the amount.
    /// </summary>
    private bool _isToken;

    public Vector3 RewardImagePosition => _icon.Transform.Position;

    public void SetData(DailyCurrencyReward reward, bool isCollected)
    {
        _icon.ShowInstead(reward.Type.Sprite(), CurrencySize);
        Reset(isToken: false, $"{reward.Amount}", reward.Type.OutlineColor(), isCollected);
    }

    public void SetData(DailyTokenReward reward, bool isCollected)
    {
        _icon.LoadIcon(reward.Type, reward.Level, TokenScale).Forget();
        Reset(isToken: true, $"x{reward.Amount}", reward.OutlineColor, isCollected);
    }

    public void DoShow()
    {
        _icon.Object.SetActive(true);
        _icon.SetAlpha(0);
        _icon.Icon.DOFade(1, FadeTime);
        _countText.DOFade(1, FadeTime);
    }

    public Task PlayCollectAnimation()
    {
        _collectedImage.SetAlpha(0);
        _collectedImage.Transform.SetLocalScaleXY(0);
        // With the interval in seconds, a token takes 0.5 + 0.2 + 0.3 = 1 second and a currency 2,
        // because of the pause.
        return new Sequence()
            .Append(_icon.Transform.Change(scale: 1.15f, duration: 0.5f))
            .Join(_countText.Transform.Change(scale: 1.15f, duration: 0.5f))
            // The amount of a currency stays visible while the currency flies.
            .Interval(_isToken ? 0 : 1)
            .Append(_countText.Transform.DOScaleXY(0, FadeTime).With(Eases.InBack))
            .Join(_countText.DOFade(0, FadeTime))
            .Append(_collectedImage.Transform.DOScaleXY(1, 0.3f).With(Eases.OutBack))
            .Join(_collectedImage.DOFade(1, 0.3f))
            .BindTo(this)
            .Ended(Alive);
    }

    /// <summary>
    /// A collected reward shows its icon and tick at once, and its amount stays hidden. The scales
    /// return to 1 because an earlier collect animation leaves the amount at 0 and the icon
    /// enlarged.
    /// </summary>
    private void Reset(bool isToken, string amount, Color outline, bool isCollected)
    {
        _isToken = _icon.IsClickEnabled = isToken;
        _icon.Object.SetActive(isCollected);
        _icon.SetAlpha(1);
        _countText.Value = amount;
        _countText.SetOutline(outline);
        _countText.SetAlpha(0);
        _collectedImage.SetAlpha(isCollected ? 1 : 0);
        foreach (var part in (Transform[])[_icon.Transform, _countText.Transform, _collectedImage.Transform])
            part.SetLocalScaleXY(1);
    }
}
