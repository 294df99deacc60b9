namespace Lumora.House;

/// <summary>Stands on a task's object in a room's template, and says where that task differs from the rules of <see cref="RoomLayout"/>.</summary>
public sealed class RoomTaskMark : Component
{
    [Stored] private string? _dependsOnTaskId;
    [Stored] private RoomObject[] _covered = [];

    /// <summary>The only task that this one waits for.</summary>
    public string? DependsOnTaskId => _dependsOnTaskId;
    /// <summary>The rubbish on the task's spot, which must vanish when a mission brings the furniture before the cleaning.</summary>
    public RoomObject[] Covered => _covered;
}
