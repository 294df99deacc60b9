namespace Lumora.Story;

/// <summary>One choice of an episode.</summary>
public sealed class ChoicesStageData : BaseStageData
{
    /// <summary>Left, right, and the one for a video.</summary>
    [Stored] private ChoiceData[] _choices = [];

    public ChoiceData[] Choices => _choices;

    public override void AddStages(EpisodeConfig episode) => EpisodeConfig.ChoicesStageDatas.Add(this);
}
