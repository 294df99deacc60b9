using Engine;

namespace Velmoran.UI;

/// <summary>
/// A window above the page. A request replaces the popup on screen, which returns afterwards unless it is closed for good. While a popup opens or
/// closes, requests wait behind all popups that are to return.
/// </summary>
public abstract class BasePopup : QueuedView<BasePopup>, IQueuedViewKind
{
    public const string SceneName = "Popup";

    /// <summary>Raised when <see cref="CloseAll"/> has closed all popups.</summary>
    public static event Action? AllClosed;

    static ViewKind IViewKind.Kind => new("Popup", SceneName, Tag: "Popup", InTexts: "popup");

    /// <summary>The loaded popups by class.</summary>
    public static IReadOnlyDictionary<Type, BasePopup> Popups => Loaded;

    /// <summary>The waiting requests, the next one first. Emptying the stack tells each of them that it is dropped.</summary>
    public static PopupStack<Container> Stack { get; } = new(static request => request.Param?.Dropped.Raise());

    /// <summary>The classes of the popups that have been asked for and have not begun to open: the one on its way, then those that wait.</summary>
    public static IEnumerable<Type> Awaited => Stack.Prepend(Top == null ? Active : null).OfType<Container>().Select(static request => request.Type);

    /// <summary>Whether no popup is on screen, on its way there or waiting.</summary>
    public static bool IsStackEmpty => Active is null && Stack.Count == 0;
    public static bool OpenInProgress => Top is { State: ViewState.Opening };

    /// <summary>Returns the loaded instance, if any. Components on the same object are found with <c>Object.Get</c>.</summary>
    public static new T? Get<T>() where T : BasePopup => GetPopup(typeof(T)) as T;
    public static BasePopup? GetPopup(Type? type) => Find(type);

    public static bool IsOpen<T>() where T : BasePopup => Active?.Type == typeof(T) && Top != null;
    /// <summary>Whether the popup is on screen, or a request for its class is on its way.</summary>
    public static bool IsOpen(BasePopup popup) => Active?.Type == popup.Type;

    public static Task LoadAllAsync(Predicate<Type> predicate) => LoadWhere(predicate);

    public static void Open<T>(ViewParam? viewParam = null, bool closeLast = false) where T : BasePopup => Open(typeof(T), viewParam, closeLast);

    /// <param name="closeLast">Whether the popup that this one replaces does not come back.</param>
    public static void Open(Type type, ViewParam? viewParam, bool closeLast)
    {
        if (Top is { State: ViewState.Opened })
        {
            if (!closeLast)
                Stack.PushInHead(Active!);
            StartClose(Top, closed => Open(type, closed, viewParam));
        }
        else if (Active is null)
        {
            Open(type, null, viewParam);
        }
        else
        {
            Stack.PushInTail(new(type, viewParam));
        }
    }

    /// <param name="prevViewType">The class of the popup that was on screen before.</param>
    public static void Open(Type type, Type? prevViewType, ViewParam? viewParam)
    {
        var request = new Container(type, viewParam);
        // Two popups are never on their way together, even when this is called from inside a close.
        if (Active is not null)
            Stack.PushInHead(request);
        else if (viewParam is { Enabled: false })
            Refuse(request, "viewParam.Enabled returned false.");
        else
            Request(request, prevViewType).Forget();
    }

    /// <summary>Closes the popup on screen, if it is fully open, and opens the next one.</summary>
    public static void CloseLast() => CloseTop(Stack.Peek()?.Type);

    public static void Close(Type type)
    {
        if (Active?.Type == type)
            CloseLast();
    }

    public override void Close() => Close(Type);

    /// <param name="complete">Called when the popup on screen has closed, or at once if there is none. What still loads opens afterwards.</param>
    public static void CloseAll(Action? complete)
    {
        Stack.Clear();
        EmptyScreen(complete + AllClosed, () => CloseAll(complete));
    }

    static void IQueuedViewKind.OpenNext(Type? closed)
    {
        if (Active is null && Stack.Pop() is { } next)
            Open(next.Type, closed, next.Param);
    }

    private static async Task Request(Container request, Type? previous)
    {
        using var input = new BlockerScope(LayerManager.MessageBox, true);
        if (await Admit(request))
            StartOpen(request, previous);
    }
}
