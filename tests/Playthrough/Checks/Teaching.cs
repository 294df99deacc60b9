using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Watches how long lessons lead her by the hand, and whether they teach what she has just done by herself.</summary>
public sealed class Teaching
{
    /// <summary>So many taps in a row a lesson may ask for in the first quarter of an hour. The last one plays again.</summary>
    private const int MostTaps = 6;
    private const double QuarterOfAnHour = 15 * 60;
    private static readonly TimeSpan JustNow = TimeSpan.FromMinutes(10);

    /// <summary>What a lesson shows, in the words of the diary.</summary>
    private static readonly Dictionary<TutorialId, string[]> Shown = new()
    {
        [TutorialId.Merge] = [Deeds.Merge, Deeds.Produce],
        [TutorialId.Decor] = [Deeds.Clear, Deeds.Furnish],
        [TutorialId.Skins] = [Deeds.BuyLook],
        [TutorialId.LootBox] = [Deeds.Unpack],
        [TutorialId.Bubble] = [Deeds.OpenBubble],
        [TutorialId.AutoParent] = [Deeds.Toast],
        [TutorialId.MergeBoxesUnLock] = [Deeds.OpenArea],
        [TutorialId.MergeStorage] = [Deeds.Store],
        [TutorialId.MergeEnergy] = [Deeds.Refill],
        [TutorialId.TikTokGame] = [Deeds.Film, Deeds.WrongFilm],
        [TutorialId.TokenRecycler] = [Deeds.Recycle],
        [TutorialId.CoffeeBeans] = [Deeds.FeedEater],
        [TutorialId.MergeDailyTask] = [Deeds.ChallengeReward, Deeds.ChallengeSeen],
    };

    private readonly Diary _diary;
    private readonly List<string> _repeated = [];
    private readonly Dictionary<TutorialId, int> _longest = [];
    private string _state = "";
    private int _taps;

    public Teaching(SensiblePlayer she)
    {
        _diary = she.Diary;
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

    /// <summary>Of each early lesson, the most taps in a row that only followed it and changed nothing.</summary>
    public string Figures => string.Join(", ", _longest.Select(static lesson => $"{lesson.Key} {lesson.Value}"));

    /// <summary>At each launch.</summary>
    public void Listen() => TutorialController.RunnerStarted += lesson =>
    {
        foreach (var deed in Shown.GetValueOrDefault(lesson.Id, []))
            if (Clock.UtcNow - _diary.LastOf(deed) < JustNow)
                _repeated.Add($"The lesson {lesson.Id} teaches her what she has just done: {deed}");
    };

    public void Check()
    {
        if (_repeated.Count > 0)
            throw new Finding(string.Join("\n", _repeated));
    }

    /// <summary>After the first hour.</summary>
    public void Judge()
    {
        if (_longest.MaxBy(static lesson => lesson.Value) is { Value: > MostTaps } longest)
            throw new Finding($"The lesson {longest.Key} asks for {longest.Value} taps in a row, and lets her play nothing");
    }

    private static string Describe()
    {
        var board = GameService.MainGameContainer;
        return string.Join(" ", board.MergeDataManager.GetTokens().Select(static token => $"{token.Type}{token.Level}{token.I}{token.J}")) + PlayerDataManager.GetQuantity(Currency.Energy)
            + $" {board.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall()} {HouseDataManager.GetCompletedPinsCount()} {BasePage.TopPage?.Type.Name} {SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit)}";
    }
}
