using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class FirstEpisodesTests : GameTest
{
    [Test]
    public void ZudoTopsUpToTheDearestOfTheFirstOutfits()
    {
        var prices = EpisodeStorage.FindConfig("EpisodeStory_1_1")!.ChoiceSuitSkinDataset.Select(static set => set.EpisodePrice);
        Assert.That(prices.Max(), Is.EqualTo(ConstantsConfig.FreeGemsFromZudoTutorial));
    }

    [Test]
    public void OrdersThatWaitForALessonNowSpeakForItAndForAllBeforeIt()
    {
        TrialLessons.ForgetAll();
        TriggerActionsDataManager.Instance.Data.FiredIds.Add("GeneratedOrders");
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.EquivalentTo(
            [.. GameConfig.GetTutorialRunners().TakeWhile(static lesson => lesson.Id != TutorialId.Park2).SelectMany(static lesson => lesson.Teaches).Distinct()]));
    }

    [TestCase("EpisodeStory_1_1", TutorialId.Park1)]
    [TestCase("EpisodeStory_1_2", TutorialId.Park2)]
    public void APlayedEpisodeSpeaksForItsLesson(string episode, TutorialId lesson)
    {
        TrialLessons.ForgetAll();
        NarrativeDataManager.CompleteStory(EpisodeStorage.FindConfig(episode)!);
        LessonsBehind.Record();
        Assert.That(new[] { lesson, TutorialId.Chat, TutorialId.Gems }.All(TutorialDataManager.IsTutorialStepCompleted));
    }
}
