using Lumora.Story;

namespace Lumora.MiniGames;

public sealed class ShowerMiniGameStageData : BaseMiniGameStageData<ShowerMiniGame>
{
    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddStage(new ShowerMiniGameStage(episode, this));
        episode.AddStage(new CheckPointStage(episode));
    }
}

/// <summary>The stage of a story in which the player washes Nola.</summary>
public sealed class ShowerMiniGameStage(EpisodeConfig episode, ShowerMiniGameStageData data) : BaseMiniGameStage<ShowerMiniGameStageData, ShowerMiniGame>(episode, data);
