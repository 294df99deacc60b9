namespace Lumora.Story;

/// <summary>The stage that plays a chat on the phone. When it is played again alone, it goes on from the script's own checkpoint.</summary>
public sealed class PhoneChatStage(EpisodeConfig episode, ChatStageData data) : BaseStage<ChatStageData>(episode, data)
{
    private PhoneChatRunner? _runner;
    /// <summary>Cancelled when this stage's chat runner goes back to its pool, because the next chat uses the same runner.</summary>
    private CancellationToken _held;

    public override void Start()
    {
        if (Data.Project is not { } project)
        {
            Follow(PassOver());
            return;
        }
        _runner = PhoneChatRunner.GetInstance();
        _held = _runner.Alive;
        _runner.Complete += OnComplete;
        _runner.Fail += OnFailed;
        Follow(_runner.RunProject(project));
    }

    public override void PreRestart(bool save)
    {
        if (save)
            _runner?.PreRestartCheckPoint();
        else
            _runner?.PreRestart();
    }

    public override Task Restart(bool save)
    {
        if (save)
            _runner?.RestartCheckPoint();
        else
            _runner?.Restart();
        return Task.CompletedTask;
    }

    public override void Unload()
    {
        if (_runner != null && !_held.IsCancellationRequested)
            PhoneChatRunner.ReleaseRunner();
    }

    private async Task PassOver()
    {
        await Page.OpenAsync<EmptyPage>().WaitAsync(Episode.WhileLoaded);
        OnComplete();
    }
}
