using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The quests of the season in their four blocks.</summary>
public sealed class BattlePassTasksData
{
    /// <summary>Drawn one at a time, a new one as soon as the last is collected.</summary>
    public List<BattlePassGrindTaskData> GrindTasks = [];
    public BattlePassTimeLimitedTaskData? DailyTasks;
    public BattlePassTimeLimitedTaskData? BonusTasks;
    public BattlePassTimeLimitedTaskData? PremiumTasks;
}

public sealed class BattlePassGrindTaskData
{
    public BattlePassTaskTicketType TicketType;
    public int Condition;
    public BaseTokenData? TokenCondition;
    public int Reward;
}

/// <summary>A block that shows some of its tasks for a while, and then the next ones.</summary>
public sealed class BattlePassTimeLimitedTaskData
{
    [Stored] private BattlePassTaskType _taskType;
    /// <summary>Minutes.</summary>
    [Stored] private int _duration;
    [Stored] private int _blockCount;
    [Stored] private List<BattlePassTaskData> _tasks = [];

    public BattlePassTaskType TaskType => _taskType;
    public TimeSpan Duration => TimeSpan.FromMinutes(_duration);
    /// <summary>So many are on show; with 0 there is no such block.</summary>
    public int BlockCount => _blockCount;
    public List<BattlePassTaskData> Tasks => _tasks;
}

public sealed class BattlePassTaskData
{
    /// <summary>Saved. Unique over all blocks.</summary>
    public string Id = "";
    public BattlePassTaskTicketType TicketType;
    public BaseTokenData? TokenCondition;
    /// <summary>The steps, each a task of its own on the screen.</summary>
    public List<BattlePassTaskMilestoneData> Milestones = [];
    public bool InRotation = true;
}

public sealed class BattlePassTaskMilestoneData
{
    public int Condition;
    public int Reward;
}

public enum BattlePassTaskType
{
    Daily = 0,
    /// <summary>The endless one.</summary>
    Grind = 1,
    /// <summary>Opens when all daily ones are done.</summary>
    Bonus = 2,
    /// <summary>Counts for everybody and pays owners of the ticket.</summary>
    Premium = 3,
}

/// <summary>What a task counts.</summary>
public enum BattlePassTaskTicketType
{
    None = 0,
    SpawnAny = 1,
    SpawnToken = 2,
    Merge = 3,
    CompleteTasks = 4,
    SpendCharges = 5,
    SpendEnergy = 6,
    RechargeParent = 7,
    BurstBubble = 8,
    /// <summary>Reserved: nothing counts it.</summary>
    DailySpawnToken = 9,
    SpendGems = 10,
    EarnMoney = 11,
}
