using Lumora.MiniGames;

namespace Lumora.Story;

/// <summary>
/// The stages of a story of the opening. They are written by hand, and nothing is added around them. Each finds its data by position, and a missing
/// or wrong entry fails while the story is built.
/// </summary>
public abstract class OpeningStages : CustomStoryStages
{
    protected static DefaultChoiceStage Choice(EpisodeConfig episode, BaseStageData?[] datas, int position, int number) =>
        new(episode, Choices(episode, datas, position), number);

    protected static ChoiceStageViewModel Choices(EpisodeConfig episode, BaseStageData?[] datas, int position)
    {
        var data = Data<ChoicesStageData>(episode, datas, position);
        data.Include();
        return new(data);
    }

    protected static T Data<T>(EpisodeConfig episode, BaseStageData?[] datas, int position) where T : BaseStageData =>
        datas.ElementAtOrDefault(position) as T ?? throw new InvalidOperationException($"{episode.Id} has no {typeof(T).Name} at position {position}");
}

/// <summary>The stages of the whole episode at the party.</summary>
public sealed class EpisodeStages_0_1 : OpeningStages
{
    public override void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas) => stages.AddRange(
    [
        new IntroStage0(episode),
        new PickOutfitStage(episode, Data<PickOutfitStageData>(episode, datas, 0)),
        new CheckPointStage(episode),
        Choice(episode, datas, 1, 1),
        Choice(episode, datas, 2, 2),
        Choice(episode, datas, 3, 3),
        new IntroStage4(episode),
    ]);
}

/// <summary>The stages of the episode at the party until Nola is dressed.</summary>
public sealed class EpisodeStages_0_1_1 : OpeningStages
{
    public override void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas) => stages.AddRange(
    [
        new IntroStage0(episode),
        new PickOutfitStage(episode, Data<PickOutfitStageData>(episode, datas, 0)),
    ]);
}

/// <summary>The stages of the episode at the party from the club's door on. The first choice brings the scene.</summary>
public sealed class EpisodeStages_0_1_2 : OpeningStages
{
    public override void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas) => stages.AddRange(
    [
        Choice(episode, datas, 0, 1),
        Choice(episode, datas, 1, 2),
        Choice(episode, datas, 2, 3),
        new IntroStage4(episode),
    ]);
}

/// <summary>The stages of the episode in the taxi.</summary>
public sealed class EpisodeStages_0_2 : OpeningStages
{
    public override void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas) => stages.AddRange(
    [
        Choice(episode, datas, 0, 1),
        Choice(episode, datas, 1, 2),
    ]);
}

/// <summary>The stages of the episode in the limousine.</summary>
public sealed class EpisodeStages_0_3 : OpeningStages
{
    public override void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas) => stages.AddRange(
    [
        new IntroVipStage1(episode, Choices(episode, datas, 0), 1),
        new IntroVipStage2(episode, Choices(episode, datas, 1), 2),
    ]);
}
