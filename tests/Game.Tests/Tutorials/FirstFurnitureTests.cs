using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

public class FirstFurnitureTests : GameTest
{
    [Test]
    public void TheFirstOrdersPayForTheFirstJobsWhichBringNoLevel()
    {
        var jobs = HouseStorage.GetRoomTasksPackData(Room.Hall)![0];
        var earned = Enumerable.Range(1, 3).Sum(static order =>
            TaskGenerationSystemConfig.GetCustomRewardConfig($"BucksOrder{order}")!.MainRewardConfig!.CustomCurrencyRewards.Single().CurrencyReward.Amount);
        Assert.That(jobs.TotalPrice, Is.EqualTo(earned));
        var likes = jobs.Tasks.Values.Sum(static task => task.Price is MultipleTaskPrice choice ? choice.Likes.Max() : ((SingleTaskPrice)task.Price).Likes);
        Assert.That(likes, Is.LessThan(GameConfig.LevelsConfig.Levels[1].RequiredLikes), "a new level would come between the pins");
    }

    [Test]
    public void OrdersAndJobsSpeakForAPlayerOfAnOlderSave()
    {
        TrialLessons.ForgetAll();
        HouseDataManager.CompleteTask(Room.Hall, "Task-5-1", 0);
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.SupersetOf(new[] { Navigation, Decor }));
    }
}
