namespace Lumora.House;

/// <summary>The furniture tasks of a room. Their pins return when nothing else is left to do there.</summary>
public sealed class EditTasks
{
    private readonly List<BaseDecorationTask> _tasks = [];

    public void Add(BaseDecorationTask task) => _tasks.Add(task);
    public Task ShowPins() => Task.WhenAll(_tasks.Select(static task => task.ShowPin()));
    public Task HidePins() => Task.WhenAll(_tasks.Select(static task => task.HidePin()));
}
