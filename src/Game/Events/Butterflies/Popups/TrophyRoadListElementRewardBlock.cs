/*
 * Shows one reward as available or collected. Init supplies the reward first, then
 * SetAvailableView or SetCollectedView sets the look; the list element that owns the card makes
 * the calls in that order.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>A card with one reward of a level. A click on it shows a tooltip.</summary>
public sealed class TrophyRoadListElementRewardBlock : Element, IClickable
{
    private const float Faded = 0.4f, CheckTime = 0.2f;

    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private Text _tokensAmountText = null!;
    [Stored] private Image _card = null!, _checkImage = null!;
    [Stored] private Sprite _waitingCard = null!, _collectedCard = null!;
    [Stored] private Image? _lockImage;
    [Stored] private float _iconSize = 0.7f;

    private MergeCatchEventConfig.TrophyRoadRewardConfig? _config;

    /// <summary>The lock on a reward that needs the golden ticket. Null on the other rewards.</summary>
    public Image? LockImage => _lockImage;

    public void Init(MergeCatchEventConfig.TrophyRoadRewardConfig config)
    {
        _config = config;
        _tokensAmountText.Value = config.AmountText;
        config.ShowOn(_tokenSpriteElement, _iconSize).Forget();
    }

    /// <summary>
    /// Sets back what SetCollectedView changed, because the same card can be given another level or
    /// state.
    /// </summary>
    public void SetAvailableView()
    {
        _checkImage.Object.SetActive(false);
        _card.Sprite = _waitingCard;
        _tokenSpriteElement.Icon.Transform.Opacity = 1;
        _tokensAmountText.Object.SetActive(true);
    }

    /// <summary>
    /// The finished look is set first, so that it is complete without the animation.
    /// </summary>
    public void SetCollectedView(bool animated)
    {
        _checkImage.Object.SetActive(true);
        _card.Sprite = _collectedCard;
        _tokenSpriteElement.Icon.Transform.Opacity = Faded;
        _tokensAmountText.Object.SetActive(false);
        _checkImage.SetAlpha(1);
        if (!animated)
            return;
        // The check mark starts invisible and at size zero, then fades in and grows over 0.2
        // seconds; OutBack takes it slightly past full size before it settles.
        _checkImage.SetAlpha(0);
        _checkImage.DOFade(1, CheckTime);
        _checkImage.Transform.SetLocalScaleXY(0).DOScaleXY(1, CheckTime).With(Eases.OutBack);
    }

    /// <summary>
    /// Before Init there is no reward, and a click does nothing.
    /// </summary>
    public void OnClick() => _config?.ShowTooltip(_tokenSpriteElement);
}
