/*
 * Draws one item that the first orders still lack, lowers its level by a configured step and
 * offers a single token of it.
 */
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Offers a token that one of the first orders lacks, or one some levels below it.</summary>
public sealed class TaskTokenDynamicOffer(DynamicOfferData data) : TokenDynamicOffer(data)
{
    private const int LevelDecreaseIndex = 0, TokenLevelIndex = 1, TasksAmountIndex = 2;

    public override RewardAdsPlacement AdsPlacement => RewardAdsPlacement.dynamic_offer_task_token;
    public override GamePlacement GamePlacement => GamePlacement.DynamicOffer_TaskToken;

    protected override (TokenType Type, int Level, int Count, int Price)? Choose()
    {
        if (GameContainer.GameController == null || GameContainer.GameController.GetMechanics<TasksMechanics>() is not { } orders
            || Data.IntegerAt(TasksAmountIndex) is not { } cards || Data.IntegerAt(TokenLevelIndex) is not { } lowest || Data.IntegerAt(LevelDecreaseIndex) is not { } decrease)
            return null;

        // Except also merges equal items within one card, but a token lacking in two cards stays
        // in the list twice and is drawn more often.
        var lacking = orders.TaskList.TaskListElements.Take(cards).SelectMany(static card => card.Items.Except(card.CompletedItems))
            .Where(target => target.Level >= lowest && !GlobalRestrictionsConfig.Restrictions.Contains(target.TokenType) && GameContainer.MergeDataManager.IsTokenViewed(target.TokenType, target.Level))
            .ToList();
        if (lacking.Count == 0)
            return null;
        var chosen = lacking[Chance.Range(0, lacking.Count)];
        // The filters above tested the level before this step: with a lowest level of 5 and a
        // decrease of 2, a target of level 5 gives a token of level 3.
        var (type, level) = (chosen.TokenType, chosen.Level - decrease);
        var inBubble = Data.IsPriceComputed ? TokensConfig.BubbleConfig.GetConfig(type, level) : null;
        // The default price serves both when no price is computed and when the bubble has no
        // entry.
        return (type, level, 1, inBubble?.UnlockPrice ?? DynamicOffersConfig.GlobalConfig.DefaultTokenPrice);
    }
}
