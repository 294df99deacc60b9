namespace Lumora.MiniGames;

/// <summary>
/// A game that a story plays as one of its stages. Its copy is made when the story starts, and is switched off until its turn. Header,
/// panel and bar are optional.
/// </summary>
public abstract class BaseMiniGame : Component
{
    [Stored] private GoalHeader? _goalHeader;
    [Stored] private GoalPanel? _goalPanel;
    [Stored] private GoalProgressBar? _goalProgressBar;

    private bool _isBlocking;

    /// <summary>Raised when a game has been switched on, right before <see cref="RunGame"/>.</summary>
    public static event Action<BaseMiniGame>? Started;
    /// <summary>Raised when the player can begin to play a game.</summary>
    public static event Action<BaseMiniGame>? Showed;
    /// <summary>Raised when a game is about to be destroyed.</summary>
    public static event Action<BaseMiniGame>? Destroyed;

    /// <summary>Raised when the goal is reached, or when an error has ended the game. The story goes on in both cases.</summary>
    public event Action? Complete;
    public event Action? Fail;

    public GoalHeader? GoalHeader => _goalHeader;
    public GoalPanel? GoalPanel => _goalPanel;
    public GoalProgressBar? GoalProgressBar => _goalProgressBar;
    /// <summary>Whether the player has closed the panel that explains the game. Without a panel it is always true.</summary>
    public bool IsStarted => _goalPanel == null || _goalPanel.IsShowed;

    /// <summary>Prepares the game when the story starts, long before its turn.</summary>
    public virtual void Init()
    {
        if (_goalHeader != null)
            _goalHeader.Hide();
        if (_goalPanel != null)
            _goalPanel.Init();
        if (_goalProgressBar != null)
            _goalProgressBar.Init();
    }

    /// <summary>Begins the game. The task ends when the player can play, not when the game is won.</summary>
    public virtual Task RunGame() => Task.CompletedTask;

    public virtual void Unload() => Destroyed.Raise(this);

    public void OnStarted() => Started.Raise(this);
    public void OnShowed() => Showed.Raise(this);

    /// <summary>Shows the panel that explains the game, and waits until the player has tapped it away.</summary>
    public Task ShowGoal(bool showBlurOnStart, bool hideBlurOnEnd, Action? onShowed = null)
    {
        DebugState.State("MG Show Goal");
        return _goalPanel != null ? _goalPanel.Show(showBlurOnStart, hideBlurOnEnd, onShowed) : Task.CompletedTask;
    }

    /// <summary>Shows the progress bar together with the header.</summary>
    public Task ShowProgressBar() => Task.WhenAll(_goalProgressBar != null ? _goalProgressBar.DoShow() : Task.CompletedTask, ShowHeader());
    public Task HideProgressBar() => _goalProgressBar != null ? _goalProgressBar.DoHide() : Task.CompletedTask;
    public Task ShowHeader() => _goalHeader != null ? _goalHeader.DoShow() : Task.CompletedTask;
    public Task HideHeader() => _goalHeader != null ? _goalHeader.DoHide() : Task.CompletedTask;

    /// <summary>Awaits a task of the game. If it fails, input is freed and the story goes on.</summary>
    internal async Task Guard(Task flow)
    {
        try
        {
            await flow;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, this);
            FreeInput();
            Complete.Raise();
        }
    }

    protected void Follow(Task flow) => Guard(flow).Forget();

    protected virtual void OnComplete() => Complete.Raise();
    protected virtual void OnFail() => Fail.Raise();

    /// <summary>Blocks all input until <see cref="FreeInput"/>, or until the game is switched off or destroyed.</summary>
    protected void BlockInput()
    {
        _isBlocking = true;
        BlockerManager.Show();
    }

    protected void FreeInput()
    {
        // The blocker may belong to somebody else by now.
        if (!_isBlocking)
            return;
        _isBlocking = false;
        BlockerManager.Hide();
    }

    protected override void OnDisable() => FreeInput();
}
