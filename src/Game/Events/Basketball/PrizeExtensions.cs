using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Events;

/// <summary>Reads and shows the reward of an event's checkpoint, which is either a token or a currency.</summary>
internal static class PrizeExtensions
{
    private const float CurrencySize = 1.7f;

    extension(CollectionReward prize)
    {
        public bool IsToken => prize.TokenRewardAmount > 0;
        public int Amount => prize.IsToken ? prize.TokenRewardAmount : prize.CurrencyAmount;

        public async Task ShowIn(TokenSpriteElement icon)
        {
            if (prize.IsToken)
                await icon.LoadIcon(prize.TokenReward.Type, prize.TokenReward.Level);
            else
                icon.ShowInstead(prize.Currency.Sprite(), CurrencySize);
        }
    }
}
