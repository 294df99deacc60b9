namespace Lumora.Story;

// The list of stages for one run.
public sealed partial class EpisodeConfig
{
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

    private void InitStages(int sliceIndex)
    {
        Stages.Clear();
        ChoicesStageDatas.Clear();
        // Slice 0 of none could never complete the story.
        SliceIndex = SlicesCount == 0 ? -1 : sliceIndex;
        StartStage = Slices.Take(SliceIndex).Sum(static slice => slice.Stages);
        TotalStages = 0;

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
