using System.Collections;

namespace Engine;

/// <summary>
/// A part of a scene object. While the object is active, the component is woken, enabled, started, updated, updated late, disabled and destroyed,
/// each at most once a frame. A step that a class does not override costs nothing.
/// </summary>
public abstract class Component : EngineObject
{
    private static readonly CancellationToken Over = new(true);

    private CancellationTokenSource? _use;
    private bool _useEnded, _wakeBegan, _woken, _on, _heardEnd;
    private bool _enabled = true;

    internal bool Started;
    internal int UpdateSlot = -1, LateSlot = -1;
    /// <summary>Distinguishes several components of one class on one object in template files.</summary>
    internal string? Id;

    public SceneObject Object { get; internal set; } = null!;
    public Transform Transform => Object.Transform;
    public override string Name { get => Object.Name; set => Object.Name = value; }

    /// <summary>The component's own switch. It runs only if its object is active as well.</summary>
    public virtual bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            UpdateEnabled();
        }
    }

    public bool IsActiveAndEnabled => _on;

    /// <summary>
    /// A token for the component's present use. It ends when the object is destroyed, goes back to its pool or, for a view, has closed, and stays
    /// ended until the next use begins. Disabling the component does not end it.
    /// </summary>
    public CancellationToken Alive => _use?.Token ?? (_useEnded || IsDestroyed ? Over : (_use = new()).Token);

    public T? Get<T>() where T : class => Object.Get<T>();
    public T? GetInParents<T>() where T : class => Object.GetInParents<T>();
    public T? GetBelow<T>(bool inactive = true) where T : class => Object.GetBelow<T>(inactive);
    public List<T> AllBelow<T>(bool inactive = true) where T : class => Object.AllBelow<T>(inactive);

    /// <summary>Runs the first step of the iterator at once and one more in each frame, until the component's present use ends.</summary>
    public Routine StartRoutine(IEnumerator steps) => Game.Current.Routines.Start(steps, this);

    public void StopRoutine(IEnumerator steps) => Game.Current.Routines.Stop(this, steps);
    public void StopRoutines() => Game.Current.Routines.Stop(this);

    /// <summary>Ends <see cref="Alive"/> of this component alone. <see cref="SceneObject.EndUse"/> does so for a whole tree.</summary>
    public void EndUse() => Cancel(TakeUse());

    public void BeginUse() => _useEnded = false;

    /// <summary>
    /// Marks the present use as ended and returns the source of its <see cref="Alive"/>, which the caller has to cancel. Flows that wait with that
    /// token go on only then.
    /// </summary>
    internal CancellationTokenSource? TakeUse()
    {
        var use = _use;
        (_use, _useEnded) = (null, true);
        return use;
    }

    internal void Cancel(CancellationTokenSource? use)
    {
        try
        {
            use?.Cancel();
        }
        catch (AggregateException e)
        {
            foreach (var inner in e.InnerExceptions)
                Log.Exception(inner, this);
        }
    }

    internal void Wake()
    {
        if (_wakeBegan || _heardEnd || !Object.Active)
            return;
        _wakeBegan = true;
        Guard(static c => c.OnWake());
        _woken = true;
    }

    internal void UpdateEnabled()
    {
        var on = !IsDestroyed && !IsEnding && _woken && _enabled && Object.Active;
        if (on == _on)
            return;
        _on = on;
        OnSwitched(on);
        if (on)
        {
            Game.Current.Updates.Register(this);
            Guard(static c => c.OnEnable());
        }
        else
        {
            Game.Current.Updates.Unregister(this);
            Guard(static c => c.OnDisable());
        }
    }

    /// <summary>Copies from the original what does not lie in the stored fields, before the copy wakes.</summary>
    internal void TakeOver(Component original) => (_enabled, Id) = (original._enabled, original.Id);

    internal void RaiseStart() => Guard(static c => c.OnStart());
    internal void RaiseUpdate() => OnUpdate();
    internal void RaiseLateUpdate() => OnLateUpdate();

    /// <summary>Calls <see cref="OnDestroy"/>, unless it has been called before. Returns whether it was called now.</summary>
    internal bool RaiseDestroyed()
    {
        // The first component that is disabled may destroy the tree. The others still hear of both, in this order.
        UpdateEnabled();
        if (_heardEnd)
            return false;
        _heardEnd = true;
        Guard(static c => c.OnDestroy());
        return true;
    }

    internal void RaiseBeforeCamera() => Guard(static c => c.OnBeforeCamera());
    internal void RaiseAfterCamera() => Guard(static c => c.OnAfterCamera());
    internal void RaiseVisible(bool visible) => Guard(visible ? static c => c.OnBecameVisible() : static c => c.OnBecameInvisible());

    internal void MarkDestroyed()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        Guard(static c => c.Release());
    }

    /// <summary>Called once, inside the call that first activates the object. All components are woken before the first one is enabled.</summary>
    protected virtual void OnWake() { }
    protected virtual void OnEnable() { }
    /// <summary>Called before the component's first frame.</summary>
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    /// <summary>Called after all updates, tweens, skeletons and waits of the frame.</summary>
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    /// <summary>Called when the component is destroyed for whatever cause, even if its object was never active.</summary>
    protected virtual void OnDestroy() { }
    /// <summary>Called on the components of a camera's object when that camera is about to draw. Other cameras may be drawn here.</summary>
    protected virtual void OnBeforeCamera() { }
    protected virtual void OnAfterCamera() { }
    /// <summary>Called on the components beside a renderer when that comes into the view of a first camera.</summary>
    protected virtual void OnBecameVisible() { }
    /// <summary>Called on the components beside a renderer when that has left the view of the last camera.</summary>
    protected virtual void OnBecameInvisible() { }

    /// <summary>
    /// Called when the object's place in the world has changed, after <see cref="SceneObject.Watch"/> has been called for the component.
    /// </summary>
    internal virtual void OnMoved() { }
    internal virtual void OnLayerChanged(int before) { }
    /// <summary>
    /// Called before OnEnable and OnDisable. The engine's lists use it, so that a game's class may override those without calling its base.
    /// </summary>
    internal virtual void OnSwitched(bool on) { }

    private protected override void DestroyNow()
    {
        if (!Object.IsTemplate)
            RaiseDestroyed();
        Object.Detach(this);
        MarkDestroyed();
        EndUse();
        EndTweens();
    }

    private void Guard(Action<Component> step)
    {
        try
        {
            step(this);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
    }
}
