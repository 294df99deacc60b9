namespace Lumora.Story;

/// <summary>Plays a list of stages one after another, and leads back into it after a failure.</summary>
public sealed class StageController
{
    private List<IStage> _stages = [];
    private int _currentStageIndex = -1;
    private IStage? _watched;

    /// <summary>Raised when the last stage has completed.</summary>
    public event Action? Complete;
    /// <summary>Raised when a stage has failed. It stays the current one.</summary>
    public event Action? Fail;
    /// <summary>Raised when an error has ended the running stage, which will neither complete nor fail.</summary>
    public event Action? Broken;

    /// <summary>The running stage. It can be asked for only between the first start and the last completion.</summary>
    public IStage CurrentStage => _stages[_currentStageIndex];
    public bool IsFirstStage => _currentStageIndex == 0;
    public bool IsLastStage => _currentStageIndex >= _stages.Count - 1;

    public void Init(List<IStage> stages)
    {
        Watch(null);
        (_stages, _currentStageIndex) = (stages, -1);
        stages.ForEach(static stage => stage.Init());
    }

    public void NextStage()
    {
        Watch(null);
        if (++_currentStageIndex >= _stages.Count)
        {
            Complete.Raise();
            return;
        }
        Watch(CurrentStage);
        try
        {
            CurrentStage.Start();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Break(e);
        }
    }

    /// <summary>Completes the story, whatever stages remain.</summary>
    public void AllComplete()
    {
        Watch(null);
        Complete.Raise();
    }

    public Task Restart(bool save)
    {
        Watch(CurrentStage);
        return Guard(CurrentStage.Restart(save));
    }

    /// <summary>Waits for a task without which the running stage cannot end. After an error in it the stage counts as broken.</summary>
    public async Task Guard(Task flow)
    {
        try
        {
            await flow;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Break(e);
        }
    }

    /// <summary>Takes the story back to the stage after the last checkpoint, or to the first one.</summary>
    public void PreRestartAll()
    {
        Watch(null);
        for (; _currentStageIndex > 0; _currentStageIndex--)
        {
            if (CurrentStage is CheckPointStage)
            {
                _currentStageIndex++;
                break;
            }
            CurrentStage.Rollback();
        }
        // The list may open with its checkpoint, which would restart without ever completing.
        if (CurrentStage is CheckPointStage)
            _currentStageIndex++;
        CurrentStage.PreRestart(save: false);
    }

    public void UnloadAll(bool byUser)
    {
        Watch(null);
        if (byUser)
            _stages.ElementAtOrDefault(_currentStageIndex)?.Exit();
        _stages.ForEach(static stage => stage.Unload());
    }

    private void Watch(IStage? stage)
    {
        _watched?.Complete -= NextStage;
        _watched?.Fail -= OnStageFail;
        _watched = stage;
        _watched?.Complete += NextStage;
        _watched?.Fail += OnStageFail;
    }

    private void Break(Exception error)
    {
        Log.Exception(error);
        if (_watched is null)
            return;
        Watch(null);
        Broken.Raise();
    }

    private void OnStageFail()
    {
        Watch(null);
        Fail.Raise();
    }
}
