using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Story;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

public static partial class Analytics
{
    /// <summary>The player's state as compact JSON. Each read resets "energy_spent", so it is only read for a report that is sent.</summary>
    public static string Context => ContextJo.ToString(Formatting.None);

    /// <summary>The player's state as a JSON object. Each read resets "energy_spent", so it is only read for a report that is sent.</summary>
    public static JObject ContextJo => new()
    {
        ["stars"] = PlayerDataManager.Stars,
        ["followers"] = PlayerDataManager.Likes,
        ["nola_lvl"] = PlayerDataManager.Level,
        ["energy"] = Board?.MergeDataManager.EnergyController.Amount ?? 0,
        ["tokens"] = TikTokDataManager.Tickets.Count,
        ["field_id"] = CurrentFieldId,
        ["bucks"] = PlayerDataManager.Bucks,
        ["gems"] = PlayerDataManager.Gems,
        ["current_room"] = HouseDataManager.CompletedRooms + 1,
        ["episode_level"] = EpisodeLevel,
        ["energy_spent"] = AnalyticsDataManager.GetSpentEnergyContext(),
    };

    public static int EpisodeLevel => NarrativeDataManager.CompletedStoryCount + 1;

    /// <summary>The id of the board that is open, or was open last.</summary>
    public static string CurrentGameId => Board?.Id ?? GameService.MainContainerId;

    /// <summary>The id of the board that is open, or "None" on any other page.</summary>
    public static string CurrentFieldId => BasePage.TopPage is MergePage ? CurrentGameId : "None";

    // Null when there is no board yet. A report must not build the first one, because the remote settings may not have arrived.
    private static GameContainer? Board => GameService.HasContainers ? GameService.CurrentGameContainer : null;
}
