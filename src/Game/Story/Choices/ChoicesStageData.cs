namespace Lumora.Story;

/// <summary>The settings of one choice in an episode.</summary>
public sealed class ChoicesStageData : BaseStageData
{
    /// <summary>The left answer, the right one, and the one for a video.</summary>
    [Stored] private ChoiceData[] _choices = [];

    public ChoiceData[] Choices => _choices;

    public override void AddStages(EpisodeConfig episode)
    {
        if (_choices.Length is < 2 or > ChoiceStageViewModel.MostOptions)
            Log.Error($"A choice of {episode.Id} has {_choices.Length} options, not two or three ({Name})", this);
        Include();
        episode.AddSceneStage((number, opensSlice) =>
            opensSlice ? new SkippedIntroChoiceStage(episode, new(this), number) : new DefaultChoiceStage(episode, new(this), number));
    }

    /// <summary>Adds this choice to those of the episode whose list of stages is being built, and begins to draw its pictures.</summary>
    public void Include()
    {
        EpisodeConfig.ChoicesStageDatas.Add(this);
        foreach (var choice in _choices)
        {
            choice.Sprite?.Prepare();
            choice.SkeletonAsset?.DefaultSkin.Prepare();
        }
    }
}
