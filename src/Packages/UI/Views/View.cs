using System.Numerics;
using System.Reflection;
using Engine;
using Velmoran.AssetManagement;

namespace Velmoran.UI;

/// <summary>
/// A page, popup or message box. Its animations end when the view itself says so, with
/// <see cref="CompleteAnimationOpen"/> and <see cref="CompleteAnimationClose"/>. Hooks and animations that fail are
/// logged and count as finished: one faulty widget must not leave the player before a locked screen.
/// </summary>
public abstract class View : Element
{
    /// <summary>Where views wait while nobody sees them.</summary>
    internal static readonly Vector3 Parking = new(1000, 1000, 0);
    private static ILowStorageSpaceResolver? _lowStorageSpaceResolver;

    private readonly PictureKeeper _pictures = new();

    public ActiveBehaviour ActiveBehaviour = ActiveBehaviour.ActiveOnShow;

    /// <summary>Raised when the present opening has ended. It then forgets its handlers.</summary>
    public event Action? OpenAnimationCompleted;
    /// <summary>Raised when the present closing has ended. It then forgets its handlers. The view may open again inside it.</summary>
    public event Action? CloseAnimationComplete;

    /// <summary>The classes of which a view has been registered.</summary>
    protected static HashSet<Type> Registered { get; } = [];
    protected static ILoadingErrorResolver? Resolver { get; private set; }

    protected ViewState State { get; set; }

    public ViewState ViewState => State;
    public Type Type => GetType();
    /// <summary>The kind of the view: the base class of pages, popups or message boxes.</summary>
    public abstract Type BaseType { get; }

    /// <summary>The pictures that the view can show without warning. They stay ready while it is open.</summary>
    protected virtual IEnumerable<Sprite?> OwnPictures =>
        AllBelow<Image>().Select(static image => image.Sprite).Concat(AllBelow<SpriteRenderer>().Select(static shown => shown.Sprite));

    public static bool IsRegistered(Type type) => Registered.Contains(type);

    /// <summary>Sets who is asked what to do when a view did not load from its address.</summary>
    public static void ProvideLoadErrorResolver(ILoadingErrorResolver? resolver) => Resolver = resolver;
    public static void ProvideLowStorageErrorResolved(ILowStorageSpaceResolver? resolver) => _lowStorageSpaceResolver = resolver;

    public static bool IsLowStorageSpace() => DiskUtilsWrapper.IsStorageLow();

    /// <summary>Called when the first view of this class is registered.</summary>
    public void OnRegistered()
    {
        foreach (var field in AttributeHelper.GetFields(Type))
            if (AttributeHelper.GetFieldValue<IControl>(this, field) is { } control)
                HandleCustomAttributes(control, field);
    }

    /// <summary>Overridden by views that read attributes on the fields of their controls.</summary>
    protected virtual void HandleCustomAttributes(IControl control, FieldInfo field) { }

    public virtual void OpenMenu(Type type) => BasePage.Open(type, null);
    public virtual void OpenWindow(Type type) => BasePopup.Open(type, null, false);
    public virtual void OpenPopup(Type type) => BaseMessageBox.Open(type, null);

    /// <summary>Called once, when the view has been loaded.</summary>
    protected virtual void OnCreate() { }
    protected virtual Task OnCreateAsync() => Task.CompletedTask;

    protected virtual void OnOpenStart(ViewParam? param) { }
    protected virtual Task OnBeforeOpenStartAsync(ViewParam? param) => Task.CompletedTask;
    protected virtual void OnOpenComplete() { }
    protected virtual void OnCloseStart() { }
    protected virtual void OnCloseComplete() { }

    /// <summary>Shows the view and calls <see cref="CompleteAnimationOpen"/>. For animations that take time, see <see cref="PlayThen"/>.</summary>
    protected virtual void PlayAnimationOpen(View? previousView) { }
    /// <summary>Hides the view and calls <see cref="CompleteAnimationClose"/>.</summary>
    protected virtual void PlayAnimationClose(View? nextView) { }

    protected virtual async Task StartOpenAnimation(View? previousView, ViewParam? param)
    {
        RecallPictures();
        await Finish(() => OnBeforeOpenStartAsync(param), this);
        if (Game.IsRunning && _pictures.IsDrawingAgain)
            await Wait.Until(() => !_pictures.IsDrawingAgain, Game.Running);
        if (this == null || !Game.IsRunning)
            return;
        Flows.Raise(OnOpenStart, param);
        var isOpen = false;
        OpenAnimationCompleted += () => isOpen = true;
        Play(PlayAnimationOpen, previousView, () => isOpen, CompleteAnimationOpen);
        await Wait.Until(() => isOpen || this == null, Game.Running);
    }

    protected virtual async Task StartCloseAnimation(View? nextView)
    {
        Flows.Raise(OnCloseStart);
        var isClosed = false;
        CloseAnimationComplete += () => isClosed = true;
        Play(PlayAnimationClose, nextView, () => isClosed, CompleteAnimationClose);
        await Wait.Until(() => isClosed || this == null, Game.Running);
    }

    public virtual void CompleteAnimationOpen()
    {
        _pictures.Learn();
        Flows.Raise(OnOpenComplete);
        RaiseOpenAnimationCompleted();
    }

    public virtual void CompleteAnimationClose()
    {
        _pictures.Close(keep: this is IMainPage);
        Flows.Raise(OnCloseComplete);
        // Comes before the event, in which this view may open again: the flows of its new showing must go on.
        EndShow();
        RaiseCloseAnimationComplete();
    }

    public virtual void BackPressed() => Close();
    public abstract void Close();

    /// <summary>
    /// Plays an animation that takes time and completes it even if it fails, unless the view or the game is gone: <c>PlayThen(DoShow,
    /// CompleteAnimationOpen);</c>
    /// </summary>
    protected async void PlayThen(Func<Task> animation, Action complete)
    {
        await Finish(animation, this);
        if (this != null && Game.IsRunning)
            complete();
    }

    /// <summary>Loads a view that ships with the game. Returns null when there is no such object.</summary>
    protected static async Task<SceneObject?> LoadObjectAsync(string objectPath)
    {
        var template = await Resources.LoadAsync<SceneObject>(objectPath, Game.Running);
        if (template == null)
        {
            Log.Error($"[View] Can't instantiate view, path: {objectPath}");
            return null;
        }
        return await Park(template, template.Transform.Position.Z);
    }

    /// <summary>Loads a view by its address. The installed resolvers decide what to do when the disk is full or the load fails.</summary>
    protected static async Task<SceneObject?> LoadAddressableObjectAsync(ViewConfig viewConfig)
    {
        while (true)
        {
            if (_lowStorageSpaceResolver is { } lowStorage && IsLowStorageSpace() && await NeedsRoom(viewConfig.AssetReference!))
            {
                if (IsRetry(await lowStorage.GetResolve()))
                    continue;
                return null;
            }
            try
            {
                var template = await Assets.LoadAsync<SceneObject>(viewConfig.AssetReference!, null, Game.Running);
                return await Park(template ?? throw new KeyNotFoundException($"Nothing has the address {viewConfig.AssetReference}"), 0);
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                Log.Error($"[View] Load Addressable Error ({viewConfig.Name}) : {e}");
                // Trying again is no use, or there is nobody to ask.
                if (e is KeyNotFoundException or InvalidKeyException or DownloadDependenciesNotFoundException || Resolver is null)
                    throw;
                if (await Resolver.GetResolve() != LoadingErrorResolve.Retry)
                    return null;
            }
        }
    }

    private static async Task<bool> NeedsRoom(AssetReference content) =>
        await ResourceLocations.GetAsync(content) is { } location && !await Assets.DownloadManager.IsDownloaded(location, Game.Running);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _pictures.Close();
    }

    /// <summary>Has the pictures drawn again that were released while the view was closed.</summary>
    private protected void RecallPictures() =>
        _pictures.Recall(() => OwnPictures);

    /// <summary>Ends the flows and tweens that belonged to this showing.</summary>
    private protected virtual void EndShow() => Object.EndUse();

    // Emptied before the call, because a handler may open or close this view again.
    private protected void RaiseOpenAnimationCompleted()
    {
        var completed = OpenAnimationCompleted;
        OpenAnimationCompleted = null;
        completed.Raise();
    }

    private protected void RaiseCloseAnimationComplete()
    {
        var complete = CloseAnimationComplete;
        CloseAnimationComplete = null;
        complete.Raise();
    }

    /// <summary>Awaits a hook. A hook that fails is logged, and one that is cancelled counts as finished.</summary>
    private protected static async Task Finish(Func<Task>? hook, object? owner = null)
    {
        try
        {
            if (hook is not null)
                await hook();
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception e)
        {
            Log.Exception(e, owner);
        }
    }

    private void Play(Action<View?> animation, View? other, Func<bool> isDone, Action complete)
    {
        try
        {
            animation(other);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
            if (!isDone())
                complete();
        }
    }

    private static bool IsRetry(LoadingErrorResolve resolve) => resolve switch
    {
        LoadingErrorResolve.Retry => true,
        LoadingErrorResolve.Cancel => false,
        _ => throw new ArgumentException($"Unknown Resolve {resolve}"),
    };

    // Waits for a frame, so that everything on the new object has started before it is used.
    private static async Task<SceneObject> Park(SceneObject template, float depth)
    {
        var copy = template.Copy(position: Parking with { Z = depth });
        await Wait.NextFrame(Game.Running);
        return copy;
    }
}
