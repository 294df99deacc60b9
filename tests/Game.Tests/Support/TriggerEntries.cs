/*
 * Builds trigger configuration as JSON text and loads it into the game, and sets the player's
 * level followed by the claim of its rewards. Act writes one action, Slot and Give fill in common
 * ones, Entry joins conditions and actions under an id, and Use installs the finished entries.
 */
using Lumora.Data;

namespace Lumora.Tests;

/// <summary>Meets conditions, and writes entries that wait for them.</summary>
public static class TriggerEntries
{
    public static void Rise(int level)
    {
        PlayerDataManager.SetLevel(level);
        LevelManager.OnClaimRewards();
    }

    public static string Entry(string id, string conditions, string actions, string type = "AllTriggers", string mode = "OneTime") =>
        $$"""["{{id}}", { "_unlockType": "{{type}}", "_mode": "{{mode}}", "_triggerDatas": [{{conditions}}], "_actionDatas": [{{actions}}] }]""";

    /// <summary>
    /// Each comma in args becomes a break between two JSON strings, so "Pie,3,1" gives ["Pie", "3",
    /// "1"]. An argument can't hold a comma itself, and nothing between two commas gives an empty
    /// string.
    /// </summary>
    public static string Act(string name, string args, string board = "Main") =>
        $$"""{ "_actionName": "{{name}}", "_containerId": "{{board}}", "_params": ["{{args.Replace(",", "\", \"")}}"] }""";

    public static string Slot(string id) => $"{Act("SetTaskSlots", $"{id},Custom,FirstOrder,0,Manual,,,,Zudo,1")}, {Act("SetManualTask", $"{id},FirstOrder")}";
    public static string Give(int level) => Act("GiveItem", $"Pie,{level},1");

    /// <summary>Applies entries, as a start of the game or an update of the configuration does.</summary>
    public static void Use(params string[] entries)
    {
        // The entries are loaded before Init, so that the manager starts with them in place.
        TaskSlotsTriggersConfig.Instance.FromJson($$"""{ "_triggerActions": { "_dictionary": [{{string.Join(',', entries)}}] } }""");
        TriggerActionsDataManager.Init();
    }
}
