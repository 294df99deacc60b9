using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>The handbook's lists of lessons for the flow with missions and for the one without a board.</summary>
public class FlowLessonTests : GameTest
{
    private const string WithMissions = "flow_with_missions", WithoutBoard = "flow_without_board";

    [TestCase(WithMissions)]
    [TestCase(WithoutBoard)]
    public void EachFlowOpensWhatTheLessonsOfTheGameOpen(string flow)
    {
        var everything = GameConfig.GetTutorialRunners().SelectMany(static lesson => lesson.Teaches).ToList();
        Load(flow);
        var taught = GameConfig.GetTutorialRunners().SelectMany(static lesson => lesson.Teaches).ToList();
        Assert.That(everything.Except(taught), Is.Empty);
        Assert.That(Run.Errors, Is.Empty, "a lesson that the game does not know");
    }

    [Test]
    public void AGameThatEndedBeforeTheRewardOpensWhatTheLessonWouldHaveOpened()
    {
        Load(WithMissions);
        TrialLessons.ForgetAll();
        TutorialDataManager.CompleteTutorialStep(Decor);
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.SupersetOf(new[] { Gems, HouseMerge, Park1 }));
    }

    [Test]
    public void WhoHasPlayedKeepsWhatIsOpenWhenTheFlowChanges()
    {
        TrialLessons.ForgetAll();
        GameService.MainGameContainer.TaskGenerationSystem.DataManager.Data.CompletedTasksCount[TaskGenerationSystemConfig.SlotType.Custom] = 6;
        HouseDataManager.CompleteTask(Room.Hall, "Task-5-1", 0);
        Load(WithMissions);
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.SupersetOf(new[] { IntroCartoonStory2, TutorialId.House, Bucks, TutorialId.Merge, Park1, Decor, MergeToDo }));
    }

    /// <summary>A mission asks only for what the player can already make.</summary>
    [Test]
    public void MissionsPayTheGeneratorsOfWhatLaterOnesAskFor()
    {
        Dictionary<TokenType, TokenType> makers = new() { [TokenType.Accessories] = TokenType.Purse, [TokenType.Clothes] = TokenType.ShoppingBag };
        HashSet<TokenType> paid = [];
        foreach (var mission in MissionsConfig.Chapters.Values.SelectMany(static chapter => chapter.Missions))
        {
            if (makers.TryGetValue(mission.Price.Token.TokenType, out var maker))
                Assert.That(paid, Does.Contain(maker), $"mission {mission.ID}");
            paid.UnionWith(mission.Reward.Tokens.Select(static token => token.TokenType));
        }
    }

    private static void Load(string flow)
    {
        var settings = RemoteConfig.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, $"{flow}.remote_config.json"))).GameSettings;
        ConstantsConfig.Instance.FromJson(settings.ConstantsConfig);
        GameConfig.Instance.FromJson(settings.GameConfig);
    }
}
