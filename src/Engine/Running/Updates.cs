namespace Engine;

/// <summary>The components that are started or updated in a frame, in the order in which they were enabled.</summary>
internal sealed class Updates
{
    private readonly List<Component?> _updated = [], _updatedLate = [];
    private bool _holes;

    public void Register(Component component)
    {
        var traits = ComponentTraits.Of(component.GetType());
        if (traits.Updates || (traits.Starts && !component.Started))
        {
            component.UpdateSlot = _updated.Count;
            _updated.Add(component);
        }
        if (traits.UpdatesLate)
        {
            component.LateSlot = _updatedLate.Count;
            _updatedLate.Add(component);
        }
    }

    public void Unregister(Component component)
    {
        if (component.UpdateSlot >= 0)
            _updated[component.UpdateSlot] = null;
        if (component.LateSlot >= 0)
            _updatedLate[component.LateSlot] = null;
        _holes |= component.UpdateSlot >= 0 || component.LateSlot >= 0;
        component.UpdateSlot = component.LateSlot = -1;
    }

    public void Run()
    {
        // Components that are enabled meanwhile stand at the end and begin with the next frame.
        for (int i = 0, n = _updated.Count; i < n; i++)
        {
            if (_updated[i] is not { } component || (!component.Started && !Start(component, i)))
                continue;
            try
            {
                component.RaiseUpdate();
            }
            catch (Exception e)
            {
                Log.Exception(e, component);
            }
        }
        Close();
    }

    public void RunLate()
    {
        for (int i = 0, n = _updatedLate.Count; i < n; i++)
        {
            // A component that was enabled after this frame's updates is started first, in the next frame.
            if (_updatedLate[i] is not { } component || (!component.Started && component.UpdateSlot >= 0))
                continue;
            try
            {
                component.RaiseLateUpdate();
            }
            catch (Exception e)
            {
                Log.Exception(e, component);
            }
        }
        Close();
    }

    /// <summary>Starts a component. Returns false when no update follows, because it was switched off or has none.</summary>
    private bool Start(Component component, int slot)
    {
        component.Started = true;
        component.RaiseStart();
        if (!ReferenceEquals(_updated[slot], component))
            return false;
        if (ComponentTraits.Of(component.GetType()).Updates)
            return true;
        _updated[slot] = null;
        component.UpdateSlot = -1;
        _holes = true;
        return false;
    }

    private void Close()
    {
        if (!_holes)
            return;
        _holes = false;
        _updated.RemoveAll(static c => c is null);
        for (var i = 0; i < _updated.Count; i++)
            _updated[i]!.UpdateSlot = i;
        _updatedLate.RemoveAll(static c => c is null);
        for (var i = 0; i < _updatedLate.Count; i++)
            _updatedLate[i]!.LateSlot = i;
    }
}
