namespace Lumora.Story;

/// <summary>A stage list written by hand, in place of the one that the stage data would give. Slices do not cut it.</summary>
public abstract class CustomStoryStages : SettingsAsset
{
    /// <param name="stages">To be filled in the order of play, with checkpoints and loading stages.</param>
    /// <param name="datas">Index for index with the episode's data references.</param>
    public abstract void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas);
}
