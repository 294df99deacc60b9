using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// A lesson about something on a board. It begins when the board is open with nothing before it and the lesson's subject can be pointed at.
/// Until then it listens to everything that may change this.
/// </summary>
public abstract class BoardTutorialRunner : TutorialRunner
{
    private GameController? _board;
    private BaseTutorialPageRule? _pageRule;
    private bool _isBeginning;

    /// <summary>The board on show or, away from the boards, the last one.</summary>
    protected internal GameController Board => _board!;

    /// <summary>Whether the player has what the lesson is about. It is answered from saved data, because the board may not be open yet.</summary>
    protected abstract bool IsDue { get; }

    /// <summary>Whether the lesson's subject can be pointed at on the open board. It is asked right before the lesson begins.</summary>
    protected abstract bool CanBegin { get; }

    /// <summary>Whether a token that has just come or changed may be what the lesson waits for. Check the token's type first.</summary>
    protected abstract bool Concerns(TokenWrapper holder);

    /// <summary>Whether a board's page is on top and shows this board, and no popup or message box is open or waiting.</summary>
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

    /// <summary>Begins the lesson if all its conditions hold. Call it at any further moment at which that may be the case.</summary>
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

    // The page rule serves one lesson at a time, and only on the main board, so the opened page is watched as well.
    private void OnPageOpened(BasePage page)
    {
        if (page is MergePage)
            TryStart();
    }

    // The page opens as it was asked for, and its callbacks are called as usual.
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
            // The lesson begins a frame later at the earliest, when the change that led here has been saved whole.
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

    /// <summary>Whether no finger is down, no input is blocked and no loading screen is shown.</summary>
    internal static bool IsCalm() => !Input.IsHeld(0) && Input.Touches.Count == 0 && !Blocker.IsAnyShown && Fade.Overlay == null;

    /// <summary>Whether <see cref="IsCalm"/> holds and no popup or message box is open or waiting, so that a lesson may begin.</summary>
    internal static bool IsScreenFree() => IsCalm() && BasePopup.IsStackEmpty && !BaseMessageBox.IsCloseValid;
}
