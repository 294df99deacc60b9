using System.Globalization;
using Lumora.Data;
using Lumora.House;
using Lumora.Localization;
using Lumora.Story;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

public static class InfoActionsFactory
{
    public static BaseInfoAction GetAction(string id) => id switch
    {
        "GetLVL" => new AchieveLevelInfoAction(),
        "CompleteEpisodes" => new CompleteEpisodesInfoAction(),
        "DoRoomTasks" => new DoRoomTasksInfoAction(),
        "OpenRoom" => new OpenRoomInfoAction(),
        _ => throw new ArgumentException($"Unknown action {id}"),
    };
}

/// <summary>The base of the conditions that the player has to meet before the cup is unlocked.</summary>
public abstract class BaseInfoAction
{
    /// <summary>
    /// Returns the text that tells the player what is still missing. Null when the condition is met or switched off in the settings.
    /// </summary>
    public abstract string? Generate(InfoData info);
}

/// <summary>The base of conditions that require a number of something, such as a player level.</summary>
public abstract class CountingInfoAction : BaseInfoAction
{
    protected abstract int Current { get; }

    public override string? Generate(InfoData info) =>
        info.Active && int.Parse(info.Condition, CultureInfo.InvariantCulture) - Current is > 0 and var missing ? TextLocalization.GetTranslations(info.LocalizationKey, missing) : null;
}

public sealed class AchieveLevelInfoAction : CountingInfoAction
{
    protected override int Current => PlayerDataManager.Level;
}

public sealed class CompleteEpisodesInfoAction : CountingInfoAction
{
    protected override int Current => NarrativeDataManager.CompletedStoryCount;
}

public sealed class DoRoomTasksInfoAction : CountingInfoAction
{
    protected override int Current => HouseDataManager.GetCompletedPinsCount();
}

public sealed class OpenRoomInfoAction : BaseInfoAction
{
    public override string? Generate(InfoData info) =>
        info.Active && Enum.Parse<Room>(info.Condition) is var room && !HouseDataManager.GetRoomDataManager(room).IsUnlocked
            ? TextLocalization.GetTranslations(info.LocalizationKey, TextLocalization.GetTranslations($"Home/{room}"))
            : null;
}
