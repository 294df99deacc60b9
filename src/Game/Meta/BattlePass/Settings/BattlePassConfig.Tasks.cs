using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Meta;

// Which quests a block shows next, and how they look.
public sealed partial class BattlePassConfig
{
    /// <summary>Whether the settings have quests of that type for the season.</summary>
    public static bool HasBlock(BattlePassTaskType type) => type switch
    {
        BattlePassTaskType.Grind => Instance._tasks.GrindTasks.Exists(static task => BaseBattlePassTask.HasKind(task.TicketType)),
        BattlePassTaskType.Premium when !PremiumTasksEnabled => false,
        BattlePassTaskType.Bonus when !BonusTasksEnabled => false,
        _ => GetSettings(type) is { BlockCount: > 0 } settings && settings.Duration > TimeSpan.Zero,
    };

    public static BattlePassGrindTaskData? GetGrindTask() => Instance._tasks.GrindTasks.FindAll(static task => BaseBattlePassTask.HasKind(task.TicketType)).Random();

    /// <summary>A block with one endless quest, drawn at random. Its id is the same whichever is drawn.</summary>
    public static BattlePassTasksBlockData? GetGrindTasksBlock() => GetGrindTask() is not { } task ? null : new()
    {
        TaskType = BattlePassTaskType.Grind,
        EndTime = DateTime.MaxValue,
        Tasks =
        [
            new()
            {
                Id = $"{BattlePassTaskType.Grind}Block", TaskType = BattlePassTaskType.Grind,
                TicketType = task.TicketType, Condition = task.Condition, TokenCondition = task.TokenCondition, Reward = task.Reward,
            },
        ],
    };

    /// <summary>The next quests of the rotation, until the end of the present period. Null when the settings have no such block.</summary>
    /// <param name="startTime">The moment from which periods follow each other without a gap.</param>
    /// <param name="previousId">The last task of the block before, or an empty text for the first block of a season.</param>
    public static BattlePassTasksBlockData? GetTasksBlock(BattlePassTaskType type, DateTime startTime, string previousId, int previousMilestone)
    {
        if (type == BattlePassTaskType.Grind)
            return GetGrindTasksBlock();
        if (!HasBlock(type) || GetSettings(type) is not { } settings)
            return null;

        foreach (var task in settings.Tasks)
            if (task.InRotation && !BaseBattlePassTask.HasKind(task.TicketType))
                Log.Error($"[BattlePass] Nothing counts {task.TicketType}: the quest {task.Id} is passed over");
        List<BattlePassTaskSaveData> tasks = [];
        var next = settings.Tasks.Exists(task => task.Id == previousId) ? GetNextTaskFor(settings, previousId, previousMilestone) : GetFirstTask(settings);
        // The block ends where the rotation comes to a quest that it already has, because both would share one progress.
        while (next != null && tasks.Count < settings.BlockCount && !tasks.Exists(task => task.SaveId == next.SaveId))
        {
            next.TaskType = type;
            tasks.Add(next);
            next = GetNextTaskFor(settings, next.Id, next.Milestone);
        }
        var periods = Math.Max(0, (Clock.Now - startTime).Ticks / settings.Duration.Ticks);
        return tasks.Count == 0 ? null : new() { TaskType = type, EndTime = startTime + settings.Duration * (periods + 1), Tasks = tasks };
    }

    /// <summary>The next step of the task or, after its last one, the first step of the next task in rotation.</summary>
    public static BattlePassTaskSaveData? GetNextTaskFor(BattlePassTimeLimitedTaskData block, string id, int milestone)
    {
        var index = block.Tasks.FindIndex(task => task.Id == id);
        if (index < 0)
            throw new ArgumentOutOfRangeException(nameof(id), id, $"Task \"{id}\" doesn't exist in \"{block.TaskType}\" block");
        return milestone + 1 < block.Tasks[index].Milestones.Count
            ? StepOf(block, block.Tasks[index], milestone + 1)
            : GetNextTaskInRotation(block.Tasks, index) is { } next ? StepOf(block, next, 0) : null;
    }

    /// <summary>The next task of the rotation after an index. The list begins again after its end, and the task at the index comes last.</summary>
    public static BattlePassTaskData? GetNextTaskInRotation(List<BattlePassTaskData> tasks, int index)
    {
        for (var i = 1; i <= tasks.Count; i++)
            if (tasks[(index + i) % tasks.Count] is { InRotation: true, Milestones.Count: > 0 } task && BaseBattlePassTask.HasKind(task.TicketType))
                return task;
        return null;
    }

    /// <summary>The icon of a quest, or null when there is none for that type.</summary>
    /// <param name="forWidget">Whether the smaller icon is wanted, for the notice over the board.</param>
    public static async Task<Sprite?> GetIcon(BattlePassTaskSaveData data, bool forWidget) => data switch
    {
        { TaskType: BattlePassTaskType.Grind } => Instance._grindIcon,
        { TicketType: BattlePassTaskTicketType.SpawnToken, TokenCondition: { } token } => await TokenHelper.LoadIcon(token.Type, token.Level, Game.Running),
        _ => (forWidget ? Instance._widgetIcons : Instance._icons).TryGetValue(data.TicketType, out var icon) ? icon : null,
    };

    /// <summary>The end of a block. One that lies too far ahead comes from a wrong clock, and is moved back by whole periods.</summary>
    internal static DateTime GetBelievedEnd(BattlePassTasksBlockData block) => GetSettings(block.TaskType) is { } settings && block.EndTime > Clock.Now
        ? block.EndTime - settings.Duration * (((block.EndTime - Clock.Now).Ticks - 1) / settings.Duration.Ticks)
        : block.EndTime;

    internal static string DescriptionOf(BattlePassTaskSaveData task) => task.TicketType switch
    {
        BattlePassTaskTicketType.Merge => Texts.Popup.BattlePass.Merge(task.Condition),
        BattlePassTaskTicketType.CompleteTasks => Texts.Popup.BattlePass.CompleteTasks(task.Condition),
        BattlePassTaskTicketType.SpawnToken => Texts.Popup.BattlePass.SpawnToken(TokenHelper.Name((task.TokenCondition?.Type ?? default, task.TokenCondition?.Level ?? 0)), task.Condition),
        BattlePassTaskTicketType.RechargeParent => Texts.Popup.BattlePass.RechargeParent(task.Condition),
        BattlePassTaskTicketType.SpendEnergy => Texts.Popup.BattlePass.SpendEnergy(task.Condition),
        BattlePassTaskTicketType.BurstBubble => Texts.Popup.BattlePass.BurstBubble(task.Condition),
        BattlePassTaskTicketType.SpendGems => Texts.Popup.BattlePass.SpendGems(task.Condition),
        BattlePassTaskTicketType.EarnMoney => Texts.Popup.BattlePass.EarnMoney(task.Condition),
        _ => "",
    };

    private static BattlePassTimeLimitedTaskData? GetSettings(BattlePassTaskType type) => type switch
    {
        BattlePassTaskType.Daily => Instance._tasks.DailyTasks,
        BattlePassTaskType.Bonus => Instance._tasks.BonusTasks,
        BattlePassTaskType.Premium => Instance._tasks.PremiumTasks,
        _ => null,
    };

    private static BattlePassTaskSaveData? GetFirstTask(BattlePassTimeLimitedTaskData block) =>
        GetNextTaskInRotation(block.Tasks, -1) is { } first ? StepOf(block, first, 0) : null;

    private static BattlePassTaskSaveData StepOf(BattlePassTimeLimitedTaskData block, BattlePassTaskData task, int milestone) => new()
    {
        Id = task.Id,
        Milestone = milestone,
        TaskType = block.TaskType,
        TicketType = task.TicketType,
        TokenCondition = task.TokenCondition,
        Condition = task.Milestones[milestone].Condition,
        Reward = task.Milestones[milestone].Reward,
    };
}
