using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>One of the goods in a letter. A tap on a token shows its tooltip.</summary>
public sealed class MailRewardView : ListElement, Velmoran.UI.IReleasable
{
    private const float IconScale = 1.1f, CurrencySize = 2;

    [Stored] private TokenSpriteElementWithTooltip _tokenSpriteElement = null!;
    [Stored] private Text _amountText = null!;

    public void Init(MailPopup.TokenReward reward)
    {
        _amountText.Value = $"x{reward.TokenAmount}";
        _tokenSpriteElement.IsClickEnabled = true;
        _tokenSpriteElement.LoadIcon(reward.TokenType, reward.TokenLevel, IconScale).Forget();
    }

    public void Init(MailPopup.CurrencyReward reward)
    {
        _amountText.Value = $"+{CurrencyExtensions.GetCurrencyAmountDisplayText(reward.Amount)}";
        _tokenSpriteElement.IsClickEnabled = false;
        _tokenSpriteElement.ShowInstead(reward.Currency.Sprite(), CurrencySize);
    }

    public void OnReleased() => _tokenSpriteElement.Cancel();
}
