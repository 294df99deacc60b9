namespace Lumora.Story;

/// <summary>The settings of a stage that offers outfits. The outfits themselves are listed by the episode.</summary>
public class ChoiceSuitStageData : BaseStageData
{
    /// <summary>Whether the scene plays the section "Suit" of its staging before the outfit cards appear.</summary>
    [Stored] private bool _showTransition;

    public bool ShowTransition => _showTransition;

    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddSceneStage((_, _) => new DefaultChoiceSuitStage(episode, this));
        episode.AddStage(new CheckPointStage(episode));
    }
}
