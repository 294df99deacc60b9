using Engine;

namespace Velmoran.UI;

/// <summary>
/// The common part of pages, popups and message boxes. A table says where each class is loaded from, one instance of a class is loaded at a time and
/// found by its class, and events tell when one of the kind opens or closes.
/// </summary>
public abstract class RegisteredView<T> : View where T : RegisteredView<T>, IViewKind
{
    /// <summary>The loaded views by class. One that was destroyed may still be here; <see cref="Find"/> leaves it out.</summary>
    private protected static readonly Dictionary<Type, T> Loaded = [];
    private static readonly Dictionary<Type, Task<bool>> Loads = [];
    private static Scene? _scene;

    public static event Action<T>? OpenStart;
    public static event Action<T>? OpenComplete;
    public static event Action<T>? CloseStart;
    public static event Action<T>? CloseComplete;

    /// <summary>Where each class is loaded from, unless its settings name an address. Read from the kind's table at the first use.</summary>
    public static Dictionary<Type, string> TypePath { get => field ??= ViewConfigTable.PathsOf<T>(); set; }

    public static Scene Scene => _scene != null ? _scene : _scene = Scene.Create(T.Kind.SceneName);

    public override Type BaseType => typeof(T);

    /// <summary>The parameters of the present or the last opening.</summary>
    protected ViewParam? Param { get; private protected set; }

    private static ViewKind Kind => T.Kind;

    /// <summary>Loads the view, or waits for a load that runs already. Returns false, with the reason in the log, when it cannot be loaded.</summary>
    public static Task<bool> LoadAsync(Type type)
    {
        if (Loads.TryGetValue(type, out var running))
            return running;
        if (Find(type) != null)
            return Task.FromResult(true);
        var load = Load(type);
        if (!load.IsCompleted)
            Loads.Add(type, load);
        return load;
    }

    /// <summary>Loads all views that are marked for it, at the same time.</summary>
    public static Task LoadAllAsync() => LoadWhere(static type => ViewConfig.GetConfig(type) is { Preload: true });

    public static void Registration(T? view)
    {
        if (view == null)
            return;
        if (Registered.Add(view.Type))
            view.OnRegistered();
        if (Find(view.Type) == null)
            Loaded[view.Type] = view;
        else
            Log.Error($"[{Kind.Tag}] {Kind.Name} with type {view.Type.Name} already registered");
    }

    public static void UnRegistration(T? view)
    {
        if (view is null)
            return;
        Registered.Remove(view.Type);
        if (!Loaded.Remove(view.Type))
            Log.Error($"[{Kind.Tag}] {Kind.Name} with type {view.Type.Name} is not registered");
    }

    private protected static T? Find(Type? type) => type is not null && Loaded.TryGetValue(type, out var view) && view != null ? view : null;

    /// <summary>Whether the view is loaded and its creation has ended.</summary>
    private protected static bool IsReady(Type type) => Find(type) != null && !Loads.ContainsKey(type);

    private protected static Task LoadWhere(Predicate<Type> condition) =>
        Task.WhenAll([.. TypePath.Keys.Where(type => condition(type)).Select(LoadAsync)]);

    /// <summary>Loads the view for a request. Returns false also when the load throws.</summary>
    private protected static async Task<bool> TryLoad(Type type)
    {
        try
        {
            return await LoadAsync(type);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e);
            return false;
        }
    }

    protected override async Task StartOpenAnimation(View? previousView, ViewParam? param)
    {
        Param = param ?? Param;
        Param?.Open.Raise();
        OpenStart.Raise((T)this);
        await base.StartOpenAnimation(previousView, param);
    }

    protected override async Task StartCloseAnimation(View? nextView)
    {
        Param?.Close.Raise();
        CloseStart.Raise((T)this);
        await base.StartCloseAnimation(nextView);
    }

    public override void CompleteAnimationClose()
    {
        if (this == null)
            return;
        // The view may open again with other parameters before this method ends.
        var param = Param;
        base.CompleteAnimationClose();
        RaiseClosed(param);
    }

    private protected void RaiseOpenComplete() => OpenComplete.Raise((T)this);

    private protected void RaiseClosed(ViewParam? param)
    {
        CloseComplete.Raise((T)this);
        param?.Closed.Raise();
    }

    /// <summary>Puts a loaded object into the kind's scene and returns its view, or null, with a log entry, if it has none of this kind.</summary>
    private protected static T? TakeIn(SceneObject? loaded, object name)
    {
        if (loaded == null)
        {
            Log.Error($"Can't load {Kind.InTexts} - {(name as Type)?.Name ?? name}");
            return null;
        }
        loaded.MoveTo(Scene);
        if (loaded.Get<T>() is { } view)
            return view;
        Log.Error("Missing Page component", loaded);
        loaded.Destroy();
        return null;
    }

    /// <summary>Completes a view after its loading: calls its hooks, registers it and decides whether its object stays active.</summary>
    private protected virtual async Task Create()
    {
        OnCreate();
        await OnCreateAsync();
        Registration((T)this);
        Object.SetActive(false);
    }

    /// <summary>Takes the view out of the registry. Views that override this must call it, or the game waits for a view that is gone.</summary>
    protected override void OnDestroy()
    {
        if (ReferenceEquals(Loaded.GetValueOrDefault(Type), this))
            UnRegistration((T)this);
    }

    private static async Task<bool> Load(Type type)
    {
        // The blocker of a page lies on the layer of popups. On their own layer, the buttons of the page on screen could still be touched.
        using var blocker = new BlockerScope(typeof(T) == typeof(BasePage) ? LayerManager.Popup : LayerManager.GetLayer<T>(), true);
        SceneObject? loaded = null;
        try
        {
            if (!TypePath.TryGetValue(type, out var path))
            {
                Log.Error($"[{Kind.Name}] {Kind.Name} with type {type.Name} is missing");
                return false;
            }
            var config = ViewConfig.GetConfig(type);
            loaded = config?.AssetReference is { IsValid: true } ? await LoadAddressableObjectAsync(config) : await LoadObjectAsync(path);
            if (TakeIn(loaded, type) is not { } view)
                return false;
            if (view.Type != type)
                throw new ViewMissingException(type);
            await view.Create();
            return view != null;
        }
        catch
        {
            // A view that was created only in part must not stay behind for the next request to find.
            loaded?.Destroy();
            throw;
        }
        finally
        {
            Loads.Remove(type);
        }
    }
}
