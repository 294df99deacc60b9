using Lumora.Story;

namespace Lumora.MiniGames;

public sealed class ShowerMiniGameStageData : BaseMiniGameStageData<ShowerMiniGame>
{
    public override void AddStages(EpisodeConfig episode)
    {
        // Who has left the outfits to earn some money is still clean.
        if (episode.IsPassedOver)
            return;
        episode.AddStage(new ShowerMiniGameStage(episode, this));
        episode.AddStage(new CheckPointStage(episode));
    }
}

/// <summary>The heroine's first hot water.</summary>
public sealed class ShowerMiniGameStage(EpisodeConfig episode, ShowerMiniGameStageData data) : BaseMiniGameStage<ShowerMiniGameStageData, ShowerMiniGame>(episode, data);
