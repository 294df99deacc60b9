/*
 * Reports orders as JSON, each with its id, its slot type and the distinct generator types of the
 * targets that are not force-completed, with Empty where no generator is found.
 */
using Lumora.Merge;
using Newtonsoft.Json;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Online;

public static partial class Analytics
{
    /// <summary>The orders on show, each with the generators that its missing tokens come from.</summary>
    public static void TrackTaskAvailable(IEnumerable<TaskData> orders)
    {
        var tasks = orders.Select(static task => new
        {
            name = task.Id,
            parent_needed = task.Targets.Where(static target => !target.IsForceCompleted)
                .Select(static target => $"{TokenHelper.GetParent(target.TokenType, target.Level)?.Type ?? TokenType.Empty}").Distinct(),
            task_type = $"{task.SlotType}",
        });
        // The query is lazy, so the orders are read here, during serialization.
        TrackEvent("task_available", JsonConvert.SerializeObject(new { tasks }), Context);
    }
}
