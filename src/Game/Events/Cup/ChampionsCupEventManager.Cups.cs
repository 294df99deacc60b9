using Lumora.Data;
using Lumora.Merge;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

// How she comes by cups, and how the keeper of the scores hears of them.
public static partial class ChampionsCupEventManager
{
    private const string Flight = "Flying_Cups_Event_Currency";
    /// <summary>Seconds until a gain that was not taken is sent again. They double each time.</summary>
    private const double FirstPause = 2, LongestPause = 300;

    /// <summary>Earned in this season, and not yet taken by the keeper.</summary>
    private static int _unsent;
    private static bool _isSending;

    /// <summary>No other gain has it, also in a run that repeats the chances of an earlier one.</summary>
    private static string NewWrite => $"{Clock.UtcNow.Ticks:x}-{Chance.NewGuid():N}";

    /// <summary>Buys the next deal for a player who can pay it. What the keeper does not take costs nothing.</summary>
    public static async Task OnCupsTraded()
    {
        try
        {
            // If the last one was taken after all, it is this one: she only knows that nothing came of it.
            if (await FinishTrade())
                return;
            var write = NewWrite;
            ChampionsCupEventDataManager.SetTrade(write);
            // At home the cups come in this very frame, and so does their price.
            DataFolder.WriteTogether();
            try
            {
                await Keeper.Add(LeaderboardId, GetExchangeLotConfig(ChampionsCupEventDataManager.BoughtCupLots).Cups, write);
                PayTrade(write);
            }
            catch (Exception) when (Game.IsRunning)
            {
                if (!await FinishTrade())
                    throw;
            }
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"Exception during cups exchange!\n{e.Message}");
        }
    }

    /// <summary>Of a trade whose answer was lost, only the keeper knows whether it counts.</summary>
    /// <returns>Whether there was one that did. It is paid now.</returns>
    private static async Task<bool> FinishTrade()
    {
        if (ChampionsCupEventDataManager.Trade is not { Length: > 0 } write)
            return false;
        var isTaken = !await Keeper.Withdraw(LeaderboardId, write);
        if (isTaken)
            PayTrade(write);
        else if (write == ChampionsCupEventDataManager.Trade)
            ChampionsCupEventDataManager.SetTrade("");
        return isTaken;
    }

    private static void PayTrade(string write)
    {
        // Meanwhile the season may have ended, and the cups with it.
        if (write != ChampionsCupEventDataManager.Trade)
            return;
        var deal = GetExchangeLotConfig(ChampionsCupEventDataManager.BoughtCupLots);
        _nextLeaderboardFetchTime = Clock.RealTime;
        DataFolder.WriteTogether();
        PlayerDataManager.Spend(deal.CurrencyAmount, deal.Currency, GamePlacement.ChampionsCupEventExchange, CurrencyBarUpdateType.Apply);
        PlayerDataManager.Receive(deal.Cups, Currency.Cups, GamePlacement.ChampionsCupEventExchange, CurrencyBarUpdateType.None);
        ChampionsCupEventDataManager.OnCupLotBought();
    }

    private static void Subscribe()
    {
        Unsubscribe();
        ParentMechanics.TokenSpawnedStatic += OnTokenFromParentSpawned;
        TokenBubble.PopCompleted += OnBubblePopped;
    }

    private static void Unsubscribe()
    {
        ParentMechanics.TokenSpawnedStatic -= OnTokenFromParentSpawned;
        TokenBubble.PopCompleted -= OnBubblePopped;
    }

    /// <summary>At most one kind of gain for each tap.</summary>
    private static void OnTokenFromParentSpawned(Vector3 generatorPosition)
    {
        if (CupLevelsData.FirstOrDefault(static level => Randomizer.DoesProbabilityWorked(level.ParentChance)) is { } level)
            Award(level.CupsAmount, GamePlacement.ChampionsCupParentClick, generatorPosition);
    }

    private static void OnBubblePopped(TokenBubble bubble)
    {
        var index = CupLevelsData.Select(level => level.BubbleChances.ElementAtOrDefault(bubble.Level)).WeightBasedRandomIndex();
        if (index < CupLevelsData.Count)
            Award(CupLevelsData[index].CupsAmount, GamePlacement.ChampionsCupBubblePop, bubble.Wrapper.Position);
    }

    private static void Award(int amount, GamePlacement placement, Vector3 from)
    {
        _nextLeaderboardFetchTime = Clock.RealTime;
        DataFolder.WriteBehind();
        PlayerDataManager.Receive(amount, Currency.Cups, placement, CurrencyBarUpdateType.None);
        UpdateLeaderboardScore(amount);
        ShowAward(amount, from).Forget();
    }

    private static async Task ShowAward(int amount, Vector3 from)
    {
        await ChampionsCupEventCupsProgressWidget.Update(amount);
        if (ChampionsCupEventCupsProgressWidget.Element is { } counter)
            CurrencyFlyFx.GetAndPlay(Flight, from, counter.VfxTarget, LayerHelper.Page, 1, 0.8f, 0.5f, true, true, true);
    }

    private static void UpdateLeaderboardScore(int amount)
    {
        _unsent += amount;
        if (!_isSending)
            SendScore().Forget();
    }

    /// <summary>What is earned while a request is under way goes into the next one.</summary>
    private static async Task SendScore()
    {
        _isSending = true;
        while (_unsent > 0)
        {
            var (amount, season, write) = (_unsent, EndTimeUtc, NewWrite);
            // The same one until it is answered: it may have arrived the first time.
            for (var pause = FirstPause; season == EndTimeUtc; pause = Math.Min(pause * 2, LongestPause))
                try
                {
                    await Keeper.Add(LeaderboardId, amount, write);
                    if (season == EndTimeUtc)
                        _unsent -= amount;
                    break;
                }
                catch (Exception) when (Game.IsRunning)
                {
                    await Wait.RealSeconds(pause, Game.Running);
                }
        }
        _isSending = false;
    }

    /// <summary>They belong to a season that is over.</summary>
    private static void ForgetUnsent() => _unsent = 0;
}
