/*
 * Works out when energy, a generator or a chest on the merge board will be ready. Each class reads
 * the board at the moment of planning, turns the UTC time it finds into local time, and returns
 * Never when there is nothing to wait for. NotificationsController then moves the result into the
 * delivery hours.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Tells the player that all energy is back.</summary>
public sealed class EnergyRecoveredNotification : WordedNotification
{
    public override string Id => "EnergyRecovered";
    protected override NotificationData? Data => NotificationsConfig.EnergyRestored;

    public override DateTime GetExecutionTime(DateTime now)
    {
        // RecoverDateTime serves for the first missing point, and each further one adds a
        // RecoverTime. With 97 of 100, three are missing, so two more intervals follow it.
        var energy = GameService.MainGameContainer.MergeDataManager.EnergyController;
        var missing = energy.MaxEnergy - energy.Amount;
        return missing < 1 ? Never : LocalTime.FromUtc(energy.RecoverDateTime + (missing - 1) * energy.RecoverTime);
    }
}

/// <summary>Tells the player that the first of the recharging generators is ready.</summary>
public sealed class ParentRecoveredNotification : WordedNotification
{
    /// <summary>
    /// Set by GetExecutionTime and read by Title, so the time must be asked for first, as
    /// NotificationsController does.
    /// </summary>
    private string _name = "";

    public override string Id => "ParentRecovered";
    public override string Title => NotificationData.Fill(base.Title, _name);
    protected override NotificationData? Data => NotificationsConfig.ParentRestored;

    public override DateTime GetExecutionTime(DateTime now)
    {
        // The pair keeps the earliest generator and its time together. On equal times the one
        // found first stays.
        var (first, time) = ((TokenData?)null, DateTime.MaxValue);
        foreach (var token in GameService.MainGameContainer.MergeDataManager.GetTokens())
            if (token.Modifier is ParentTokenModifier { RechargeTime: var recharged } && recharged < time)
                (first, time) = (token, recharged);
        if (first is null)
            return Never;
        _name = TokenHelper.Name((first.Type, first.Level));
        return LocalTime.FromUtc(time);
    }
}

/// <summary>Tells the player that the chest which they have set to open is ready. Other chests are not announced.</summary>
public sealed class LootBoxOpenedNotification : WordedNotification
{
    public override string Id => "LootBoxOpened";
    protected override NotificationData? Data => NotificationsConfig.LootBoxUnlocked;

    public override DateTime GetExecutionTime(DateTime now)
    {
        // The largest time means that no opening chest has been found.
        var time = DateTime.MaxValue;
        foreach (var token in GameService.MainGameContainer.MergeDataManager.GetTokens())
            if (token.Modifier is LootBoxTokenModifier { State: LootBoxTokenState.Opening, OpenTime: var open } && open < time)
                time = open;
        return time == DateTime.MaxValue ? Never : LocalTime.FromUtc(time);
    }
}
