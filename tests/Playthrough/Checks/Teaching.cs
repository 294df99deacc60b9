using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Measures how long each lesson directs the player's taps.</summary>
public sealed class Teaching
{
    /// <summary>The most taps in a row that a lesson may ask for in the first quarter of an hour. The last one plays again.</summary>
    private const int MostTaps = 6;
    private const double QuarterOfAnHour = 15 * 60;

    private readonly Dictionary<TutorialId, int> _longest = [];
    private string _state = "";
    private int _taps;

    public Teaching(SensiblePlayer she)
    {
        she.Acting += isActing =>
        {
            if (!isActing)
                return;
            // What follows a tap may take its time, so it is judged at the next one.
            var state = Describe();
            _taps = she.Doing == Deeds.Lesson && state == _state ? _taps + 1 : she.Doing == Deeds.Lesson ? 1 : 0;
            _state = state;
            if (_taps > 0 && Clock.RealTime < QuarterOfAnHour && TutorialController.CurrentTutorialId is { } lesson)
                _longest[lesson] = Math.Max(_longest.GetValueOrDefault(lesson), _taps);
        };
    }

    /// <summary>For each early lesson, the most taps in a row that only followed it and changed nothing.</summary>
    public string Figures => string.Join(", ", _longest.Select(static lesson => $"{lesson.Key} {lesson.Value}"));

    /// <summary>Follows the lessons of a launch. Called at each one.</summary>
    public void Listen() => TutorialController.RunnerStarted += _ => _taps = 0;

    /// <summary>Fails if a lesson has asked for too many taps in a row. Called after the first hour.</summary>
    public void Judge()
    {
        if (_longest.MaxBy(static lesson => lesson.Value) is { Value: > MostTaps } longest)
            throw new Finding($"The lesson {longest.Key} asks for {longest.Value} taps in a row, and leaves the player nothing else to do");
    }

    private static string Describe()
    {
        var board = GameService.MainGameContainer;
        return string.Join(" ", board.MergeDataManager.GetTokens().Select(static token => $"{token.Type}{token.Level}{token.I}{token.J}")) + PlayerDataManager.GetQuantity(Currency.Energy)
            + $" {board.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall()} {HouseDataManager.GetCompletedPinsCount()} {BasePage.TopPage?.Type.Name} {SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit)}";
    }
}
