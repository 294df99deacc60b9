namespace Lumora.Story;

// This part makes the list of stages for one run.
public sealed partial class EpisodeConfig
{
    /// <summary>The number of outfit and choice stages that were added so far, while the list of a run's stages is made.</summary>
    private int _sceneStages;

    /// <summary>
    /// The choices of the episode whose list of stages was made last, including those outside the slice that is played. They determine the figures'
    /// poses.
    /// </summary>
    public static List<ChoicesStageData> ChoicesStageDatas { get; } = [];

    public List<IStage> Stages { get; } = [];

    /// <summary>The index of the story's slice that is being played or was played last. -1 for the whole story.</summary>
    public int SliceIndex { get; set; } = -1;
    /// <summary>The number of steps in the episode's progress bar, over all its slices.</summary>
    public int TotalStages { get; private set; }
    /// <summary>The number of outfit and choice stages in the episode's slices before the one that is played.</summary>
    public int StartStage { get; private set; }
    /// <summary>The step at which the episode's progress bar begins, which is not the first one when a later slice is played.</summary>
    public int StartStageIndex => Math.Max(StartStage - 1, 0);

    /// <summary>Adds a stage to the list of the run. The stage data call it while that list is made.</summary>
    public void AddStage(IStage stage)
    {
        Stages.Add(stage);
        if (stage.IsInProgressBar)
            TotalStages++;
    }

    /// <summary>
    /// Adds an outfit or choice stage if the slice that is played contains it. Stages outside the slice are made too, because their options and their
    /// steps in the progress bar count. Of the first stage after the slice only the intro is played.
    /// </summary>
    /// <param name="make">Makes the stage from its number, and from whether a later slice begins with it.</param>
    public void AddSceneStage(Func<int, bool, IStage> make)
    {
        var number = _sceneStages++;
        if (number == 0)
            AddPreload();
        var stage = make(number, SliceIndex > 0 && number == StartStage);
        var length = Slices.ElementAtOrDefault(SliceIndex) is { Stages: > 0 and var stages } ? stages : int.MaxValue;
        if (number >= StartStage && number - StartStage < length)
            Stages.Add(stage);
        else if (number - StartStage == length)
            Stages.Add(new IntroOnlyChoiceStage(this, number));
        if (stage.IsInProgressBar)
            TotalStages++;
    }

    private void AddPreload()
    {
        if (SliceIndex > 0 && !DefaultEpisodeScene.HasStage(StartStage))
            Log.Error($"Slice {SliceIndex} of {_id} begins at stage {StartStage}, for which the scene has no intro", this);
        AddStage(SliceIndex > 0 ? new PreloadSlicedEpisodeStage(this, StartStage) : new PreloadEpisodeStage(this));
        AddStage(new CheckPointStage(this));
    }

    private void InitStages(int sliceIndex)
    {
        Stages.Clear();
        ChoicesStageDatas.Clear();
        // A story without slices is played whole, because its slice 0 could never complete it.
        SliceIndex = SlicesCount == 0 ? -1 : sliceIndex;
        StartStage = Slices.Take(SliceIndex).Sum(static slice => slice.Stages);
        (TotalStages, _sceneStages) = (0, 0);

        if (_customStoryStages != null)
        {
            _customStoryStages.InitStages(this, Stages, Datas);
            TotalStages = Stages.Count(static stage => stage.IsInProgressBar);
            return;
        }
        foreach (var data in Datas.OfType<BaseStageData>())
            data.AddStages(this);
    }
}
