namespace Lumora.MiniGames;

/// <summary>
/// A small game that a story plays as one of its stages. Its copy is made when the story starts and waits switched off.
/// Header, panel and bar may each be missing.
/// </summary>
public abstract class BaseMiniGame : Component
{
    [Stored] private GoalHeader? _goalHeader;
    [Stored] private GoalPanel? _goalPanel;
    [Stored] private GoalProgressBar? _goalProgressBar;

    private bool _isBlocking;

    /// <summary>It is switched on, and its routine comes next.</summary>
    public static event Action<BaseMiniGame>? Started;
    /// <summary>Its routine is done, and the player has it in her hands.</summary>
    public static event Action<BaseMiniGame>? Showed;
    /// <summary>This copy will be destroyed.</summary>
    public static event Action<BaseMiniGame>? Destroyed;

    /// <summary>The goal is reached, or an error has ended the game. The story goes on either way.</summary>
    public event Action? Complete;
    public event Action? Fail;

    public GoalHeader? GoalHeader => _goalHeader;
    public GoalPanel? GoalPanel => _goalPanel;
    public GoalProgressBar? GoalProgressBar => _goalProgressBar;
    /// <summary>The player has read what to do and tapped it away.</summary>
    public bool IsStarted => _goalPanel == null || _goalPanel.IsShowed;

    /// <summary>Prepares the game, long before its turn.</summary>
    public virtual void Init()
    {
        if (_goalHeader != null)
            _goalHeader.Hide();
        if (_goalPanel != null)
            _goalPanel.Init();
        if (_goalProgressBar != null)
            _goalProgressBar.Init();
    }

    /// <summary>Done when the player can play, not when she has won.</summary>
    public virtual Task RunGame() => Task.CompletedTask;

    public virtual void Unload() => Destroyed.Raise(this);

    public void OnStarted() => Started.Raise(this);
    public void OnShowed() => Showed.Raise(this);

    /// <summary>Done when the player has tapped the panel away.</summary>
    public Task ShowGoal(bool showBlurOnStart, bool hideBlurOnEnd, Action? onShowed = null)
    {
        DebugState.State("MG Show Goal");
        return _goalPanel != null ? _goalPanel.Show(showBlurOnStart, hideBlurOnEnd, onShowed) : Task.CompletedTask;
    }

    /// <summary>With the header.</summary>
    public Task ShowProgressBar() => Task.WhenAll(_goalProgressBar != null ? _goalProgressBar.DoShow() : Task.CompletedTask, ShowHeader());
    public Task HideProgressBar() => _goalProgressBar != null ? _goalProgressBar.DoHide() : Task.CompletedTask;
    public Task ShowHeader() => _goalHeader != null ? _goalHeader.DoShow() : Task.CompletedTask;
    public Task HideHeader() => _goalHeader != null ? _goalHeader.DoHide() : Task.CompletedTask;

    /// <summary>For every flow of a game that nobody awaits. An error in it frees the input and lets the story go on.</summary>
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

    /// <summary>Until <see cref="FreeInput"/>, or until the game is switched off or destroyed.</summary>
    protected void BlockInput()
    {
        _isBlocking = true;
        BlockerManager.Show();
    }

    protected void FreeInput()
    {
        // The blocker may be somebody else's by now.
        if (!_isBlocking)
            return;
        _isBlocking = false;
        BlockerManager.Hide();
    }

    protected override void OnDisable() => FreeInput();
}
