using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>One reward of a level. A tap on a token shows its tooltip.</summary>
public sealed class BattlePassRewardView : ListElement, IClickable
{
    public const string Key = "BattlePassRewardView";

    /// <summary>The scale of a token's picture.</summary>
    public const float TokenSize = 1.08f;
    /// <summary>The width of a currency's icon in units of the world, a little less than that of a token.</summary>
    private const float CurrencySize = 1.8f;
    private const float TakenAlpha = 0.4f, TextTime = 0.2f, TooltipDepth = -15;

    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private Text _amountText = null!;
    [Stored] private FadeGroupAnimation _fadeGroupAnimation = null!;
    /// <summary>The outline of the amount on a free card.</summary>
    [Stored] private Color32 _defaultOutline;
    /// <summary>The outline of the amount on a gold card.</summary>
    [Stored] private Color32 _premiumOutline;

    private Tween? _textChangingTween;
    private TokenType _tokenRewardType;
    private int _tokenRewardLevel;

    public int Amount { get; private set; }
    public Color32 OutlineColor { get; private set; }
    public bool IsToken => _tokenRewardType != TokenType.Empty;
    public Sprite? IconSprite => _tokenSpriteElement.IconSprite;
    public FadeGroupAnimation FadeGroupAnimation => _fadeGroupAnimation;

    public void Init(int amount, bool isPremium)
    {
        Amount = amount;
        OutlineColor = isPremium ? _premiumOutline : _defaultOutline;
        _amountText.SetOutline(OutlineColor);
    }

    public void LoadCurrencyIcon(Currency currencyType)
    {
        (_tokenRewardType, _tokenRewardLevel) = (TokenType.Empty, 0);
        _amountText.Value = $"+{Amount}";
        _tokenSpriteElement.ShowInstead(currencyType.Sprite(), CurrencySize);
    }

    /// <summary>Shows a token of the board. Its picture may appear later.</summary>
    public void LoadTokenIcon(TokenType type, int level)
    {
        (_tokenRewardType, _tokenRewardLevel) = (type, level);
        _amountText.Value = $"x{Amount}";
        _tokenSpriteElement.LoadIcon(type, level, TokenSize).Forget();
    }

    public void SetCollectedView(bool withAnimation)
    {
        _textChangingTween?.Kill();
        _fadeGroupAnimation.ShowAlpha = TakenAlpha;
        _fadeGroupAnimation.Switch(isShown: true, withAnimation);
        if (!withAnimation)
        {
            _amountText.Object.SetActive(false);
            return;
        }
        _textChangingTween = new Sequence()
            .Append(_amountText.DOFade(0, TextTime))
            .Join(_amountText.Transform.DOScaleXY(0.5f, TextTime))
            .OnCompleted(() => _amountText.Object.SetActive(false))
            .EndWith(this);
    }

    public void SetCommonView()
    {
        _textChangingTween?.Kill();
        _fadeGroupAnimation.ShowAlpha = 1;
        _fadeGroupAnimation.Show();
        _amountText.Object.SetActive(true);
        _amountText.SetAlpha(1);
        _amountText.Transform.SetLocalScaleXY(1);
    }

    public void OnClick()
    {
        if (IsToken)
            TooltipManager.DoShow(new()
            {
                Type = _tokenRewardType,
                Level = _tokenRewardLevel,
                Layer = LayerHelper.Popup,
                Bounds = TooltipParams.BoundsOf(Transform, _tokenSpriteElement.IconSize),
            }, TooltipDepth);
    }
}
