/*
 * Fills one pooled cell with either a token or an amount of currency; each overload sets both the
 * picture and the text, because the same cell can serve either kind in turn.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>One of the rewards that a mission pays.</summary>
public sealed class MissionReward : ListElement
{
    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Text _amountText = null!;

    public void SetData(MissionTokenData token)
    {
        _icon.LoadIcon(token.TokenType, token.Level, 0.88f).Forget();
        _amountText.Value = $"x{token.Amount}";
    }

    public void SetData(ProtoGameResource money)
    {
        _icon.ShowInstead(money.Currency.Sprite(), 1.4f);
        _amountText.Value = $"+{money.Amount}";
    }
}
