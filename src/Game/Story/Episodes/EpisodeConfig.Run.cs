using Lumora.Online;

namespace Lumora.Story;

// This part plays one run: it is started, failed and restarted any number of times, completed and unloaded.
public sealed partial class EpisodeConfig
{
    public const string StartLine = "BaseStory.Start";

    private const float CurtainTime = 0.5f;

    private CancellationTokenSource? _run;

    /// <summary>
    /// Raised when a run of the story has been set up, has started, has failed, goes back to its last checkpoint, or was unloaded. Each comes before
    /// the static event of the same kind.
    /// </summary>
    public event Action? Inited, Started, Failed, Restarted, Unloaded;
    public static event Action<EpisodeConfig>? StaticInited, StaticStarted, StaticFailed, StaticRestarted, StaticUnloaded;

    /// <summary>Raised when any story was completed, before the completion is saved.</summary>
    public static event Action<EpisodeConfig>? StaticComplete;
    /// <summary>Raised when the story was completed. The <see cref="StoryManager"/> then saves and pays.</summary>
    public event Action? Completed;
    /// <summary>Raised when any story was completed, after the completion was saved and paid.</summary>
    public static event Action<EpisodeConfig>? StaticCompleted;

    public StageController StageController => field ??= CreateController();
    public StorySceneLoader? SceneLoader { get; private set; }
    public LevelRewards? Rewards { get; private set; }
    /// <summary>Whether the story runs, from its start until it is completed or unloaded. A failure does not end it.</summary>
    public bool IsPlaying { get; private set; }
    /// <summary>Whether the last run has completed the story for the first time.</summary>
    public bool IsCompletedOnce { get; private set; }
    /// <summary>Cancelled when the story is unloaded, which ends everything that its stages wait for.</summary>
    public CancellationToken WhileLoaded => _run?.Token ?? new(canceled: true);

    /// <summary>Builds the story's run from what <see cref="Preload"/> has loaded, and starts it.</summary>
    /// <param name="sliceIndex">The slice to play. -1 for the whole story.</param>
    public void Init(int sliceIndex)
    {
        _run?.Cancel();
        _run = CancellationTokenSource.CreateLinkedTokenSource(Game.Running);
        Rewards = new(_id);
        foreach (var set in _skinDataset)
            Rewards.Add(new UnlockSkinReward(set.Items));
        InitStages(sliceIndex);
        SceneLoader = new(_sceneReference, this);
        StoryManager.PushStory(this);
        Announce(Inited, StaticInited);
        Start();
    }

    public void UnloadStory(bool byUser)
    {
        _run?.Cancel();
        _run?.Dispose();
        _run = null;
        SceneLoader?.UnLoad();
        StorySceneLoader.UnloadSceneOf(this);
        StageController.UnloadAll(byUser: false);
        // The stages refer to all that the story has read, and would keep it in memory.
        Stages.Clear();
        IsPlaying = false;
        UnloadDatas();
        StoryManager.PopStory(this);
        Announce(Unloaded, StaticUnloaded);
    }

    /// <summary>The story's scene. Null while none is loaded, or one of another kind.</summary>
    public T? SceneAs<T>() where T : BaseEpisodeScene => SceneLoader?.Scene is T scene && scene != null ? scene : null;

    public void StopSounds(bool stopMusic) => SceneLoader?.StopSounds(stopMusic);

    /// <summary>Plays the failed stage again.</summary>
    public void RestartStage() => RestartBehindCurtain(save: true, () => StageController.CurrentStage.PreRestart(save: true)).Forget();

    /// <summary>Takes the story back to its last checkpoint.</summary>
    public void RestartStory() => RestartBehindCurtain(save: false, () =>
    {
        Rewards?.Reset();
        SceneAs<BaseEpisodeScene>()?.Restart();
        Announce(Restarted, StaticRestarted);
        CountStart();
        StageController.PreRestartAll();
    }).Forget();

    private StageController CreateController()
    {
        var controller = new StageController();
        controller.Complete += OnStoryComplete;
        controller.Fail += OnStoryFailed;
        controller.Broken += () => GiveUp().Forget();
        return controller;
    }

    private void Start()
    {
        Log.Info(StartLine);
        IsPlaying = true;
        if (Config?.PersonToUnlock is { } person and not Person.Unknown && !person.IsUnlocked())
            LevelRewards.Current?.Add(new UnlockPersonReward(person));
        StageController.Init(Stages);
        StageController.NextStage();
        Announce(Started, StaticStarted);
        CountStart();
    }

    private void CountStart()
    {
        EpisodeAnalytics.TrackStarted(this);
        RestartCount++;
    }

    private void OnStoryComplete()
    {
        Log.Info("<color=green>OnStoryComplete</color>");
        IsPlaying = false;
        IsCompletedOnce = !IsFinishedOnce;
        StaticComplete.Raise(this);
        Announce(Completed, StaticCompleted);
    }

    private void OnStoryFailed()
    {
        Log.Info("<color=red>OnStoryFailed</color>");
        Announce(Failed, StaticFailed);
    }

    /// <summary>
    /// Leads home from a story in which a stage is broken. The player would otherwise stay behind the splash, or in a scene in which nothing happens
    /// any more.
    /// </summary>
    private async Task GiveUp()
    {
        // The story may still be inside its own start.
        await Wait.NextFrame(WhileLoaded);
        StoryManager.TransitionToMainMenu(byUser: false);
    }

    private async Task RestartBehindCurtain(bool save, Action prepare)
    {
        var run = WhileLoaded;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        try
        {
            await Fade.ShowRegular(CurtainTime);
            await Popup.CloseAllAsync().WaitAsync(run);
            run.ThrowIfCancellationRequested();
            prepare();
        }
        finally
        {
            // If the story was unloaded meanwhile, whoever did that needs the curtain.
            if (!run.IsCancellationRequested)
                await Fade.Hide(CurtainTime);
        }
        run.ThrowIfCancellationRequested();
        if (save)
            MainTopBar.Instance?.DoShow().Forget();
        await StageController.Restart(save);
    }

    private void Announce(Action? own, Action<EpisodeConfig>? ofAll)
    {
        own.Raise();
        ofAll.Raise(this);
    }
}
