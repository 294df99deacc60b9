namespace Lumora.Story;

/// <summary>The options of one choice, for one stage of one run.</summary>
public sealed class ChoiceStageViewModel(ChoicesStageData data)
{
    public const int MostOptions = 3;

    public ChoiceStageItemViewModel[] Items { get; } = [.. data.Choices.Take(MostOptions).Select(static choice => new ChoiceStageItemViewModel(choice))];
}
