using Lumora.Online;

namespace Lumora.Story;

// One run: started, failed and restarted any number of times, completed, unloaded.
public sealed partial class EpisodeConfig
{
    public const string StartLine = "BaseStory.Start";

    private const float CurtainTime = 0.5f;

    private CancellationTokenSource? _run;

    // Each comes before its static twin.
    public event Action? Inited, Started, Failed, Restarted, Unloaded;
    public static event Action<EpisodeConfig>? StaticInited, StaticStarted, StaticFailed, StaticRestarted, StaticUnloaded;

    /// <summary>Before the completion is saved.</summary>
    public static event Action<EpisodeConfig>? StaticComplete;
    /// <summary>On this the manager saves and pays.</summary>
    public event Action? Completed;
    /// <summary>Saved and paid.</summary>
    public static event Action<EpisodeConfig>? StaticCompleted;

    public StageController StageController => field ??= CreateController();
    public StorySceneLoader? SceneLoader { get; private set; }
    public LevelRewards? Rewards { get; private set; }
    /// <summary>From the start until the story is completed or unloaded; also while it has failed.</summary>
    public bool IsPlaying { get; private set; }
    /// <summary>The last completion was not that of a story which had been completed before.</summary>
    public bool IsCompletedOnce { get; private set; }
    /// <summary>Ends when the story is unloaded. Its stages wait with it.</summary>
    public CancellationToken WhileLoaded => _run?.Token ?? new(canceled: true);

    /// <summary>Builds the run from what <see cref="Preload"/> has brought, and starts it.</summary>
    /// <param name="sliceIndex">-1 for the whole story.</param>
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
        // The stages hold all that the story has read.
        Stages.Clear();
        IsPlaying = false;
        UnloadDatas();
        StoryManager.PopStory(this);
        Announce(Unloaded, StaticUnloaded);
    }

    /// <summary>None while no scene is loaded, or one of another kind.</summary>
    public T? SceneAs<T>() where T : BaseEpisodeScene => SceneLoader?.Scene is T scene && scene != null ? scene : null;

    public void StopSounds(bool stopMusic) => SceneLoader?.StopSounds(stopMusic);

    /// <summary>Plays the failed stage again.</summary>
    public void RestartStage() => RestartBehindCurtain(save: true, () => StageController.CurrentStage.PreRestart(save: true)).Forget();

    /// <summary>Falls back to the last checkpoint.</summary>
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

    // Or the player would be left behind the splash, or in a scene in which nothing happens any more.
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
            // Whoever has unloaded the story meanwhile needs the curtain for his own way.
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
