using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Shows how much of a collection the player has, and the reward for all of it. The reward is paid once, before anything moves.</summary>
public sealed class ProgressBarWithReward : Component, IClickable
{
    private const float IconScale = 0.673f, IconSize = 1.35f;
    private const float MoveTime = 0.3f, PauseBeforeReward = 0.3f;
    /// <summary>The distance from the middle of the icon to the end of the tooltip's tail, in units of the world.</summary>
    private const float TooltipDistance = 1.1232f;
    private const float TooltipZ = -15;

    private static readonly Color AmountOutline = new(0.81f, 0.46f, 0.63f, 1);

    [Stored] private Text _progressText = null!, _rewardAmount = null!;
    [Stored] private Image _progress = null!;
    [Stored] private TokenSpriteElement _rewardIcon = null!;
    /// <summary>Holds the reward's icon and all that belongs to it.</summary>
    [Stored] private SceneObject _rewardPlace = null!;
    [Stored] private AlbumStamp _stamp = null!;

    private int _currentValue, _maxValue;
    /// <summary>The reward that is still to be paid, or null.</summary>
    private CollectionReward? _reward;
    private GamePlacement _gamePlacement;
    private Tween? _updateTween;

    /// <summary>Raised twice for each reward: when it is paid, so that handlers can record that in the same write, and when it has flown
    /// away.</summary>
    public event Action? RewardCollected;

    public bool IsCompleted => _currentValue >= _maxValue;

    /// <param name="reward">The reward for the whole collection, or null if it pays nothing.</param>
    public void Init(int currentValue, int maxValue, CollectionReward? reward, bool rewardCollected, GamePlacement placement)
    {
        _updateTween?.Kill();
        (_maxValue, _reward, _gamePlacement) = (maxValue, rewardCollected ? null : reward, placement);
        ShowValue(currentValue);
        _progress.FillAmount = ShareOf(currentValue);
        _stamp.Set(IsCompleted && _reward is null);
        _rewardPlace.SetActive(_reward is not null);
        if (_reward is not null)
            ShowReward(_reward).Forget();
    }

    /// <summary>Moves the bar, and pays the reward for a complete collection. Returns when all has moved; a newer call takes over.</summary>
    public async Task UpdateValue(int value)
    {
        _updateTween?.Kill();
        var use = Alive;
        var reward = value >= _maxValue ? await CollectReward().WaitAsync(use) : null;
        var update = new Sequence()
            .Append(_progress.DOFillAmount(ShareOf(value), MoveTime))
            .Join(Tween.Int(() => _currentValue, ShowValue, value, MoveTime));
        if (reward is not null)
            update.Append(reward).After(PauseBeforeReward);
        _updateTween = update.EndWith(this);
        if (!await update.Ended(use) || !IsCompleted)
            return;
        if (reward is not null)
            RewardCollected.Raise();
        await _stamp.Press();
    }

    /// <summary>Shows the tooltip of a token that the whole collection will pay.</summary>
    public void OnClick()
    {
        if (_reward is not { TokenReward: { Type: not TokenType.Empty } token } || IsCompleted)
            return;
        TooltipManager.DoShow(new()
        {
            Type = token.Type,
            Level = token.Level,
            Bounds = new(_rewardIcon.Transform.Position, new(new Vector2(TooltipDistance * 2), 0)),
            Layer = LayerHelper.Popup,
        }, TooltipZ);
    }

    private float ShareOf(int value) => _maxValue > 0 ? ((float)value / _maxValue).Clamp01() : 1;

    private void ShowValue(int value)
    {
        _currentValue = value;
        _progressText.Value = IsCompleted ? Texts.Popup.Collections.Completed : $"{value}/{_maxValue}";
    }

    private async Task ShowReward(CollectionReward reward)
    {
        var isToken = reward.TokenReward.Type != TokenType.Empty;
        var amount = isToken ? reward.TokenRewardAmount : reward.CurrencyAmount;
        _rewardAmount.Value = amount > 1 ? $"{amount}" : "";
        if (isToken)
            await _rewardIcon.LoadIcon(reward.TokenReward.Type, reward.TokenReward.Level, IconScale);
        else
            _rewardIcon.ShowInstead(PurchaseConfig.GetCurrencySprite(reward.Currency), IconSize);
    }

    /// <summary>Pays the reward before the first wait. Returns the animation of its flight, or null when nothing was due.</summary>
    private async Task<Tween?> CollectReward()
    {
        if (_reward is not { } reward)
            return null;
        _reward = null;
        var isToken = reward.TokenReward.Type != TokenType.Empty;
        if (reward.Currency != Currency.Unknown)
            PlayerDataManager.Receive(reward.CurrencyAmount, reward.Currency, _gamePlacement, CurrencyBarUpdateType.None);
        if (isToken)
            GameService.MainGameContainer.MergeRewardManager.AddRewards(new RewardConfig.TokenConfig(reward.TokenReward.Type, reward.TokenReward.Level), reward.TokenRewardAmount);
        RewardCollected.Raise();

        var icon = _rewardIcon.Transform;
        if (reward.Currency != Currency.Unknown)
            MainTopBar.Get(reward.Currency)?.ApplyWithEffects(icon.Position, LayerHelper.Popup, reward.CurrencyAmount).Forget();
        var use = Alive;
        var floating = await AddressableRecycler.Get<FloatingReward>(FloatingReward.Key);
        if (floating == null || use.IsCancellationRequested)
        {
            AddressableRecycler.Release(floating);
            return null;
        }
        floating.SetupToParent(this);
        floating.Position = icon.Position with { Z = icon.Position.Z - 5 };
        _rewardPlace.SetActive(false);
        return floating.Play(_rewardIcon.IconSprite, isToken ? reward.TokenRewardAmount : reward.CurrencyAmount, AmountOutline,
            _rewardIcon.IconSize.X / _rewardIcon.Icon.NativeSize.X);
    }
}
