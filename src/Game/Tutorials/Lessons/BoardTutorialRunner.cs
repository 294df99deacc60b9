using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// A lesson about something on the main board. It begins when the board is open with nothing before it, and what it
/// speaks of can be pointed at; until then all its triggers stay armed.
/// </summary>
public abstract class BoardTutorialRunner : TutorialRunner
{
    private GameController? _board;
    private BaseTutorialPageRule? _pageRule;
    private bool _isBeginning;

    protected GameController Board => _board!;

    /// <summary>The player has what the lesson is about. Asked of the save, when the board is about to open.</summary>
    protected abstract bool IsDue { get; }

    /// <summary>It stands on the board where it can be pointed at. Asked last.</summary>
    protected abstract bool CanBegin { get; }

    /// <summary>Whether this new token may be what the lesson waits for.</summary>
    protected abstract bool Concerns(TokenWrapper holder);

    /// <summary>A board page is on top and shows this board, and no popup or box is up, on its way or waiting.</summary>
    private bool IsBoardFree => BasePage.TopPage is MergePage { ViewState: ViewState.Open } && GameController == _board
        && BasePopup.IsStackEmpty && !BaseMessageBox.IsCloseValid;

    public override void Subscribe()
    {
        if (GameController is not { } board || board == null || board.Grid == null)
            return;
        _board = board;
        board.Grid.Spawned += OnSpawned;
        _pageRule = new(() => !TutorialController.IsRunning && IsDue);
        _pageRule.Started += OpenBoard;
        TransitionManager.AddRule<MergePage>(_pageRule);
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
        if (_board != null)
            _board.Grid.Spawned -= OnSpawned;
        TutorialController.Complete -= OnOtherCompleted;
        BasePopup.CloseComplete -= OnViewClosed;
        BaseMessageBox.CloseComplete -= OnViewClosed;
    }

    private void OnSpawned(Cell cell)
    {
        if (!TutorialController.IsRunning && cell != null && cell.TokenWrapper is { HasToken: true } holder && Concerns(holder))
            Begin().Forget();
    }

    private void OnOtherCompleted(TutorialId id) => Begin().Forget();
    private void OnViewClosed(View view) => Begin().Forget();

    // The page opens all the same. Whoever asked for it hears of it as usual.
    private void OpenBoard()
    {
        var param = _pageRule!.Param ?? new();
        param.Opened += () => Begin().Forget();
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
}
