using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The button that starts a mission. It shows the price that is still to be paid.</summary>
public sealed class MissionGoButton : ShinyButton
{
    /// <summary>The label for a mission that is paid or costs nothing.</summary>
    [Stored] private Text _textPurchased = null!;
    [Stored] private Text _currencyGo = null!, _tokenAmountText = null!;
    [Stored] private SceneObject _tokenStateContainer = null!;
    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;

    public void SetData(BaseMissionData mission)
    {
        var (money, token) = (mission.Price.GameResource, mission.Price.Token);
        var costsMoney = !mission.IsPurchased && money.Currency != Currency.Unknown;
        var costsTokens = !mission.IsPurchased && !costsMoney && token.TokenType != TokenType.Unavailable;
        _textPurchased.Object.SetActive(!costsMoney && !costsTokens);
        _currencyGo.Object.SetActive(costsMoney);
        _tokenStateContainer.SetActive(costsTokens);
        if (costsMoney)
            _currencyGo.Value = Texts.MissionsToDoPopup.CurrencyGo(money.Currency, money.Amount);
        if (!costsTokens)
            return;
        _tokenSpriteElement.LoadIcon(token.TokenType, token.Level, 1.14f).Forget();
        _tokenAmountText.Value = $"x{token.Amount}";
    }
}
