namespace Lumora.Story;

// This part makes the list of stages for one run.
public sealed partial class EpisodeConfig
{
    /// <summary>The number of outfit and choice stages met so far, while the list is made.</summary>
    private int _sceneStages;

    /// <summary>
    /// The choices of the episode whose list was made last, including those outside its slice. The figures' poses follow from them.
    /// </summary>
    public static List<ChoicesStageData> ChoicesStageDatas { get; } = [];

    public List<IStage> Stages { get; } = [];

    /// <summary>The slice that is being played or was played last. -1 for the whole story.</summary>
    public int SliceIndex { get; set; } = -1;
    /// <summary>The number of steps in the progress bar, over all slices.</summary>
    public int TotalStages { get; private set; }
    /// <summary>The number of outfit and choice stages in the slices before this one.</summary>
    public int StartStage { get; private set; }
    /// <summary>The step at which the progress bar begins.</summary>
    public int StartStageIndex => Math.Max(StartStage - 1, 0);

    /// <summary>Adds a stage to the list. Stage data call it while the list is made.</summary>
    public void AddStage(IStage stage)
    {
        Stages.Add(stage);
        if (stage.IsInProgressBar)
            TotalStages++;
    }

    /// <summary>
    /// Adds an outfit or a choice, which slices can cut off. Those outside the slice are made too, so that their options and their steps of the bar
    /// are counted. The first one after the slice only plays its intro.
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
