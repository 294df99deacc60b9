/*
 * Holds the counters of one milestone and turns them into the JSON that reports carry.
 * AnalyticsDataManager finds them by the pair's id, raises them as things happen and swaps in a
 * new object after each report, keeping only the level. For a delivered order, ProcessTaskData
 * must fill in the details before ToJsonObject reads them.
 */
using Lumora.Merge;
using Newtonsoft.Json.Linq;
using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class MilestonePairData
{
    /// <summary>
    /// An id that contains "event" receives the energy spent on an event's board, the others that
    /// of the main board.
    /// </summary>
    [ProtoMember(1)] public string Id = "";
    /// <summary>
    /// For the order milestones this is a TaskMilestoneData, which protobuf-net can restore only
    /// through the ProtoInclude on the base class.
    /// </summary>
    [ProtoMember(2)] public MilestoneData MilestoneData = new();
}

/// <summary>Counts what has happened since a milestone was last reached.</summary>
[ProtoContract]
[ProtoInclude(100, typeof(TaskMilestoneData))]
public class MilestoneData
{
    /// <summary>
    /// Starts at 1 and is carried over when the other counters are reset.
    /// </summary>
    [ProtoMember(1)] public int Level;
    /// <summary>How often energy was spent, whatever the amounts.</summary>
    [ProtoMember(2)] public int SpentEnergy;
    [ProtoMember(3)] public int SpentGems;
    [ProtoMember(4)] public int SpentStars;
    [ProtoMember(5)] public int SpentBucks;
    /// <summary>The time played, in seconds.</summary>
    [ProtoMember(6)] public int TimeSpent;
    [ProtoMember(7)] public int InterstitialsCount;
    [ProtoMember(8)] public int AdsRewardsCount;
    [ProtoMember(9)] public int TakenInAppsCount;
    /// <summary>
    /// A reset sets this to 1, not 0, because the running session already belongs to the next
    /// milestone.
    /// </summary>
    [ProtoMember(10)] public int SessionsCount;
    /// <summary>The number of completed tasks in the house.</summary>
    [ProtoMember(11)] public int CompletedPinsCount;

    public virtual JObject ToJsonObject(string id) => new()
    {
        ["milestone_id"] = id,
        ["level"] = Level,
        ["energy_spent"] = SpentEnergy,
        ["bucks_spent"] = SpentBucks,
        ["gems_spent"] = SpentGems,
        ["stars_spent"] = SpentStars,
        ["time_spent"] = TimeSpent,
        ["interstitials_count"] = InterstitialsCount,
        ["ads_rewards_count"] = AdsRewardsCount,
        ["inapps_taken"] = TakenInAppsCount,
        ["sessions_count"] = SessionsCount,
        ["pins_completed"] = CompletedPinsCount,
    };
}

/// <summary>The counters of a milestone that is a delivered order, with details about that order.</summary>
[ProtoContract]
public sealed class TaskMilestoneData : MilestoneData
{
    /// <summary>
    /// These fields have no ProtoMember, so they are not saved and are empty after loading until
    /// the next order is processed.
    /// </summary>
    private readonly HashSet<TokenType> _parents = [];
    private int _energySpentOnTask, _tokensAmount, _lifeTime, _lifeTimeEnergy;
    private bool _isAllTokensFromOneParent, _isAnySideDrops;
    private TaskGenerationSystemConfig.SlotType _slotType;

    /// <summary>
    /// Must run before the order's lifetime data is removed, or both lifetimes would be read as 0.
    /// </summary>
    public void ProcessTaskData(TaskGenerationSystemDataManager.TaskData task)
    {
        _parents.Clear();
        // The sum is worked out from the levels, not measured: targets of levels 3 and 5 give 4 +
        // 16 = 20.
        _energySpentOnTask = 0;
        foreach (var target in task.Targets)
        {
            _parents.Add(TokenHelper.GetParent(target.TokenType, target.Level)?.Type ?? TokenType.Empty);
            // A token takes 2^(level - 1) tokens of the first level.
            _energySpentOnTask += (int)MathF.Pow(2, target.Level - 1);
        }
        _tokensAmount = task.Targets.Count;
        // An order without targets leaves the set empty, which gives false.
        _isAllTokensFromOneParent = _parents.Count == 1;
        _isAnySideDrops = task.Targets.Exists(static target => TokensConfig.IsSideDrop(target.TokenType));
        (_lifeTime, _lifeTimeEnergy) = (TasksLifetimeDataManager.GetLifeTime(task), TasksLifetimeDataManager.GetLifeTimeEnergy(task));
        _slotType = task.SlotType;
    }

    public override JObject ToJsonObject(string id)
    {
        var counters = base.ToJsonObject(id);
        counters["token_types"] = new JArray(_parents.Select(static type => $"{type}"));
        counters["task_energy_spent"] = _energySpentOnTask;
        counters["tokens_amount"] = _tokensAmount;
        counters["is_all_tokens_from_one_parent"] = _isAllTokensFromOneParent;
        counters["is_any_side_drops"] = _isAnySideDrops;
        // Read from the current board when the report is built, unlike the stored details around
        // it.
        counters["tasks_count"] = GameService.HasContainers ? GameService.CurrentGameContainer.TaskGenerationSystem.DataManager.GetTasks().Count : 0;
        counters["task_lifetime"] = _lifeTime;
        counters["lifetime_energy_spent"] = _lifeTimeEnergy;
        counters["task_type"] = $"{_slotType}";
        return counters;
    }
}
