namespace Lumora.Story;

// The list of stages for one run.
public sealed partial class EpisodeConfig
{
    /// <summary>Outfit and choice stages met so far while the list is built.</summary>
    private int _sceneStages;

    /// <summary>The choices of the episode that was built last, also those outside its slice. The figures' poses follow from them.</summary>
    public static List<ChoicesStageData> ChoicesStageDatas { get; } = [];

    public List<IStage> Stages { get; } = [];

    /// <summary>The slice that is being played, or was last; -1 for the whole story.</summary>
    public int SliceIndex { get; set; } = -1;
    /// <summary>Steps of the progress bar, over all slices.</summary>
    public int TotalStages { get; private set; }
    /// <summary>Outfit and choice stages in the slices before this one.</summary>
    public int StartStage { get; private set; }
    /// <summary>Where the progress bar begins.</summary>
    public int StartStageIndex => Math.Max(StartStage - 1, 0);

    /// <summary>For stage data, while the list is built.</summary>
    public void AddStage(IStage stage)
    {
        Stages.Add(stage);
        if (stage.IsInProgressBar)
            TotalStages++;
    }

    /// <summary>
    /// For an outfit or a choice, which slices cut. Those outside the slice are made too, so that their options and their
    /// steps of the bar are counted; the first one after it leaves its intro.
    /// </summary>
    /// <param name="make">Gets the stage's number, and whether a later slice begins with it.</param>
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
        // Slice 0 of none could never complete the story.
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
