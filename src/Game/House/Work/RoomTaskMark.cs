namespace Lumora.House;

/// <summary>On a task's object in a room's template: where that task differs from the rules of <see cref="RoomLayout"/>.</summary>
public sealed class RoomTaskMark : Component
{
    [Stored] private string? _dependsOnTaskId;
    [Stored] private RoomObject[] _covered = [];

    /// <summary>It waits for this task alone.</summary>
    public string? DependsOnTaskId => _dependsOnTaskId;
    /// <summary>Rubbish on its spot, which must vanish when a mission brings the furniture before the cleaning.</summary>
    public RoomObject[] Covered => _covered;
}
