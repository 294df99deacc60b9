/*
 * Shows one level of a token chain on a pooled card item and lets a tap claim its reward. The
 * card's view calls Init, subscribes to Clicked and, on a tap, calls PlayRewardAnimation and then
 * records the reward as taken. The item never writes that record itself. OnReleased clears running
 * effects before the item is reused.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>A token on the album's card for a chain: a sticker, or an empty place with a question mark until the player has found the token. A tap on
/// a newly found one pays its reward.</summary>
public sealed class TokensCollectionItem : Element, IClickable, Velmoran.ObjectPool.IReleasable
{
    private const float IconScale = 0.77f;

    [Stored] private TokenSpriteElement _tokenSprite = null!;
    [Stored] private SceneObject _question = null!, _rewardContainer = null!, _arrow = null!;
    [Stored] private Image _rewardIcon = null!, _paper = null!;
    [Stored] private Text _rewardAmount = null!;
    [Stored] private Sprite _emptyPaper = null!, _newPaper = null!, _collectedPaper = null!;
    [Stored] private Transform _sticker = null!;
    [Stored] private ParticleSystem _collectVfx = null!;

    public event Action<TokensCollectionItem>? Clicked;

    public TokenType Type { get; private set; }
    public int Level { get; private set; }
    /// <summary>
    /// A snapshot from Init, whereas IsRewardCollected asks the record on every read.
    /// </summary>
    public bool TokenWasSpawned { get; private set; }
    public bool IsRewardCollected => CollectionsDataManager.IsTokenRewardCollected(Type, Level);

    public async Task Init(TokenType type, int level, bool showArrow)
    {
        (Type, Level, TokenWasSpawned) = (type, level, CollectionsDataManager.IsTokenSpawned(type, level));
        var (reward, pays) = (CollectionsConfig.SingleTokenReward, TokenWasSpawned && !IsRewardCollected);
        // Not found gives the empty paper, found but unpaid the new one, found and paid the
        // collected one.
        _paper.Sprite = !TokenWasSpawned ? _emptyPaper : pays ? _newPaper : _collectedPaper;
        _question.SetActive(!TokenWasSpawned);
        _arrow.SetActive(showArrow);
        _rewardContainer.SetActive(pays);
        _rewardIcon.Sprite = PurchaseConfig.GetCurrencySprite(reward.Currency);
        _rewardAmount.Value = $"{reward.CurrencyAmount}";
        _tokenSprite.Object.SetActive(TokenWasSpawned);
        // All else is set before this first await, so a caller that doesn't wait lacks only the
        // icon.
        if (TokenWasSpawned)
            await _tokenSprite.LoadIcon(type, level, IconScale);
    }

    public void OnClick()
    {
        // Once the view has recorded the reward, further taps end here, so it is not paid twice.
        if (TokenWasSpawned && !IsRewardCollected)
            Clicked.Raise(this);
    }

    /// <summary>Pays the reward for a newly found token at once, and then plays the animation.</summary>
    public void PlayRewardAnimation()
    {
        // Nothing here checks whether the reward was already paid; that rests on OnClick.
        var reward = CollectionsConfig.SingleTokenReward;
        PlayerDataManager.Receive(reward.CurrencyAmount, reward.Currency, GamePlacement.CollectionTokenReward, CurrencyBarUpdateType.None);
        MainTopBar.Get(reward.Currency)?.ApplyWithEffects(_rewardIcon.Transform.Position, LayerHelper.Popup, reward.CurrencyAmount).Forget();
        _rewardContainer.SetActive(false);
        _paper.Sprite = _collectedPaper;
        _collectVfx.Play();
        // A punch still running would keep changing the scale after the reset below.
        _sticker.KillTweens();
        _sticker.SetLocalScaleXY(1).PunchScale(new(0.16f, 0.16f, 0), 0.3f);
    }

    public void OnReleased()
    {
        // Init's icon load may still be pending, as the view doesn't await it.
        _tokenSprite.Cancel();
        _collectVfx.Stop(clear: true);
        _sticker.KillTweens();
        _sticker.SetLocalScaleXY(1);
    }
}
