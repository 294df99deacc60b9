namespace Lumora.Events;

/// <summary>
/// Manages the counters (<see cref="IEventWidget"/>) that slide in beside the board for running events. Counters that are shown at the same time
/// stand one below the other.
/// </summary>
public static class EventsWidgetsPanel
{
    private const float OffsetY = -2;

    private static readonly List<IEventWidget> Widgets = [], ShownWidgets = [];

    public static event Action<IEventWidget>? WidgetHidden;

    public static void Add<T>() where T : class, IEventWidget, new()
    {
        if (Find<T>() != null)
            return;
        var widget = new T();
        widget.Init();
        widget.ShowStarted += OnWidgetShowStarted;
        widget.Hidden += OnWidgetHidden;
        Widgets.Add(widget);
    }

    /// <summary>Removes the event's counter from the panel. If it is on screen, it keeps its row until it has left.</summary>
    public static void Remove<T>() where T : class, IEventWidget
    {
        if (Find<T>() is not { } widget)
            return;
        Widgets.Remove(widget);
        if (!ShownWidgets.Contains(widget))
            Forget(widget);
    }

    public static Task Update<T>(float delay) where T : class, IEventWidget => Find<T>()?.Update(GetY(), delay) ?? Task.CompletedTask;

    private static T? Find<T>() where T : class, IEventWidget => Widgets.OfType<T>().FirstOrDefault();

    /// <summary>Returns the y position of the first row in which no counter is shown.</summary>
    private static float GetY()
    {
        var row = 0;
        while (ShownWidgets.Exists(widget => MathF.Abs(widget.ShowY - row * OffsetY) < 0.001f))
            row++;
        return row * OffsetY;
    }

    private static void OnWidgetShowStarted(IEventWidget widget) => ShownWidgets.Add(widget);

    private static void OnWidgetHidden(IEventWidget widget)
    {
        ShownWidgets.Remove(widget);
        if (!Widgets.Contains(widget))
            Forget(widget);
        WidgetHidden.Raise(widget);
    }

    private static void Forget(IEventWidget widget)
    {
        widget.ShowStarted -= OnWidgetShowStarted;
        widget.Hidden -= OnWidgetHidden;
    }
}
