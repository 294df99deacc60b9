using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Shows the prizes of the butterfly event, wherever there are any.</summary>
public static class ButterflyPrizes
{
    private const float TooltipZ = -15;

    extension(MergeCatchEventConfig.Prize prize)
    {
        /// <summary>Shows the picture of the prize's token. A currency is shown as the token that stands for it on the board.</summary>
        /// <param name="currencyLevel">The level of the token that stands for a currency.</param>
        public Task ShowOn(TokenSpriteElement icon, float size, int currencyLevel = 3) => prize.HasTokenReward
            ? icon.LoadIcon(prize.TokenReward.TokenType, prize.TokenReward.TokenLevel, size)
            : icon.LoadIcon(prize.CurrencyReward.Currency.GetTokenType(), currencyLevel, size);

        /// <summary>Shows a tooltip that explains the prize's token. Nothing happens for a currency, which has no tooltip.</summary>
        public void ShowTooltip(TokenSpriteElement icon)
        {
            if (!prize.HasTokenReward)
                return;
            TooltipManager.DoShow(new()
            {
                Type = prize.TokenReward.TokenType,
                Level = prize.TokenReward.TokenLevel,
                Bounds = new(icon.Transform.Position, new(icon.IconSize, 0)),
                Action = TooltipManager.DoHide,
                Layer = LayerHelper.Popup,
            }, TooltipZ);
        }

        /// <summary>The prize's amount as text: "x2" for tokens, "30" for a currency.</summary>
        public string AmountText => prize.HasTokenReward ? $"x{prize.TokenReward.TokenAmount}" : $"{prize.CurrencyReward.Amount}";
    }
}
