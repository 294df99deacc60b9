namespace Lumora.Merge;

/// <summary>A closed box with a token in it. It asks to be opened when a merge happens on one of the four cells next to it.</summary>
public abstract class BaseTokenBox : UntouchableToken
{
    private bool _needUnlock;

    /// <summary>Raised when a merge next to the box should open it. Each box raises this only once.</summary>
    public static event Action<BaseTokenBox>? NeedUnlock;
    /// <summary>Raised when the box has finished its opening animation.</summary>
    public static event Action<BaseTokenBox>? Unlocked;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        gameController.Grid.Merged += OnMerged;
    }

    public void MakeOpen() => Open().Forget();

    public override void OnReleased()
    {
        GameController.Grid.Merged -= OnMerged;
        _needUnlock = false;
        base.OnReleased();
    }

    protected abstract Task PlayOpening();

    private async Task Open()
    {
        BoardPreloader.PreparePicture(Type, Level);
        await PlayOpening().WaitAsync(Alive);
        Unlocked.Raise(this);
    }

    private void OnMerged(Cell from, Cell to)
    {
        if (_needUnlock || Alive.IsCancellationRequested || Math.Abs(to.I - I) + Math.Abs(to.J - J) != 1)
            return;
        _needUnlock = true;
        NeedUnlock.Raise(this);
    }
}
