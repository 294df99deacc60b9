using Lumora.Events;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Data;

// Conditions of player tags that depend on play on the boards and in stories.

/// <summary>A condition on the number of orders that were delivered in this run.</summary>
public sealed class CompleteTaskBySessionTriggerHandler : BaseDependencyTriggerHandler
{
    private int _delivered;

    public CompleteTaskBySessionTriggerHandler(ObserverTriggerData data) : base(data)
    {
        if (OrderKind.Read(data.Unit) is not { } kind)
            return;
        TasksMechanics.TaskCompletedStatic += task =>
        {
            _delivered += kind.Includes(task.SlotType) ? 1 : 0;
            Check();
        };
        Check();
    }

    protected override bool IsMet() => _delivered >= Data.Count;
}

/// <summary>A condition on the number of all orders that were ever delivered on the main board and on that of the present event.</summary>
public sealed class CompleteTaskOverallTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, CountDelivered(data.Unit), static check => TasksMechanics.TaskCompletedStatic += _ => check())
{
    private static Func<double>? CountDelivered(string unit) => OrderKind.Read(unit) is not { } kind ? null
        : () => kind.CountOn(GameService.MainGameContainer) + kind.CountOn(GameService.GetGameContainer(AdditionalGridEventDataManager.EventId));
}

public sealed class BurstBubblesTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => AnalyticsDataManager.BurstBubblesCount, static check => TokenBubble.PopCompleted += _ => check());

public sealed class WebUnlockTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => AnalyticsDataManager.UnlockedWebCount, static check => TokenLocked.WebRemoveCalled += _ => check());

public sealed class TokenSellTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => AnalyticsDataManager.SoldTokensCount, static check => GameController.TokenSoldStatic += _ => check());

public sealed class TokensDiscardTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => AnalyticsDataManager.DiscardedTokensCount, static check => GameController.TokenDiscardedStatic += _ => check());

public sealed class EpisodesRewindTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => AnalyticsDataManager.RewindEpisodesCount, static check => EpisodeTimeScaleManager.RewindClicked += (_, _) => check());

/// <param name="Type">The kind of order slot, or null for orders of any kind.</param>
file sealed record OrderKind(SlotType? Type)
{
    public static OrderKind? Read(string unit)
    {
        if (unit == "Any")
            return new(Type: null);
        if (Enum.GetNames<SlotType>().Contains(unit))
            return new(Enum.Parse<SlotType>(unit));
        Log.Error($"Cant parse slot type {unit}");
        return null;
    }

    public bool Includes(SlotType type) => Type is null || type == Type;

    public int CountOn(GameContainer? board) => board?.TaskGenerationSystem.DataManager is not { } orders ? 0
        : Type is { } type ? orders.GetCompletedTasksCount(type) : orders.GetCompletedTasksCountOverall();
}
