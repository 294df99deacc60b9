using Engine;

namespace Velmoran.UI;

/// <summary>
/// A small window above everything. One on screen is never replaced: the others wait, first in, first out. Boxes that are still loading hold up
/// nobody, and come next once they are loaded.
/// </summary>
public abstract class BaseMessageBox : QueuedView<BaseMessageBox>, IQueuedViewKind
{
    /// <summary>A request that waits in the queue.</summary>
    /// <param name="PrevType">The class that was last in the queue when this request joined it.</param>
    public readonly record struct Container(Type Type, Type? PrevType, ViewParam? ViewParam);

    public const string SceneName = "MessageBox";

    private static readonly ViewsQueue<Container> Queue = new();
    /// <summary>Boxes that were loaded while another one was on screen, in the order of their requests. They go before the queue.</summary>
    private static readonly SortedList<int, Container> Ready = [];
    private static int _turns;

    static ViewKind IViewKind.Kind => new("MessageBox", SceneName, Tag: "MessageBoxStack", InTexts: "MessageBox");

    /// <summary>The loaded message boxes by class.</summary>
    public static IReadOnlyDictionary<Type, BaseMessageBox> MessageBoxes => Loaded;

    /// <summary>Whether no message box waits behind the one on screen.</summary>
    public static bool IsQueueEmpty => Ready.Count + Queue.Count == 0 || Active is null;
    public static bool IsCloseValid => Active is not null;
    public static Type[] OpenQueue => [.. Ready.Values.Concat(Queue).Select(static c => c.Type)];

    private static Type? LastInLine => Queue.PeekLast(Ready.Values.LastOrDefault()).Type ?? Active?.Type;

    /// <summary>Returns the loaded instance, if any. Components on the same object are found with <c>Object.Get</c>.</summary>
    public static new T? Get<T>() where T : BaseMessageBox => GetMessageBox(typeof(T)) as T;
    public static BaseMessageBox? GetMessageBox(Type? type) => Find(type);

    public static Task LoadAllAsync(Predicate<Type> predicate) => LoadWhere(predicate);

    public static void Open<T>(ViewParam? viewParam = null) where T : BaseMessageBox => Open(typeof(T), viewParam);

    public static void Open(Type type, ViewParam? viewParam)
    {
        if (Top == null && Queue.Count == 0)
            Open(type, null, viewParam);
        else
            Queue.Enqueue(new(type, LastInLine, viewParam));
    }

    /// <param name="prevViewType">The class of the view that the new one is told to follow.</param>
    public static void Open(Type type, Type? prevViewType, ViewParam? viewParam) => Request(new(type, viewParam), prevViewType).Forget();

    /// <summary>Closes the box on screen, if it is fully open, and opens the next one.</summary>
    public static void CloseLast() => CloseTop(Ready.Values.Concat(Queue).FirstOrDefault().Type);

    public override void Close()
    {
        if (ReferenceEquals(Top, this))
            CloseLast();
    }

    /// <param name="complete">Called when the box on screen has closed, or at once if there is none. What is still loading opens afterwards.</param>
    public static void CloseAll(Action? complete)
    {
        Container[] dropped = [.. Ready.Values, .. Queue];
        Ready.Clear();
        Queue.Clear();
        foreach (var request in dropped)
            request.ViewParam?.Dropped.Raise();
        EmptyScreen(complete, () => CloseAll(complete));
    }

    static void IQueuedViewKind.OpenNext(Type? closed)
    {
        while (Top == null && (TryTakeReady(out var next) || Queue.TryDequeue(out next)))
            Open(next.Type, next.PrevType, next.ViewParam);
    }

    private static async Task Request(UI.Container request, Type? previous)
    {
        using var input = new BlockerScope(LayerManager.MessageBox, true);
        var turn = _turns++;
        if (!await Admit(request))
            return;
        if (Top == null)
            StartOpen(request, previous);
        else
            Ready.Add(turn, new(request.Type, previous ?? Active?.Type, request.Param));
    }

    private static bool TryTakeReady(out Container next)
    {
        next = Ready.Values.FirstOrDefault();
        if (Ready.Count == 0)
            return false;
        Ready.RemoveAt(0);
        return true;
    }
}
