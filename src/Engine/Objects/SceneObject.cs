using System.Numerics;

namespace Engine;

/// <summary>
/// A thing in the scene, with a transform, a layer, children and components. A template is a scene object too, but belongs to no scene and never
/// wakes.
/// </summary>
public sealed class SceneObject : EngineObject
{
    public const int LayerCount = 32;

    private readonly List<Component> _components = [];
    private readonly List<SceneObject> _children = [];
    private Component? _watcher;
    private List<Component>? _moreWatchers;
    private Scene? _scene;
    private int _layer;

    public SceneObject(string name = "", SceneObject? parent = null, bool active = true)
    {
        Name = name;
        Transform = new(this);
        ActiveSelf = active;
        if (parent == null)
        {
            (_scene = Scene.Active).Add(this);
        }
        else
        {
            Parent = parent;
            parent._children.Add(this);
            _layer = parent._layer;
        }
        Active = active && (parent == null || parent.Active);
        World.StructureVersion++;
    }

    private SceneObject(string name, SceneObject? templateParent, int layer)
    {
        Name = name;
        Transform = new(this);
        ActiveSelf = true;
        Parent = templateParent;
        templateParent?._children.Add(this);
        _layer = layer;
    }

    public Transform Transform { get; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Component> Components => _components;

    /// <summary>Whether the object itself is switched on, regardless of its parents.</summary>
    public bool ActiveSelf { get; private set; }
    /// <summary>Whether the object and all of its parents are switched on.</summary>
    public bool Active { get; private set; }

    /// <summary>The scene that holds the object's root. Null for templates.</summary>
    public Scene? Scene => Root._scene;
    public bool IsTemplate => Root._scene is null;
    public SceneObject Root => Parent is { } parent ? parent.Root : this;

    /// <summary>The object's layer, from 0 to 31. Cameras choose by layer what they draw, and touches what they hit.</summary>
    public int Layer
    {
        get => _layer;
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)value, (uint)LayerCount);
            if (_layer == value)
                return;
            var before = _layer;
            _layer = value;
            _watcher?.OnLayerChanged(before);
            for (var i = 0; i < _moreWatchers?.Count; i++)
                _moreWatchers[i].OnLayerChanged(before);
        }
    }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (IsDestroyed)
                return;
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            World.StructureVersion++;
        }
    }

    private List<SceneObject> Siblings => Parent is { } parent ? parent._children : _scene?.RootList ?? [this];
    private static World World => Game.Current.World;

    /// <summary>Creates an object outside all scenes, which is filled and then copied.</summary>
    public static SceneObject Template(string name, SceneObject? parent = null) => new(name, parent, parent?._layer ?? 0);

    public void SetLayer(int layer, bool withChildren)
    {
        Layer = layer;
        if (withChildren)
            foreach (var child in _children)
                child.SetLayer(layer, true);
    }

    public T Add<T>() where T : Component => (T)Add(typeof(T));

    public Component Add(Type type)
    {
        var first = _components.Count;
        var component = Attach(type);
        var added = _components.GetRange(first, _components.Count - first);
        if (Active)
            WakeAndEnable(added);
        else if (IsDestroyed)
            added.ForEach(static c => c.Destroy());
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in _components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed)
                return component;
        return null;
    }

    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        foreach (var component in _components)
            if (component is T match)
                found.Add(match);
        return found;
    }

    /// <summary>Finds the nearest component of the type on this object or its parents.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Finds the first component of the type on this object or below it, depth first.</summary>
    public T? GetBelow<T>(bool inactive = true) where T : class
    {
        if (!inactive && !Active)
            return null;
        if (Get<T>() is { } found)
            return found;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactive) is { } below)
                return below;
        return null;
    }

    public List<T> AllBelow<T>(bool inactive = true) where T : class
    {
        var found = new List<T>();
        CollectBelow(found, inactive);
        return found;
    }

    /// <summary>
    /// Appends all components of the type on this object and below it to the caller's list, so that a search in each frame allocates nothing.
    /// </summary>
    public void CollectBelow<T>(List<T> into, bool inactive = true) where T : class
    {
        if (!inactive && !Active)
            return;
        foreach (var component in _components)
            if (component is T match)
                into.Add(match);
        foreach (var child in _children)
            child.CollectBelow(into, inactive);
    }

    /// <summary>
    /// Appends all active renderers on this object and below it. Every move on a board searches the whole world with it, and with a type argument the
    /// casts would take as long as the search.
    /// </summary>
    internal void CollectShown(List<Renderer> into)
    {
        if (!Active)
            return;
        foreach (var component in _components)
            if (component is Renderer { IsActiveAndEnabled: true } renderer)
                into.Add(renderer);
        foreach (var child in _children)
            child.CollectShown(into);
    }

    /// <summary>Finds an object below this one, by the name of a child or by a path such as "Panel/Title".</summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in _children)
            if (child.Name == name && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        return null;
    }

    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == null)
            parent = null;
        if (IsDestroyed || ReferenceEquals(parent, Parent))
            return;
        if (parent is not null && parent.IsBelow(this))
            throw new ArgumentException($"{Name} cannot be put below itself", nameof(parent));

        var (position, rotation, scale) = keepWorld ? (Transform.Position, Transform.Rotation, Transform.WorldScale) : default;
        PutUnder(parent, parent is null ? Scene ?? Scene.Active : null);
        if (keepWorld)
            (Transform.WorldScale, Transform.Rotation, Transform.Position) = (scale, rotation, position);
        Refresh(this);
    }

    /// <summary>Moves a root object, with all below it, to another scene.</summary>
    public void MoveTo(Scene scene)
    {
        if (IsDestroyed)
            return;
        if (Parent is not null)
            throw new InvalidOperationException($"{Name} has a parent; only roots move between scenes");
        PutUnder(null, scene);
        Refresh(this);
    }

    /// <summary>Moves the object's root to the scene that outlives the unloading of the others.</summary>
    public void KeepAcrossScenes() => Root.MoveTo(Scene.Lasting);

    public void SetActive(bool active)
    {
        if (IsDestroyed || ActiveSelf == active || (active && IsEnding))
            return;
        ActiveSelf = active;
        Refresh(this);
    }

    /// <summary>Ends <see cref="Component.Alive"/> of all components in this tree, then the tweens bound to anything in it.</summary>
    public void EndUse()
    {
        var (objects, components) = Tree();
        EndUse(objects, components);
    }

    /// <summary>Gives all components of this tree a new <see cref="Component.Alive"/> after the last use has ended.</summary>
    public void BeginUse()
    {
        foreach (var component in Tree().Components)
            component.BeginUse();
    }

    /// <summary>
    /// Copies the whole tree with its stored fields. References that lead into the tree lead into the copy. The copy of an active template wakes
    /// inside the call, when it has its parent and place.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null, Vector3? position = null, Quaternion? rotation = null)
    {
        var copy = TreeCopy.Make(this, parent);
        copy.Name = Name + "(Clone)";
        if (position is { } place)
            copy.Transform.Position = place;
        if (rotation is { } turn)
            copy.Transform.Rotation = turn;
        Refresh(copy);
        return copy;
    }

    internal static SceneObject Sleeping(SceneObject original, SceneObject? parent, bool template)
    {
        var copy = template ? Template(original.Name, parent) : new SceneObject(original.Name, parent, false);
        copy._layer = original._layer;
        copy.ActiveSelf = original.ActiveSelf;
        copy.Transform.LocalPosition = original.Transform.LocalPosition;
        copy.Transform.LocalRotation = original.Transform.LocalRotation;
        copy.Transform.LocalScale = original.Transform.LocalScale;
        copy.Transform.Opacity = original.Transform.Opacity;
        return copy;
    }

    /// <summary>
    /// Adds a component without waking it. The components that its class needs are added first, except in copies, which bring them along.
    /// </summary>
    internal Component Attach(Type type, bool withNeeds = true)
    {
        var traits = ComponentTraits.Of(type);
        foreach (var needed in withNeeds ? traits.Needs : [])
            if (Get(needed) is null)
                Attach(needed);
        var component = traits.Create();
        component.Object = this;
        _components.Add(component);
        return component;
    }

    internal void Detach(Component component)
    {
        _components.Remove(component);
        Unwatch(component);
    }

    /// <summary>
    /// Tells the component of every move and change of layer from now on. The first watcher has a field of its own, because mostly there is only one.
    /// </summary>
    internal void Watch(Component component)
    {
        if (_watcher is null)
            _watcher = component;
        else
            (_moreWatchers ??= []).Add(component);
    }

    internal void Unwatch(Component component)
    {
        if (ReferenceEquals(_watcher, component))
            _watcher = null;
        else
            _moreWatchers?.Remove(component);
    }

    internal void NotifyMoved()
    {
        _watcher?.OnMoved();
        for (var i = 0; i < _moreWatchers?.Count; i++)
            _moreWatchers[i].OnMoved();
        for (var i = 0; i < _children.Count; i++)
            _children[i].Transform.MarkMoved();
    }

    private protected override void DestroyNow()
    {
        var inGame = !IsTemplate;
        SetActive(false);
        // A component that hears of the end may hand pooled children back, which live on, or add components, which hear of it too.
        bool heard;
        do
        {
            heard = false;
            foreach (var component in inGame ? Tree().Components : [])
                heard |= component.Object.IsBelow(this) && component.RaiseDestroyed();
        }
        while (heard);
        LeaveSiblings();
        var (objects, components) = Tree();
        foreach (var component in components)
            component.MarkDestroyed();
        foreach (var o in objects)
        {
            o.IsDestroyed = true;
            o.Transform.MarkDestroyed();
        }
        if (inGame)
            World.StructureVersion++;
        // The uses end last, so that flows which go on here find the objects destroyed.
        EndUse(objects, components);
    }

    private static void EndUse(List<SceneObject> objects, List<Component> components)
    {
        // All uses have ended before the first flow goes on, because it may look at its neighbours or open the same view again.
        var uses = components.ConvertAll(static c => c.TakeUse());
        for (var i = 0; i < uses.Count; i++)
            components[i].Cancel(uses[i]);
        foreach (var component in components)
            component.EndTweens();
        foreach (var o in objects)
        {
            o.EndTweens();
            o.Transform.EndTweens();
        }
    }

    private (List<SceneObject> Objects, List<Component> Components) Tree()
    {
        var (objects, components) = (new List<SceneObject>(), new List<Component>());
        Collect(this);
        return (objects, components);

        void Collect(SceneObject o)
        {
            objects.Add(o);
            components.AddRange(o._components);
            foreach (var child in o._children)
                Collect(child);
        }
    }

    private bool IsBelow(SceneObject other)
    {
        var at = this;
        while (at is not null && !ReferenceEquals(at, other))
            at = at.Parent;
        return at is not null;
    }

    // Pools hand out the object that was parked last, so that one is found without a search among thousands.
    private void LeaveSiblings()
    {
        var siblings = Siblings;
        if (siblings.Count > 0 && ReferenceEquals(siblings[^1], this))
            siblings.RemoveAt(siblings.Count - 1);
        else
            siblings.Remove(this);
    }

    private void PutUnder(SceneObject? parent, Scene? scene)
    {
        LeaveSiblings();
        (Parent, _scene) = (parent, scene);
        Siblings.Add(this);
        Transform.MarkMoved();
        World.StructureVersion++;
    }

    /// <summary>Updates <see cref="Active"/> in these trees after a switch, move or copy, and wakes, enables or disables the components.</summary>
    private static void Refresh(params ReadOnlySpan<SceneObject> objects)
    {
        // A component that wakes may switch other objects, so several lists can be in use.
        var lists = World.SpareLists;
        var changed = lists.TryPop(out var spare) ? spare : [];
        foreach (var o in objects)
        {
            var active = o.ActiveSelf && (o.Parent is { } parent ? parent.Active : o._scene is not null);
            if (active != o.Active)
                o.Mark(active, changed);
        }
        WakeAndEnable(changed);
        changed.Clear();
        lists.Push(changed);
    }

    /// <summary>Puts the roots into their scene and then wakes them, so that the first can already find the last.</summary>
    internal static void WakeTogether(List<SceneObject> roots, Scene scene)
    {
        foreach (var root in roots)
            root.PutUnder(null, scene);
        Refresh([.. roots]);
    }

    private void Mark(bool active, List<Component> changed)
    {
        Active = active;
        changed.AddRange(_components);
        foreach (var child in _children)
            if (child.ActiveSelf)
                child.Mark(active, changed);
    }

    // All components are woken before the first is enabled, so that an enabled parent can use its children.
    private static void WakeAndEnable(List<Component> components)
    {
        foreach (var component in components)
            component.Wake();
        foreach (var component in components)
            component.UpdateEnabled();
    }
}
