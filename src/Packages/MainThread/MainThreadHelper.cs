using System.Collections;
using Engine;

namespace Velmoran;

/// <summary>
/// Lets code that is no component use the main thread: it runs posted actions and routines, and passes on focus, pause, every frame and the end of
/// the run.
/// </summary>
public sealed class MainThreadHelper : Component
{
    private static readonly Lock Mutex = new();
    private static MainThreadHelper? _instance;
    private static int _mainThreadId = -1;
    private static bool _isApplicationClosing;

    private readonly List<Action?> _mainThreadActions = [];
    private string _persistentDataPath = "";
    private string _version = "";
    private string _productName = "";

    public static event Action<bool>? ApplicationFocusChanged;
    public static event Action<bool>? ApplicationPauseStatusChanged;
    /// <summary>Raised once, at the end of the run.</summary>
    public static event Action? ApplicationQuit;
    /// <summary>Raised in every frame, after the posted actions.</summary>
    public static event Action? ApplicationUpdate;
    public static event Action? ApplicationOnGui;

    public static bool IsMainThread => Environment.CurrentManagedThreadId == _mainThreadId;
    public static string? GetPersistentDataPath => Instance?._persistentDataPath;
    public static string? GetVersion => Instance?._version;
    public static string? ProductName => Instance?._productName;

    /// <summary>The helper. Null once the run is ending.</summary>
    public static MainThreadHelper? Instance => _isApplicationClosing ? null : _instance != null ? _instance : _instance = FindOrCreate();

    /// <summary>Creates the helper and remembers the main thread. Called once, before the first scene.</summary>
    public static void BeforeSceneLoad()
    {
        _mainThreadId = Environment.CurrentManagedThreadId;
        if (Instance is not { } instance)
            return;
        instance._persistentDataPath = DataFolder.Path ?? "";
        instance._version = Application.VersionText;
        instance._productName = Application.Name;
    }

    /// <summary>Runs an action at the start of the next frame, in the order of posting. Can be called from any thread.</summary>
    public static void Run(Action? action)
    {
        // Other threads must not look for the component. They can only hand over to the one that is there.
        var instance = IsMainThread ? Instance : _isApplicationClosing ? null : _instance;
        if (instance is null)
            return;
        lock (Mutex)
            instance._mainThreadActions.Add(action);
    }

    public static Routine? StartRoutineFromMainThread(IEnumerator routine) => Instance?.StartRoutine(routine);
    public static void StopRoutineFromMainThread(Routine? routine) => routine?.Stop();
    public static void StopRoutineFromMainThread(IEnumerator routine) => Instance?.StopRoutine(routine);

    protected override void OnEnable()
    {
        if (_instance != null && _instance != this)
        {
            Object.Destroy();
            return;
        }
        Application.FocusChanged += OnFocusChanged;
        Application.PauseChanged += OnPauseChanged;
        Overlay.Drawing += OnOverlay;
    }

    protected override void OnDisable()
    {
        Application.FocusChanged -= OnFocusChanged;
        Application.PauseChanged -= OnPauseChanged;
        Overlay.Drawing -= OnOverlay;
    }

    protected override void OnUpdate()
    {
        if (_mainThreadActions.Count > 0)
            RunPostedActions();
        ApplicationUpdate.Raise();
    }

    protected override void OnDestroy()
    {
        if (_instance != this)
            return;
        _isApplicationClosing = true;
        ApplicationQuit.Raise();
    }

    private static MainThreadHelper FindOrCreate()
    {
        const string name = nameof(MainThreadHelper);
        var found = Scene.FindAll<MainThreadHelper>();
        if (found.Count > 1)
        {
            Log.Error($"You have more than one {name} in the scene. Sry, i'll kill them...'");
            foreach (var helper in found)
                helper.Object.Destroy();
        }
        var o = found.Count == 1 ? found[0].Object : new SceneObject(name, active: false);
        o.Name = name;
        o.KeepAcrossScenes();
        var instance = _instance = found.Count == 1 ? found[0] : o.Add<MainThreadHelper>();
        o.SetActive(true);
        return instance;
    }

    // An action that throws is dropped; those behind it wait for the next frame. Actions that an action posts run in the same frame.
    private void RunPostedActions()
    {
        lock (Mutex)
        {
            var done = 0;
            while (done < _mainThreadActions.Count && TryRun(_mainThreadActions[done++]))
            {
            }
            _mainThreadActions.RemoveRange(0, done);
        }

        static bool TryRun(Action? action)
        {
            try
            {
                action?.Invoke();
                return true;
            }
            catch (Exception e)
            {
                Log.Exception(e, action);
                return false;
            }
        }
    }

    private void OnFocusChanged(bool hasFocus)
    {
        if (_instance == this)
            ApplicationFocusChanged.Raise(hasFocus);
    }

    private void OnPauseChanged(bool isPaused)
    {
        if (_instance == this)
            ApplicationPauseStatusChanged.Raise(isPaused);
    }

    private void OnOverlay() => ApplicationOnGui.Raise();
}
