namespace Lumora.Merge;

// The layout of a card. It is as wide as its targets need, and the tag of its reward is as wide as the amount.
public sealed partial class TaskListElement
{
    public const float SmallSizeX = 3.948055f, BigSizeX = 5.768198f;
    private const float EntryHeight = 4.4f, RewardBackSize = 2.219111f, DigitWidth = 0.293783f, RewardGap = 0.1f;
    /// <summary>Half the width of the collect button, in units of the world.</summary>
    private const float ButtonHalf = 1.5f;
    /// <summary>How far the collect button reaches below the post at the head of the order strip, in units of the world.</summary>
    private const float ButtonOverhang = 0.6f;
    /// <summary>The distance over which the collect button moves up while the card scrolls towards the post, in units of the world.</summary>
    private const float ButtonRun = 0.6f;
    /// <summary>The y position of the card's lowest visible point, which is the lower edge of the collect button.</summary>
    private const float ShownFrom = -2.85f;
    /// <summary>The y position of the card's highest visible point, which is the customer's hair.</summary>
    private const float ShownTo = 3.75f;
    /// <summary>How far the reward tags stick out beyond the card's right edge, in units of the world.</summary>
    private const float RewardOverhang = 0.14f;

    [Stored] private Image _background = null!, _rewardBackground = null!, _additionalRewardBackground = null!;
    [Stored] private Sprite _commonBackSprite = null!, _manyRewardsCommonBackSprite = null!, _commonRewardBackSprite = null!;
    [Stored] private Sprite _completedBackSprite = null!, _manyRewardsCompletedBackSprite = null!, _completedRewardBackSprite = null!;
    [Stored] private Transform _rewardsContainer = null!, _mainRewardContainer = null!, _additionalRewardContainer = null!;
    [Stored] private TokenSpriteElement _mainRewardIcon = null!, _additionalRewardIcon = null!;
    [Stored] private Text _mainRewardText = null!;
    [Stored] private Color _commonTextColor, _completedTextColor;
    [Stored] private float _currencyIconSize = 1;

    /// <summary>The place from which the main reward flies when it is collected.</summary>
    public Transform MainRewardTransform => _mainRewardIcon.Transform;
    public Transform AdditionalRewardTransform => _additionalRewardIcon.Transform;

    /// <summary>The area in the world that the card covers when nothing moves, with its button and the customer behind it.</summary>
    public Bounds ShownBounds =>
        new(Transform.ToWorld(new(0, (ShownFrom + ShownTo) / 2, 0)), new Vector3(_background.Size.X, ShownTo - ShownFrom, 0) * Transform.WorldScale);

    public int RewardAmount
    {
        set
        {
            _mainRewardText.Value = value < 10_000 ? $"+{value}" : $"+{value / 1000}k";
            ArrangeRewards();
        }
    }

    private bool HasExtraReward => Data.ExtraReward is { HasCurrencyReward: true } or { HasTokenReward: true };

    /// <summary>
    /// Moves the collect button up when the card scrolls towards the post at the head of the order strip. The card passes behind the post, and the
    /// button would stick out below it.
    /// </summary>
    /// <param name="room">The distance from the post to the middle of the card.</param>
    public void DrawInButton(float room)
    {
        var y = Math.Clamp((ButtonHalf + ButtonRun - room) / ButtonRun, 0, 1) * ButtonOverhang;
        if (_collectButton.Transform.LocalPosition.Y != y)
            _collectButton.SetLocalPositionY(y);
    }

    private void SetupRewards()
    {
        _additionalRewardContainer.Object.SetActive(HasExtraReward);
        ShowReward(Data.ExtraReward, _additionalRewardIcon);
        RewardAmount = ShowReward(Data.MainReward, _mainRewardIcon);
    }

    /// <returns>The amount of the reward.</returns>
    private int ShowReward(RewardConfig? reward, TokenSpriteElement icon)
    {
        icon.HideIcon();
        if (reward is { HasCurrencyReward: true })
        {
            (icon.Icon.Sprite, icon.Icon.Size) = (reward.Currency.Currency.Sprite(), new(_currencyIconSize));
            icon.ShowIcon();
            return reward.Currency.Amount;
        }
        if (reward is not { HasTokenReward: true })
            return 0;
        // The layout needs the icon's size before the picture has been loaded.
        icon.Icon.Size = Vector2.One;
        icon.LoadIcon(reward.Token.TokenConfig.TokenType, reward.Token.TokenConfig.TokenLevel, 0.5f).Forget();
        return reward.Token.Amount;
    }

    private void ArrangeRewards()
    {
        var text = _mainRewardText.TextSize.X;
        var (isSmall, isBig) = (text < 0.8f, text > 1.2f);
        var (growth, trim) = isBig ? ((_mainRewardText.Value.Length - 3) * DigitWidth, 0.037415f) : (0, 0);
        var tag = RewardBackSize + growth;
        var textStart = 0.2f - tag / 2;
        _mainRewardText.SetLocalPositionX(textStart + text / 2 + (isSmall ? 0.03f : 0));
        _mainRewardIcon.SetLocalPositionX(textStart + text + _mainRewardIcon.IconSize.X / 2 - growth / 4 + (isSmall ? 0.1103574f : text > 1.6f ? 0.1f : 0));
        _rewardBackground.Size = _rewardBackground.Size with { X = tag - trim };

        var extra = HasExtraReward ? _additionalRewardBackground.Size.X + RewardGap : 0;
        _additionalRewardContainer.SetLocalPositionX(-(tag + RewardGap) / 2);
        _mainRewardContainer.SetLocalPositionX((extra + trim) / 2);

        var width = Items.Count >= 3 ? BigSizeX : SmallSizeX + (HasExtraReward ? growth : 0);
        _rewardsContainer.SetLocalPositionX((width - tag - extra) / 2 + RewardOverhang);
        _background.Size = _background.Size with { X = width };
        Size = new(width, EntryHeight);
    }

    private void ChangeBackground(bool isCompleted)
    {
        var hasManyRewards = Items.Count == 0 || (HasExtraReward && Items.Count <= 2);
        _background.Sprite = hasManyRewards
            ? isCompleted ? _manyRewardsCompletedBackSprite : _manyRewardsCommonBackSprite
            : isCompleted ? _completedBackSprite : _commonBackSprite;
        _rewardBackground.Sprite = _additionalRewardBackground.Sprite = isCompleted ? _completedRewardBackSprite : _commonRewardBackSprite;
        _mainRewardText.Color = isCompleted ? _completedTextColor : _commonTextColor;
    }
}
