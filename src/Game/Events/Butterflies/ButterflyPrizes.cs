using Lumora.Merge;

namespace Lumora.Events;

/// <summary>How prizes of the butterfly event are shown, wherever one is.</summary>
public static class ButterflyPrizes
{
    private const float TooltipZ = -15;

    extension(MergeCatchEventConfig.Prize prize)
    {
        /// <summary>The thing's picture, or that of the money as a thing of the board.</summary>
        /// <param name="currencyLevel">How rich that looks.</param>
        public Task ShowOn(TokenSpriteElement icon, float size, int currencyLevel = 3) => prize.HasTokenReward
            ? icon.LoadIcon(prize.TokenReward.TokenType, prize.TokenReward.TokenLevel, size)
            : icon.LoadIcon(prize.CurrencyReward.Currency.GetTokenType(), currencyLevel, size);

        /// <summary>Money explains itself.</summary>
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

        /// <summary>"x2" of a thing, "30" of money.</summary>
        public string AmountText => prize.HasTokenReward ? $"x{prize.TokenReward.TokenAmount}" : $"{prize.CurrencyReward.Amount}";
    }
}
