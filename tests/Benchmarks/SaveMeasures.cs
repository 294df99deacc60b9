/*
 * Times six data managers saving one after another to files on disk; the managers are looked up
 * beforehand, so the step only saves.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Benchmarks;

internal static class SaveMeasures
{
    public static readonly Measure[] All =
    [
        new("A tap's six saves into a real folder, the full board among them", () =>
        {
            var board = GameService.MainGameContainer;
            BaseDataManager[] managers = [board.MergeDataManager, board.TaskRewardsDataManager, PlayerDataManager.Instance, AnalyticsDataManager.Instance, TasksLifetimeDataManager.Instance, FeaturesUnlockDataManager.Instance];
            return () => Array.ForEach(managers, static manager => manager.Save());
        }, static () => new() { DataFolder = TemporaryFolder() }),
    ];

    private static string TemporaryFolder()
    {
        // Each trial gets a folder of its own, which outlives the trial and is deleted when the
        // process exits.
        var folder = Directory.CreateTempSubdirectory("saves");
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);
        return folder.FullName;
    }
}
