using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// A lesson about something on the board, or on that of an event. It begins when the board is open with nothing before it,
/// and what it speaks of can be pointed at; until then all its triggers stay armed.
/// </summary>
public abstract class BoardTutorialRunner : TutorialRunner
{
    private GameController? _board;
    private BaseTutorialPageRule? _pageRule;
    private bool _isBeginning;

    /// <summary>The one on show, or the one that was last.</summary>
    protected internal GameController Board => _board!;

    /// <summary>The player has what the lesson is about. Asked of the save, when the board is about to open.</summary>
    protected abstract bool IsDue { get; }

    /// <summary>It stands on the board where it can be pointed at. Asked last.</summary>
    protected abstract bool CanBegin { get; }

    /// <summary>Whether this token, which is new or has come free, may be what the lesson waits for. Look at its kind first.</summary>
    protected abstract bool Concerns(TokenWrapper holder);

    /// <summary>A board page is on top and shows this board, and no popup or box is up, on its way or waiting.</summary>
    private bool IsBoardFree => BasePage.TopPage is MergePage { ViewState: ViewState.Open } && GameController == _board
        && BasePopup.IsStackEmpty && !BaseMessageBox.IsCloseValid;

    public override void Subscribe()
    {
        if (GameController is not { } board || board == null || board.Grid == null)
            return;
        FollowBoard();
        GameService.NewCurrentContainerSet += FollowBoard;
        TokenWrapper.Reloaded += OnReloaded;
        _pageRule = new(() => !TutorialController.IsRunning && Board.IsMainBoard && IsDue);
        _pageRule.Started += OpenBoard;
        TransitionManager.AddRule<MergePage>(_pageRule);
        BasePage.OpenComplete += OnPageOpened;
        TutorialController.Complete += OnOtherCompleted;
        BasePopup.CloseComplete += OnViewClosed;
        BaseMessageBox.CloseComplete += OnViewClosed;
    }

    public override void Unsubscribe()
    {
        if (_pageRule is null)
            return;
        TransitionManager.RemoveRule<MergePage>(_pageRule);
        _pageRule = null;
        BasePage.OpenComplete -= OnPageOpened;
        GameService.NewCurrentContainerSet -= FollowBoard;
        TokenWrapper.Reloaded -= OnReloaded;
        if (_board != null)
            _board.Grid.Spawned -= OnSpawned;
        TutorialController.Complete -= OnOtherCompleted;
        BasePopup.CloseComplete -= OnViewClosed;
        BaseMessageBox.CloseComplete -= OnViewClosed;
    }

    /// <summary>For further moments at which the lesson may begin.</summary>
    protected void TryStart() => Begin().Forget();

    private void FollowBoard()
    {
        if (_board != null)
            _board.Grid.Spawned -= OnSpawned;
        _board = GameController;
        if (_board != null)
            _board.Grid.Spawned += OnSpawned;
    }

    private void OnSpawned(Cell cell)
    {
        if (cell != null && cell.TokenWrapper is { } holder)
            OnReloaded(holder);
    }

    private void OnReloaded(TokenWrapper holder)
    {
        if (!TutorialController.IsRunning && holder.HasToken && Concerns(holder))
            TryStart();
    }

    private void OnOtherCompleted(TutorialId id) => TryStart();
    private void OnViewClosed(View view) => TryStart();

    // The rule serves one lesson at a time, and only on the main board.
    private void OnPageOpened(BasePage page)
    {
        if (page is MergePage)
            TryStart();
    }

    // The page opens all the same. Whoever asked for it hears of it as usual.
    private void OpenBoard()
    {
        var param = _pageRule!.Param ?? new();
        param.Opened += TryStart;
        TransitionManager.OpenPastRulesBehindFade<MergePage>(param);
    }

    private async Task Begin()
    {
        if (_isBeginning || _pageRule is null || !IsBoardFree)
            return;
        _isBeginning = true;
        try
        {
            // Not before the next frame: by then the change that led here has been saved whole.
            await Wait.Until(IsCalm, Board.WhileOpen);
            if (IsCompleted)
            {
                Unsubscribe();
            }
            else if (_pageRule is not null && !TutorialController.IsRunning && IsBoardFree && CanBegin)
            {
                Unsubscribe();
                Start();
            }
        }
        finally
        {
            _isBeginning = false;
        }
    }

    /// <summary>No finger is down, and nothing is being carried out.</summary>
    internal static bool IsCalm() => !Input.IsHeld(0) && Input.Touches.Count == 0 && !Blocker.IsAnyShown && Fade.Overlay == null;

    /// <summary>She is calm, and no popup or box is up, on its way or waiting: whatever takes the screen now locks nothing in.</summary>
    internal static bool IsScreenFree() => IsCalm() && BasePopup.IsStackEmpty && !BaseMessageBox.IsCloseValid;
}
