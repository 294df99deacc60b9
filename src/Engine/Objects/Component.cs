using System.Collections;

namespace Engine;

/// <summary>
/// A part of a scene object. Its steps, each at most once a frame and only on active objects: woken, enabled,
/// started, updated, updated late, disabled, destroyed. A step that a class does not override costs nothing.
/// </summary>
public abstract class Component : EngineObject
{
    private static readonly CancellationToken Over = new(true);

    private CancellationTokenSource? _use;
    private bool _useEnded, _wakeBegan, _woken, _on, _heardEnd;
    private bool _enabled = true;

    internal bool Started;
    internal int UpdateSlot = -1, LateSlot = -1;
    /// <summary>Tells apart, in template files, several components of one class on one object.</summary>
    internal string? Id;

    public SceneObject Object { get; internal set; } = null!;
    public Transform Transform => Object.Transform;
    public override string Name { get => Object.Name; set => Object.Name = value; }

    /// <summary>The component's own switch, apart from its object's activity.</summary>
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
    /// The present use of this component. It ends when the object is destroyed, goes back to its pool or, for a
    /// view, has closed, and stays ended until the next use begins. Disabling does not end it.
    /// </summary>
    public CancellationToken Alive => _use?.Token ?? (_useEnded || IsDestroyed ? Over : (_use = new()).Token);

    public T? Get<T>() where T : class => Object.Get<T>();
    public T? GetInParents<T>() where T : class => Object.GetInParents<T>();
    public T? GetBelow<T>(bool inactive = true) where T : class => Object.GetBelow<T>(inactive);
    public List<T> AllBelow<T>(bool inactive = true) where T : class => Object.AllBelow<T>(inactive);

    /// <summary>Runs the first step of the iterator at once and the others once a frame, until this use ends.</summary>
    public Routine StartRoutine(IEnumerator steps) => Game.Current.Routines.Start(steps, this);

    public void StopRoutine(IEnumerator steps) => Game.Current.Routines.Stop(this, steps);
    public void StopRoutines() => Game.Current.Routines.Stop(this);

    /// <summary>Ends this component's own use; <see cref="SceneObject.EndUse"/> ends that of a whole tree.</summary>
    public void EndUse() => Cancel(TakeUse());

    public void BeginUse() => _useEnded = false;

    /// <summary>From here on <see cref="Alive"/> has ended; whoever waits with it goes on when the use is cancelled.</summary>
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

    /// <summary>For copies, before they wake: what is not in the stored fields.</summary>
    internal void TakeOver(Component original) => (_enabled, Id) = (original._enabled, original.Id);

    internal void RaiseStart() => Guard(static c => c.OnStart());
    internal void RaiseUpdate() => OnUpdate();
    internal void RaiseLateUpdate() => OnLateUpdate();

    /// <summary>False when it has heard of its end before.</summary>
    internal bool RaiseDestroyed()
    {
        // Whoever hears first that a tree is switched off may destroy it: the rest hears of both, in this order.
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

    /// <summary>Runs once, inside the call that first activates the object. All are woken before the first is enabled.</summary>
    protected virtual void OnWake() { }
    protected virtual void OnEnable() { }
    /// <summary>Runs before this component's first frame.</summary>
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    /// <summary>Runs after all updates, tweens, skeletons and waits of the frame.</summary>
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    /// <summary>Runs for every cause, also when the object was never active.</summary>
    protected virtual void OnDestroy() { }
    /// <summary>For components on a camera's object: the camera is about to draw. Other cameras may be drawn here.</summary>
    protected virtual void OnBeforeCamera() { }
    protected virtual void OnAfterCamera() { }
    /// <summary>For components beside a renderer: it came into the view of a camera, or left the last one.</summary>
    protected virtual void OnBecameVisible() { }
    protected virtual void OnBecameInvisible() { }

    /// <summary>Tells a component that called <see cref="SceneObject.Watch"/> that its place in the world has changed.</summary>
    internal virtual void OnMoved() { }
    internal virtual void OnLayerChanged(int before) { }
    /// <summary>For the engine's own lists, so that a game's class may override OnEnable without calling its base.</summary>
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
