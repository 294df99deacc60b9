namespace Velmoran.UI;

/// <summary>Chooses the handlers for those controls in a press that are of one kind, such as all that can be clicked.</summary>
public interface IProcessor
{
    Type ControlHandleType { get; }
    bool Active { get; set; }
    ITouchHandler? StartProcessing(InputData data);
    void EndProcessing();
}

public sealed class InputProcessor<TControl, THandler> : IProcessor
    where TControl : class, IControl
    where THandler : class, ITouchHandler, new()
{
    private readonly Queue<THandler> _handlers = new(4);
    private readonly Dictionary<IControl, THandler> _controlHandlers = [];
    private bool _enable = true;

    public Type ControlHandleType => typeof(TControl);

    public bool Active
    {
        get => _enable;
        set
        {
            _enable = value;
            if (!value)
                EndProcessing();
        }
    }

    /// <summary>Returns the handler for a control, or null for a control of another kind. During a press a control keeps its handler.</summary>
    public ITouchHandler? StartProcessing(InputData data)
    {
        if (!_enable || data.Control is not TControl control)
            return null;
        if (!_controlHandlers.TryGetValue(control, out var handler))
            _controlHandlers.Add(control, handler = _handlers.TryDequeue(out var free) ? free : new());
        return handler;
    }

    public void EndProcessing()
    {
        foreach (var handler in _controlHandlers.Values)
        {
            handler.OnReset();
            _handlers.Enqueue(handler);
        }
        _controlHandlers.Clear();
    }
}
