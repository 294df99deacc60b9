using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>
/// The stage of a story that plays a mini-game. Before a replay the game is replaced by a fresh copy. One that cannot be made, or that
/// fails, is skipped, because the player has nowhere else to go.
/// </summary>
public abstract class BaseMiniGameStage<TData, TMiniGame>(EpisodeConfig episode, TData data) : BaseStage<TData>(episode, data)
    where TData : BaseMiniGameStageData<TMiniGame> where TMiniGame : BaseMiniGame
{
    private bool _wasPlayed;

    /// <summary>The copy of the game, from the story's start until its end. Null if it could not be made.</summary>
    public TMiniGame? MiniGame { get; private set; }

    public override void Init() => CreateLevel();
    public override void Start() => Play(IntroAnimation).Forget();
    public override void PreRestart(bool save) => Renew();
    public override Task Restart(bool save) => Play(static () => Task.CompletedTask);
    public override void Rollback() => Renew();

    public override void Unload()
    {
        if (MiniGame != null)
        {
            MiniGame.Unload();
            MiniGame.Object.Destroy();
        }
        MiniGame = null;
    }

    /// <summary>Plays before the game, but not before a replay.</summary>
    protected virtual Task IntroAnimation() => Task.CompletedTask;

    protected virtual void CreateLevel()
    {
        Unload();
        _wasPlayed = false;
        if (Data.Level == null)
        {
            Log.Error($"The {GetType().Name} of {Episode.Id} names no game", Data);
            return;
        }
        var game = MiniGame = Data.Level.Object.Copy().Get<TMiniGame>()!;
        game.Complete += OnComplete;
        game.Fail += OnFailed;
        try
        {
            game.Init();
            game.Object.SetActive(false);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, game);
            Unload();
        }
    }

    protected override void OnComplete()
    {
        if (MiniGame != null)
            MiniGame.Object.SetActive(false);
        base.OnComplete();
    }

    private void Renew()
    {
        if (_wasPlayed)
            CreateLevel();
    }

    private Task Play(Func<Task> intro)
    {
        if (MiniGame is { } game && game != null)
            return game.Guard(Run(game));
        OnComplete();
        return Task.CompletedTask;

        async Task Run(TMiniGame game)
        {
            _wasPlayed = true;
            await intro().WaitAsync(Episode.WhileLoaded);
            game.Object.SetActive(true);
            game.OnStarted();
            await game.RunGame().WaitAsync(game.Alive);
            game.OnShowed();
        }
    }
}
