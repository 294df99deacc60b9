namespace Lumora.Story;

/// <summary>One choice of an episode.</summary>
public sealed class ChoicesStageData : BaseStageData
{
    /// <summary>Left, right, and the one for a video.</summary>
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

    /// <summary>While an episode's list is built: this is one of its choices, whose pictures are drawn meanwhile.</summary>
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
