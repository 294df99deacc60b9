using Lumora.Online;
using Lumora.Story;

namespace Lumora.MiniGames;

public sealed class PickOutfitStageData : BaseMiniGameStageData<PickOutfitMiniGame>
{
    public override void AddStages(EpisodeConfig episode) => episode.AddStage(new PickOutfitStage(episode, this));
}

/// <summary>The player dresses the heroine. Its host hands her over with <see cref="PickOutfitMiniGame.SetupNola"/>.</summary>
public sealed class PickOutfitStage : BaseMiniGameStage<PickOutfitStageData, PickOutfitMiniGame>
{
    private readonly PickOutfitStageAnalyticsHelper _analytics;

    public PickOutfitStage(EpisodeConfig episode, PickOutfitStageData data) : base(episode, data) => _analytics = new(episode);

    protected override void CreateLevel()
    {
        base.CreateLevel();
        if (MiniGame != null)
            MiniGame.SetAnalytics(_analytics);
    }
}
