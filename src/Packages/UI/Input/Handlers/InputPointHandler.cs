using Engine;

namespace Velmoran.UI;

/// <summary>
/// Leads a press from the first touch to its end: it chooses the controls that take part and calls their handlers. Any control may open a view, which
/// cancels the press inside that call; the controls after it are then left out.
/// </summary>
public sealed class InputPointHandler
{
    private readonly List<ICancelable> _cancelables = [];
    private readonly List<(IControl Control, ITouchHandler Handler)> _handlers = [];
    private readonly List<IControl> _reached = [];
    private readonly List<IProcessor> _processors = new(4);
    private InputPoint _lastInputPoint;
    private int _press;
    private bool _isCancelling;

    /// <summary>Adds the handlers for a kind of control. A control's handlers are called in the order in which they were added here.</summary>
    public void AddProcessor<TControl, THandler>()
        where TControl : class, IControl
        where THandler : class, ITouchHandler, new()
    {
        if (Find<TControl>() is null)
            _processors.Add(new InputProcessor<TControl, THandler>());
        else
            Log.Warning($"[InputHandler] Processor for type {typeof(TControl)} already exists.");
    }

    public void ActiveProcessor<TControl>(bool active)
    {
        if (Find<TControl>() is { } processor)
            processor.Active = active;
    }

    public bool IsActiveProcessor<TControl>() =>
        Find<TControl>()?.Active ?? throw new InvalidOperationException($"Processor for type {typeof(TControl)} not found.");

    public void ClearProcessors() => _processors.Clear();

    public void DownHandling(RawInputData raw)
    {
        var press = _press;
        DoubleClick.OnDown(raw.Point);
        _reached.Clear();
        foreach (var hit in raw.Controls)
            for (var control = hit; control is not null; control = FindParentControl(control))
            {
                // A list above two touched controls takes part only once, or each of its moves would count twice.
                if (IsControlDestroyed(control) || _reached.Contains(control))
                    break;
                _reached.Add(control);
                if (!control.IsEnabled())
                    continue;
                Begin(control, raw.Point);
                if (press != _press)
                    return;
                if (control is IParentControlDetectionBlocker)
                    break;
            }
    }

    public void PressedHandling(RawInputData raw)
    {
        _lastInputPoint = raw.Point;
        var press = _press;
        for (var i = 0; i < _handlers.Count && press == _press; i++)
        {
            var (control, handler) = _handlers[i];
            if (IsControlDestroyed(control))
                Forget(i--);
            else
                handler.OnPress(new(Over(control, raw), raw.Point));
        }
    }

    public void UpHandling(RawInputData raw)
    {
        var press = _press;
        for (var i = 0; i < _handlers.Count && press == _press; i++)
        {
            var (control, handler) = _handlers[i];
            if (IsControlDestroyed(control))
            {
                Forget(i--);
                continue;
            }
            var over = Over(control, raw);
            handler.OnUp(new(over, raw.Point));
            if (over is ICancelable released)
                _cancelables.Remove(released);
        }
    }

    /// <summary>Ends the press for another reason than the player's: cancelable controls are told, then all are released.</summary>
    public void Cancel()
    {
        // A control that closes its view when it is cancelled calls this method again.
        if (_isCancelling)
            return;
        _isCancelling = true;
        for (var i = 0; i < _cancelables.Count; i++)
            if (!IsControlDestroyed(_cancelables[i]))
                Flows.Raise(_cancelables[i].OnCancel);
        for (var i = 0; i < _handlers.Count; i++)
            if (!IsControlDestroyed(_handlers[i].Control))
                Flows.Raise(_handlers[i].Handler.OnUp, new InputData(null, _lastInputPoint));
        _isCancelling = false;
        Clear();
    }

    /// <summary>Forgets the press without telling the controls.</summary>
    public void Clear()
    {
        _press++;
        _cancelables.Clear();
        foreach (var processor in _processors)
            processor.EndProcessing();
        _handlers.Clear();
    }

    /// <summary>Returns the nearest control further up in the tree that takes part in the presses of what lies below it.</summary>
    public static IControl? FindParentControl(IControl control)
    {
        for (var at = control.GetGameObject().Parent; at is not null; at = at.Parent)
            if (at.Get<IChildControlDetectable>() is { } parent && parent.IsEnabled())
                return parent;
        return null;
    }

    public static bool IsControlDestroyed(IControl? control) => control is not EngineObject { IsDestroyed: false };

    private static IControl? Over(IControl control, RawInputData raw) => raw.Controls.Contains(control) ? control : null;

    private void Begin(IControl control, InputPoint point)
    {
        if (control is ICancelable cancelable && !_cancelables.Contains(cancelable))
            _cancelables.Add(cancelable);
        var (press, data) = (_press, new InputData(control, point));
        foreach (var processor in _processors)
        {
            if (processor.StartProcessing(data) is not { } handler)
                continue;
            if (!_handlers.Contains((control, handler)))
                _handlers.Add((control, handler));
            handler.OnDown(data);
            if (press != _press)
                return;
        }
    }

    private void Forget(int index)
    {
        if (_handlers[index].Control is ICancelable cancelable)
            _cancelables.Remove(cancelable);
        _handlers.RemoveAt(index);
    }

    private IProcessor? Find<TControl>() => _processors.Find(static p => p.ControlHandleType == typeof(TControl));
}
