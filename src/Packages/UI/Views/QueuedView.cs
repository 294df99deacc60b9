using Engine;

namespace Velmoran.UI;

public interface IQueuedViewKind : IViewKind
{
    /// <summary>Opens the next waiting view, when none of this kind is on screen or on its way.</summary>
    /// <param name="closed">The class that has just closed, if any.</param>
    static abstract void OpenNext(Type? closed);
}

/// <summary>
/// The common part of popups and message boxes, of which one of a kind is on screen at a time. A view that closes opens the next one itself, so that
/// one, or the same view again, begins to open before the close has ended.
/// </summary>
public abstract class QueuedView<T> : RegisteredView<T> where T : QueuedView<T>, IQueuedViewKind
{
    private BlockerScope? _input;
    private Action<Type>? _next;
    private Action? _allClosed;

    /// <summary>The view on screen, from the first step of its opening to the end of its close.</summary>
    public static T? Top { get; private set; }

    /// <summary>The request of the view on screen, or the latest one on its way there.</summary>
    private protected static Container? Active { get; private set; }

    /// <summary>Downloads and loads the view for a request where needed. Returns false when the request is refused.</summary>
    private protected static async Task<bool> Admit(Container request)
    {
        // Set before the download, so that requests that come meanwhile find it.
        Active = request;
        var refusal = !await IsDownloaded(request.Type) ? "viewConfig.IsDownloaded returned false."
            : !await IsLoaded(request.Type) ? "load failed."
            : null;
        if (!Game.IsRunning)
            return false;
        if (refusal is not null)
            Refuse(request, refusal);
        return refusal is null;
    }

    private protected static void Refuse(Container request, string reason)
    {
        Log.Warning($"[{T.Kind.Name}Stack] Request on open {request.Type.Name} rejected, {reason}");
        if (ReferenceEquals(Active, request))
            Active = null;
        request.Param?.Rejected.Raise();
        T.OpenNext(null);
    }

    private protected static void StartOpen(Container request, Type? previous)
    {
        var view = Find(request.Type)!;
        (Top, Active) = (view, request);
        view.State = ViewState.Opening;
        view.BlockInput();
        CameraManager.AddCameraRequest(view);
        view.Object.BeginUse();
        view.Object.SetActive(true);
        view.OpenAnimationCompleted += view.OnOpened;
        view.StartOpenAnimation(Find(previous), request.Param).Forget();
    }

    /// <param name="next">Called inside the close, with the class that has closed.</param>
    private protected static void StartClose(View? nextView, Action<Type> next)
    {
        var view = Top!;
        view.BlockInput();
        view.State = ViewState.Closing;
        view._next = next;
        view.CloseAnimationComplete += view.OnClosed;
        view.StartCloseAnimation(nextView).Forget();
    }

    /// <summary>Closes the view on screen, if it is fully open, and opens the next one that waits.</summary>
    private protected static void CloseTop(Type? next)
    {
        if (Top is { State: ViewState.Opened })
            StartClose(Find(next), T.OpenNext);
    }

    /// <summary>Closes the view on screen for a caller who has emptied the queue behind it.</summary>
    /// <param name="again">Called when a view that was still opening is open. Others may be waiting by then.</param>
    private protected static void EmptyScreen(Action? complete, Action again)
    {
        if (Top is not { } view)
        {
            complete.Raise();
            return;
        }
        if (view.State == ViewState.Opening)
        {
            view.OpenAnimationCompleted += again;
            return;
        }
        view._allClosed += complete;
        CloseTop(null);
    }

    public override void CompleteAnimationOpen()
    {
        // A view that was destroyed while it opened has nothing more to announce.
        if (this == null)
            return;
        Param?.Opened.Raise();
        base.CompleteAnimationOpen();
        RaiseOpenComplete();
    }

    // A view that is destroyed on screen counts as closed.
    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!ReferenceEquals(Top, this) || !Game.IsRunning)
            return;
        var param = Param;
        if (State == ViewState.Closing)
        {
            RaiseCloseAnimationComplete();
        }
        else
        {
            Leave();
            RaiseOpenAnimationCompleted();
            GoOn();
        }
        RaiseClosed(param);
    }

    private static async Task<bool> IsDownloaded(Type type)
    {
        try
        {
            return await (ViewConfig.GetConfig(type) ?? throw new ViewConfigMissingException(type)).TryDownload();
        }
        catch (Exception e)
        {
            if (e is not OperationCanceledException)
                Log.Exception(e);
            return false;
        }
    }

    // Repeated, because somebody else who waited for the same load may have shown the view and unloaded it since.
    private static async Task<bool> IsLoaded(Type type)
    {
        while (Find(type) == null)
            if (!await TryLoad(type))
                return false;
        return true;
    }

    private void OnOpened()
    {
        if (State != ViewState.Opening)
            return;
        State = ViewState.Opened;
        ReleaseInput();
    }

    private void OnClosed()
    {
        Leave();
        GoOn();
    }

    private void Leave()
    {
        ReleaseInput();
        CameraManager.RemoveCameraRequest(this);
        Object.SetActive(false);
        State = ViewState.Closed;
        // Cleared before the view is destroyed, or it would be taken for one that was destroyed on screen.
        Top = null;
        if (ViewConfig.GetConfig(Type) is { UnloadOnClose: true })
            Object.Destroy();
        Active = null;
    }

    private void GoOn()
    {
        var (allClosed, next) = (_allClosed, _next ?? T.OpenNext);
        (_allClosed, _next) = (null, null);
        allClosed.Raise();
        next(Type);
    }

    private void BlockInput() => _input = new(LayerManager.GetLayer<T>(), true);

    private void ReleaseInput()
    {
        _input?.Dispose();
        _input = null;
    }
}
