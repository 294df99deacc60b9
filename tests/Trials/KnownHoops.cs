/*
 * Reads the hoops event, with its running state, timer and milestone from the manager and its end
 * and points from the saved data.
 */
using Lumora.Events;

namespace Lumora.Trials;

public sealed class KnownHoops : KnownEvent
{
    public override string Name => "hoops";

    public override bool IsOn() => SpawnThrowEventManager.IsRunning;
    /// <summary>
    /// Null while there is no timer.
    /// </summary>
    public override TimeSpan? Left() => SpawnThrowEventManager.Timer?.TimeLeft;
    public override DateTime End() => SpawnThrowEventDataManager.EndTime;
    public override long Points() => SpawnThrowEventDataManager.CurrentProgress;
    public override long Prizes() => SpawnThrowEventManager.MilestoneNumber;
    public override string File() => SpawnThrowEventDataManager.Instance.RelativeFilePath;
}
