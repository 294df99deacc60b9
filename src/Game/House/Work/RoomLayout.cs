namespace Lumora.House;

/// <summary>
/// Makes a room's tasks from the way its template is laid out. Each child of the view is a part, and each child of a part that has a "Pin" is the
/// task of that name. See docs/house.md, "A new room".
/// </summary>
public static class RoomLayout
{
    /// <summary>Makes the tasks of all parts, in the order in which the settings want the parts done.</summary>
    public static TaskPack[] ReadPacks(RoomView view)
    {
        int[] order = [.. HouseStorage.GetRoomTasksPackData(view.Room)?.Packs.Select(static pack => pack.RoomPart) ?? []];
        return [.. view.Object.Children.Take(view.ScreenCount).ToArray().Select((part, index) => new TaskPack(index, ReadTasks(view, part))).OrderBy(pack => order.IndexOf(pack.RoomPart))];
    }

    private static List<RoomTask> ReadTasks(RoomView view, SceneObject part)
    {
        List<RoomTask> tasks = [];
        foreach (var node in part.Children)
        {
            if (Child(node, "Pin") is not { } place)
                continue;
            if (HouseStorage.GetRoomTaskData(view.Room, node.Name) is { } data && Read(view, node, place, data, tasks) is { } task)
                tasks.Add(task);
            else
                Log.Error($"[House] The task {node.Name} of {view.Room} is not configured, or not as its room needs it", view);
        }
        return tasks;
    }

    private static RoomTask? Read(RoomView view, SceneObject node, SceneObject place, RoomTaskData data, List<RoomTask> earlier)
    {
        var pieces = Things<SelectableRoomObject>(node);
        var rubbish = Things<BrokenRoomObject>(Child(node, "Goes"));
        var mark = node.Get<RoomTaskMark>();
        var (id, action) = (data.Id, new CompleteActionSet(
            new RemoveObjectsInBackgroundCompleteAction(mark?.Covered ?? []),
            new RemoveObjectsCompleteAction(Things<TemporaryRoomObject>(Child(node, "Goes"))),
            new AddObjectsCompleteAction(Things<RoomObject>(Child(node, "Comes")))));
        // Furniture stands where rubbish lay, so it waits for all clearing before it.
        string[] waitsFor = mark?.DependsOnTaskId is { } one ? [one]
            : data.TaskType == TaskType.Decor ? [.. earlier.OfType<BaseCleanupTask>().Select(static task => task.Id)] : [];

        return (data.TaskType, pieces) switch
        {
            (TaskType.Decor, [var piece]) => new DecorationTask(piece) { Id = id, Pin = Pin(), CompleteAction = action, DependsOnTaskIds = waitsFor },
            (TaskType.Decor, [_, ..]) => new DecorationsTask(pieces) { Id = id, Pin = Pin(), CompleteAction = action, DependsOnTaskIds = waitsFor },
            (TaskType.Cleanup, [var piece]) => new StepableCleanupTask(piece, 0) { Id = id, Pin = Pin(), CompleteAction = action, DependsOnTaskIds = waitsFor },
            (TaskType.Cleanup, []) when rubbish.Length > 0 => new CleanupTask(rubbish) { Id = id, Pin = Pin(), CompleteAction = action, DependsOnTaskIds = waitsFor },
            (TaskType.Cleanup, []) when earlier is [.., StepableCleanupTask before] =>
                new StepableCleanupTask(before.RoomObject, before.Step + 1) { Id = id, Pin = Pin(), CompleteAction = action, DependsOnTaskIds = [before.Id] },
            _ => null,
        };

        RoomObjectPin Pin()
        {
            var pin = Resources.Load<SceneObject>(data.TaskType == TaskType.Cleanup ? "House/Pins/CleanupPin" : "House/Pins/Pin")!.Copy(view.Object);
            pin.Name = $"Pin {id}";
            pin.Transform.Position = place.Transform.Position;
            return pin.Get<RoomObjectPin>()!;
        }
    }

    private static SceneObject? Child(SceneObject node, string name) => node.Children.FirstOrDefault(child => child.Name == name);
    private static T[] Things<T>(SceneObject? group) where T : RoomObject => group == null ? [] : [.. group.Children.Select(static child => child.Get<T>()).OfType<T>()];
}
