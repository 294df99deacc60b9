using Lumora.Data;
using Lumora.Merge;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

// Earning and buying cups, and sending them to the keeper of the scores.
public static partial class ChampionsCupEventManager
{
    private const string Flight = "Flying_Cups_Event_Currency";
    /// <summary>How long to wait before won cups are sent again for the first time, in seconds. After each failure, the wait doubles.</summary>
    private const double FirstPause = 2;
    /// <summary>The longest wait before won cups are sent again, in seconds.</summary>
    private const double LongestPause = 300;

    /// <summary>The cups that the player has won in this season and that the score keeper (<see cref="ICupKeeper"/>) has not confirmed yet.</summary>
    private static int _unsent;
    private static bool _isSending;

    /// <summary>
    /// Returns a new unique id under which won cups are sent. It contains the time, because the random part alone may repeat after a restart.
    /// </summary>
    private static string NewWrite => $"{Clock.UtcNow.Ticks:x}-{Chance.NewGuid():N}";

    /// <summary>
    /// Buys the next offer of cups. The caller has checked that the player can pay. If the score keeper does not accept the cups, the player pays
    /// nothing.
    /// </summary>
    public static async Task OnCupsTraded()
    {
        try
        {
            // An earlier purchase may have been accepted although its answer was lost. It takes the place of
            // this one, because the player never got its cups.
            if (await FinishTrade())
                return;
            var write = NewWrite;
            ChampionsCupEventDataManager.SetTrade(write);
            // Without a server the answer comes in this frame, and cups and price are saved together.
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

    /// <summary>Asks the score keeper whether a purchase of cups was accepted whose answer had been lost, and completes it if so.</summary>
    /// <returns>Whether there was such a purchase and it was accepted. It has been paid then.</returns>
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
        // The season may have ended in the meantime, and the cups with it.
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

    /// <summary>
    /// Called when a tap on a generator has produced a token. By chance, the player wins one of the numbers of cups in the settings.
    /// </summary>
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

    /// <summary>Sends all cups to the score keeper that it has not confirmed. Cups that are won meanwhile are sent with the next request.</summary>
    private static async Task SendScore()
    {
        _isSending = true;
        while (_unsent > 0)
        {
            var (amount, season, write) = (_unsent, EndTimeUtc, NewWrite);
            // The same gain is sent until it is answered, because it may have arrived the first time.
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

    /// <summary>Drops the cups that the score keeper has not confirmed, because their season is over.</summary>
    private static void ForgetUnsent() => _unsent = 0;
}
