using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The picture and amount of a dynamic offer, on its tile and in its popup.</summary>
public sealed class DynamicOfferRewardView : Component
{
    private const float FadeTime = 0.3f;

    [Stored] private Image _rewardImage = null!;
    [Stored] private TokenSpriteElement _tokenIcon = null!;
    [Stored] private Text _rewardText = null!;
    /// <summary>The scale of a token's picture.</summary>
    [Stored] private float _tokenScale;

    public Transform Picture => _rewardImage.Transform;

    public void Show(BaseDynamicOffer offer)
    {
        Cancel();
        _rewardText.Value = $"{offer.RewardCountPrefix}{offer.RewardCount}";
        _tokenIcon.Object.SetActive(offer is TokenDynamicOffer);
        _rewardImage.Object.SetActive(offer is CurrencyDynamicOffer);
        if (offer is TokenDynamicOffer token)
            _tokenIcon.LoadIcon(token.TokenType, token.TokenLevel, _tokenScale).Forget();
        else if (offer is CurrencyDynamicOffer money)
        {
            _rewardImage.Sprite = money.GetRewardImageSprite();
            _rewardImage.SetAlpha(0);
            _rewardImage.DOFade(1, FadeTime);
        }
    }

    /// <summary>Drops a picture that is still loading.</summary>
    public void Cancel()
    {
        _tokenIcon.Cancel();
        _rewardImage.KillTweens();
    }
}
