namespace Lumora.Story;

/// <summary>The choice of an outfit. The outfits themselves are the episode's.</summary>
public class ChoiceSuitStageData : BaseStageData
{
    /// <summary>The scene plays its shot "Suit" before the cards come.</summary>
    [Stored] private bool _showTransition;

    public bool ShowTransition => _showTransition;

    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddSceneStage((_, _) => new DefaultChoiceSuitStage(episode, this));
        episode.AddStage(new CheckPointStage(episode));
    }
}
