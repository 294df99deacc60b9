using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

// The rewards of levels and of the ticket.
public sealed partial class AdditionalGridEventDataManager
{
    private const float TokenFlightTime = 0.4f;

    /// <summary>Adds experience in the event. The level rises by one at most, and what is left over counts towards the next level.</summary>
    public static void Adjust(int amount)
    {
        DataFolder.WriteTogether();
        Record.CurrentCurrency = (int)Math.Clamp((long)CurrentExp + amount, 0, int.MaxValue);
        if (IsNextLevelAvailable)
            RaiseLevelAndApplyReward(CurrentCheckpoint!).Forget();
        Instance.Save();
    }

    /// <summary>
    /// Lets the player buy the event's ticket, which adds a second reward to each level. Nothing changes if the purchase does not succeed.
    /// </summary>
    public static async Task BuyPremium(PurchaseReason reason)
    {
        if (IsEventRunning && !IsPremiumPurchased && Ticket is { } ticket && (await PurchaseManager.Purchase(ticket, reason)).IsSuccess)
            OnTicketPurchasedSuccessfully(addRewards: true);
    }

    /// <param name="addRewards">Whether to pay the second rewards of the levels that are completed already.</param>
    public static void OnTicketPurchasedSuccessfully(bool addRewards)
    {
        DataFolder.WriteTogether();
        Record.IsPremiumPurchased = true;
        Instance.Save();
        for (var level = 1; addRewards && level < CurrentLevel; level++)
            if (CurrentConfig?.Rewards.GetCheckpoint(level) is { } done)
            {
                Pay([done.PremiumReward.CurrencyReward], done.PremiumReward.TokensReward, done);
                MainTopBar.CatchUp(done.PremiumReward.CurrencyReward.Currency);
                ShowTokens(done.PremiumReward.TokensReward, done);
            }
        PremiumBought.Raise();
    }

    /// <summary>Takes the bought ticket away again. Used by the debug menu.</summary>
    internal static void TakeTicketBack()
    {
        Record.IsPremiumPurchased = false;
        Instance.Save();
    }

    private static async Task RaiseLevelAndApplyReward(CheckpointData done)
    {
        var (currencies, tokens) = GetRewards(done);
        Record.CurrentCurrency -= done.ExpAmount;
        Record.CurrentLevel++;
        Pay(currencies, tokens, done);

        var param = new AdditionalGridEventLevelUpPopup.LevelUpPopupParam { Level = CurrentLevel, Currencies = currencies, Tokens = tokens };
        // The popup's button lets the rewards fly to their counters. Without it they catch up.
        param.Rejected += CatchUp;
        param.Dropped += CatchUp;
        await Wait.Until(static () => !BasePage.OpenInProgress && MainTopBar.Get(Currency.EventExp) is not { IsAnimationPlaying: true }, Game.Running);
        await PopupAsyncManager.OpenAndWaitClose<AdditionalGridEventLevelUpPopup>(param).WaitAsync(Game.Running);
        ShowTokens(tokens, done);
        NewLevelAchieved.Raise(param.Level);
        if (CurrentConfig is { } config && param.Level > config.Rewards.LastLevel)
            Event.Complete();

        void CatchUp() => currencies.ForEach(static reward => MainTopBar.CatchUp(reward.Currency));
    }

    /// <summary>
    /// Returns the rewards of a completed level, including the second one if the player has the ticket. If both are of the same currency, they are
    /// added up.
    /// </summary>
    private static (List<EventCurrencyReward> Currencies, List<EventTokenReward> Tokens) GetRewards(CheckpointData done)
    {
        List<EventCurrencyReward> currencies = [done.MainReward.CurrencyReward.GetCopy()];
        if (!IsPremiumPurchased)
            return (currencies, [.. done.MainReward.TokensReward]);
        if (done.PremiumReward is { HasCurrency: true, CurrencyReward: var extra })
        {
            if (currencies.Find(reward => reward.Currency == extra.Currency) is { } same)
                same.SetAmount(same.Amount + extra.Amount);
            else
                currencies.Add(extra.GetCopy());
        }
        return (currencies, [.. done.MainReward.TokensReward, .. done.PremiumReward.TokensReward]);
    }

    private static void Pay(IEnumerable<EventCurrencyReward> currencies, IEnumerable<EventTokenReward> tokens, CheckpointData source)
    {
        foreach (var reward in currencies.Where(static reward => reward.Currency != Currency.Unknown))
            PlayerDataManager.Receive(reward, GamePlacement.SecondField_Reward, CurrencyBarUpdateType.None);
        foreach (var token in tokens)
            GetQueue(source)?.Keep(ToToken(token), token.TokenAmount);
    }

    private static void ShowTokens(IEnumerable<EventTokenReward> tokens, CheckpointData source)
    {
        foreach (var token in tokens)
            GetQueue(source)?.FlyKept(ToToken(token), token.TokenAmount, new(default, TokenFlightTime, Scaled: true, default, SortsTaskList: true)).Forget();
    }

    private static MergeRewardManager? GetQueue(CheckpointData source) => (source.IsMainMergeReward ? GameService.MainGameContainer : GameContainer)?.MergeRewardManager;
    private static RewardConfig.TokenConfig ToToken(EventTokenReward reward) => new(reward.TokenType, reward.TokenLevel, reward.LootId);

    /// <summary>
    /// Called when a purchase of the event's ticket is found that was paid for but not delivered, because the game was closed. If the event has ended
    /// since, the second rewards of the levels reached there are paid all the same.
    /// </summary>
    private static void OnUndeliveredFound(PurchaseDataManager.DeferredProduct goods)
    {
        if (goods.AdditionalGridEventTicket && !IsPremiumPurchased)
            OnTicketPurchasedSuccessfully(addRewards: true);
    }
}
