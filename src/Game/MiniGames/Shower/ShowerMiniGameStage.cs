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

/// <summary>The heroine's first hot water.</summary>
public sealed class ShowerMiniGameStage(EpisodeConfig episode, ShowerMiniGameStageData data) : BaseMiniGameStage<ShowerMiniGameStageData, ShowerMiniGame>(episode, data);
