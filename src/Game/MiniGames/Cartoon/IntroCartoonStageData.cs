using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>The settings of a stage that plays a cartoon.</summary>
public sealed class IntroCartoonStageData : BaseStageData
{
    [Stored] private IntroCartoonVideo _cartoon = null!;

    public IntroCartoonVideo Cartoon => _cartoon;

    public override void AddStages(EpisodeConfig episode) => episode.AddStage(new IntroCartoonStage(episode, this));

    /// <summary>Loads the first clip behind the splash, so that it is ready when the splash disappears.</summary>
    public override Task Load() => _cartoon.Prepare();
    public override Task ReadAhead() => _cartoon.Prepare();
}
