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

    /// <summary>Buys the next deal for a player who can pay it. What the keeper does not take costs nothing.</summary>
    public static async Task OnCupsTraded()
    {
        try
        {
            var deal = GetExchangeLotConfig(ChampionsCupEventDataManager.BoughtCupLots);
            var season = EndTimeUtc;
            await Keeper.Add(LeaderboardId, deal.Cups);
            // Meanwhile the season may have ended, and the cups with it.
            if (season != EndTimeUtc)
                return;
            _nextLeaderboardFetchTime = Clock.Now;
            DataFolder.WriteTogether();
            PlayerDataManager.Spend(deal.CurrencyAmount, deal.Currency, GamePlacement.ChampionsCupEventExchange, CurrencyBarUpdateType.Apply);
            PlayerDataManager.Receive(deal.Cups, Currency.Cups, GamePlacement.ChampionsCupEventExchange, CurrencyBarUpdateType.None);
            ChampionsCupEventDataManager.OnCupLotBought();
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"Exception during cups exchange!\n{e.Message}");
        }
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
            Award(CupLevelsData[index].CupsAmount, GamePlacement.ChampionsCupBubblePop, bubble.Transform.Position);
    }

    private static void Award(int amount, GamePlacement placement, Vector3 from)
    {
        _nextLeaderboardFetchTime = Clock.Now;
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
        var pause = FirstPause;
        while (_unsent > 0)
        {
            var (amount, season) = (_unsent, EndTimeUtc);
            try
            {
                await Keeper.Add(LeaderboardId, amount);
                if (season == EndTimeUtc)
                    _unsent -= amount;
                pause = FirstPause;
            }
            catch (Exception) when (Game.IsRunning)
            {
                await Wait.RealSeconds(pause, Game.Running);
                pause = Math.Min(pause * 2, LongestPause);
            }
        }
        _isSending = false;
    }

    /// <summary>They belong to a season that is over.</summary>
    private static void ForgetUnsent() => _unsent = 0;
}
