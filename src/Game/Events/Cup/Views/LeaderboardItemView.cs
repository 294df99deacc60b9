using Lumora.Merge;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>A row of the cup's table: place, name, cups, and what the place wins.</summary>
public abstract class LeaderboardItemView : ListElement, Velmoran.UI.ICreatable
{
    /// <summary>Beyond all that have a look of their own.</summary>
    private const int NoPlace = 999;

    /// <summary>By place. The last one is that of all others.</summary>
    [Stored] private Sprite[] _placeBackgroundSprites = [], _rowSprites = [], _portholeSprites = [];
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

    /// <param name="place">From 0.</param>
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

    /// <summary>Nobody knows her place yet.</summary>
    public virtual void SetEmpty(string? playerName)
    {
        SetLook(NoPlace);
        (_placeText.Value, _playerNameText.Value, _scoreText.Value) = ("-", playerName ?? "", "-");
        ShowReward(false, withAmount: false);
    }

    public Sprite GetPlaceBackgroundSprite(int place) => Choose(_placeBackgroundSprites, place);

    /// <summary>The button's own answer is all.</summary>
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
        // Beside the amount, or alone in the middle.
        _rewardSpriteElement.Transform.SetLocalPositionX(withAmount ? -_rewardAmountText.Transform.LocalPosition.X : 0);
        _rewardButton.Collider!.Enabled = isShown;
    }
}
