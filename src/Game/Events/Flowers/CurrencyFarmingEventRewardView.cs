using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Shows the prize of the step that the player is working on.</summary>
public sealed class CurrencyFarmingEventRewardView : Component
{
    private const float PunchScale = 1.2f, PunchTime = 0.3f, HopTime = 0.45f;

    [Stored] private TokenSpriteElement _tokenRewardElement = null!;
    [Stored] private Image _currencyReward = null!;
    [Stored] private Text _amountText = null!;
    [Stored] private float _iconScale = 1;
    [Stored] private Transform _container = null!;
    /// <summary>The place, relative to its frame, to which the prize jumps before it flies to the player.</summary>
    [Stored] private Vector2 _hop;

    /// <summary>The icon of the prize, from which the prize starts to fly.</summary>
    public Transform RewardTransform { get; private set; } = null!;

    public async Task SetData(CurrencyFarmingEventCheckPoint checkPoint, bool animated)
    {
        var isCurrency = checkPoint.HasCurrencyReward;
        _tokenRewardElement.Object.SetActive(!isCurrency);
        _currencyReward.Object.SetActive(isCurrency);
        RewardTransform = isCurrency ? _currencyReward.Transform : _tokenRewardElement.Transform;
        Settle();
        if (isCurrency)
        {
            _currencyReward.Sprite = checkPoint.CurrencyReward.Currency.Sprite();
            _amountText.Value = $"+{checkPoint.CurrencyReward.Amount}";
        }
        else
        {
            _tokenRewardElement.LoadIcon(checkPoint.TokenReward.TokenType, checkPoint.TokenReward.TokenLevel, _iconScale).Forget();
            _amountText.Value = $"x{checkPoint.TokenReward.TokenAmount}";
        }
        if (animated)
            await _container.Change(scale: PunchScale, duration: PunchTime).Ended(Alive);
    }

    /// <summary>Lets the prize jump out of its frame, so that the player sees what has been won.</summary>
    public Task HopOut()
    {
        var icon = RewardTransform;
        _amountText.Value = "";
        return new Sequence()
            .Append(icon.MoveLocalXTo(_hop.X, HopTime).With(Eases.InOutSine))
            .Join(icon.MoveLocalYTo(_hop.Y, HopTime).With(Eases.OutBack))
            .Join(icon.DOScaleXY(1.5f, HopTime).With(Eases.OutBack))
            .BindTo(icon).Ended(Alive);
    }

    /// <summary>Hides the icon, because the prize is on its way.</summary>
    public void Leave() => RewardTransform.Object.SetActive(false);

    public void Dispose() => _tokenRewardElement.Cancel();

    private void Settle()
    {
        RewardTransform.KillTweens();
        RewardTransform.SetLocalScaleXY(1);
        RewardTransform.LocalPosition = new(0, 0, RewardTransform.LocalPosition.Z);
    }
}
