using Lumora.Merge;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>A row of the cup's leaderboard, with place, name, cups and the prize for that place.</summary>
public abstract class LeaderboardItemView : ListElement, Velmoran.UI.ICreatable
{
    /// <summary>Stands for a place that is not known. It is higher than all places that have pictures of their own.</summary>
    private const int NoPlace = 999;

    /// <summary>The pictures behind the number of the place, beginning with the first place. The last one serves all further places.</summary>
    [Stored] private Sprite[] _placeBackgroundSprites = [];
    /// <summary>The pictures behind the whole row, beginning with the first place. The last one serves all further places.</summary>
    [Stored] private Sprite[] _rowSprites = [];
    /// <summary>The pictures of the porthole in the row, beginning with the first place. The last one serves all further places.</summary>
    [Stored] private Sprite[] _portholeSprites = [];
    [Stored] private Image _placeBackgroundImage = null!, _row = null!, _porthole = null!;
    [Stored] private Text _placeText = null!, _playerNameText = null!, _scoreText = null!;
    [Stored] private AnimationsSet _animationsSet = null!;
    [Stored] private TokenSpriteElement _rewardSpriteElement = null!;
    [Stored] private Text _rewardAmountText = null!;
    [Stored] private BaseUiButton _rewardButton = null!;
    [Stored] private float _rewardNativeSizeMultiplier = 1, _currencySize = 1;

    public Text PlayerNameText => _playerNameText;
    public AnimationsSet AnimationsSet => _animationsSet;

    public virtual void OnCreate() => _rewardButton.Click += OnRewardButtonClicked;

    /// <param name="place">The place, from 0.</param>
    public virtual void Init(LeagueType leagueType, int place, string? displayName, int score)
    {
        SetLook(place);
        (_placeText.Value, _playerNameText.Value, _scoreText.Value) = ($"{place + 1}", displayName ?? "", $"{score}");
        var reward = GetLeagueData(leagueType).RewardConfigs.ElementAtOrDefault(place);
        if (reward is { HasCurrencyReward: true, CurrencyReward: var money })
        {
            _rewardSpriteElement.ShowInstead(money.Currency.Sprite(), _currencySize);
            _rewardAmountText.Value = $"{money.Amount}";
        }
        else if (reward is { HasTokenReward: true, TokenReward: var token })
        {
            _rewardSpriteElement.LoadIcon(token.TokenType, token.TokenLevel, _rewardNativeSizeMultiplier, showIcon: true).Forget();
        }
        ShowReward(reward is { HasCurrencyReward: true } or { HasTokenReward: true }, withAmount: reward is { HasCurrencyReward: true });
    }

    /// <summary>Shows only the player's name in the row, while place and score are not known.</summary>
    public virtual void SetEmpty(string? playerName)
    {
        SetLook(NoPlace);
        (_placeText.Value, _playerNameText.Value, _scoreText.Value) = ("-", playerName ?? "", "-");
        ShowReward(false, withAmount: false);
    }

    public Sprite GetPlaceBackgroundSprite(int place) => Choose(_placeBackgroundSprites, place);

    /// <summary>Called when the player clicks on the prize in the row. Does nothing, because the button's own animation is enough.</summary>
    private void OnRewardButtonClicked() { }

    private static Sprite Choose(Sprite[] sprites, int place) => sprites[Math.Clamp(place, 0, sprites.Length - 1)];

    private void SetLook(int place) =>
        (_placeBackgroundImage.Sprite, _row.Sprite, _porthole.Sprite) = (GetPlaceBackgroundSprite(place), Choose(_rowSprites, place), Choose(_portholeSprites, place));

    private void ShowReward(bool isShown, bool withAmount)
    {
        if (!isShown)
        {
            _rewardSpriteElement.Cancel();
            _rewardSpriteElement.HideIcon();
        }
        _rewardAmountText.Object.SetActive(withAmount);
        // The icon stands beside the amount, or in the middle when there is none.
        _rewardSpriteElement.Transform.SetLocalPositionX(withAmount ? -_rewardAmountText.Transform.LocalPosition.X : 0);
        _rewardButton.Collider!.Enabled = isShown;
    }
}
