using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The quests of a season in their four blocks.</summary>
public sealed class BattlePassTasksData
{
    /// <summary>The endless quests. One is drawn at random, and a new one as soon as the last is collected.</summary>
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

/// <summary>A block of quests. It shows some of its tasks for a limited time, and then the next ones.</summary>
public sealed class BattlePassTimeLimitedTaskData
{
    [Stored] private BattlePassTaskType _taskType;
    /// <summary>The time after which the next tasks follow, in minutes.</summary>
    [Stored] private int _duration;
    [Stored] private int _blockCount;
    [Stored] private List<BattlePassTaskData> _tasks = [];

    public BattlePassTaskType TaskType => _taskType;
    public TimeSpan Duration => TimeSpan.FromMinutes(_duration);
    /// <summary>The number of quests on show. With 0 there is no such block.</summary>
    public int BlockCount => _blockCount;
    public List<BattlePassTaskData> Tasks => _tasks;
}

public sealed class BattlePassTaskData
{
    /// <summary>The task's name in saved records. It is unique over all blocks.</summary>
    public string Id = "";
    public BattlePassTaskTicketType TicketType;
    public BaseTokenData? TokenCondition;
    /// <summary>The steps of the task, each of which is shown as a quest of its own.</summary>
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
    /// <summary>The endless quest, which a new one replaces as soon as it is collected.</summary>
    Grind = 1,
    /// <summary>The quests that open when all daily ones are completed.</summary>
    Bonus = 2,
    /// <summary>The quests that are counted for everybody, but pay only owners of the ticket.</summary>
    Premium = 3,
}

/// <summary>The events that a quest can count.</summary>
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
    /// <summary>Unused: nothing counts it. The number stays taken.</summary>
    DailySpawnToken = 9,
    SpendGems = 10,
    EarnMoney = 11,
}
