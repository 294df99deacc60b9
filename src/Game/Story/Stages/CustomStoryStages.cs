namespace Lumora.Story;

/// <summary>
/// A list of stages written by hand, in place of the one that the stage data would give. The slices of an episode do not shorten it.
/// </summary>
public abstract class CustomStoryStages : SettingsAsset
{
    /// <summary>Fills the list of a run's stages.</summary>
    /// <param name="stages">The list to fill in the order of play, with checkpoints and loading stages.</param>
    /// <param name="datas">The stage data, in the order of the episode's data references.</param>
    public abstract void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas);
}
