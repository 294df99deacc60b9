/*
 * Checks the rules by which people and their stories open: who is known at the start, which story
 * comes next, what a slice costs, how contacts are sorted and when rewards count. The tests of
 * slices, gates and sorting call Arrange first, which gives Brad a small list of stories and First
 * a chosen entry. They then move progress on with Complete and NarrativeDataManager and ask the
 * gates again.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tests;

public class StoryCatalogueTests : GameTest
{
    private const string First = "EpisodeStory_1_2", Second = "EpisodeDialogue_1_3", Third = "EpisodeDialogue_2_1", Zudos = "EpisodeStory_1_1";

    [Test]
    public void ANewProfileKnowsOnlyZudo()
    {
        Assert.That(PersonManager.GetUnlockedPersons(), Is.EqualTo([Person.Zudo]));
        Assert.That((Person.Zudo.Name(), Person.Zudo.FindNextStory()?.Id, PersonManager.NotificationsAmount()), Is.EqualTo(("Zudo", Zudos, 1)));
        // The temporary status outranks the usual one until it is cleared, and an offline person
        // adds no notification.
        Person.Zudo.TemporaryMarkOnlineStatus(false);
        Assert.That(PersonManager.NotificationsAmount(), Is.Zero);
        Person.Zudo.ClearTemporaryOnlineStatus();
        Assert.That(Person.Zudo.IsOnline());

        var stranger = (Person)1;
        Assert.That((stranger.Name(), stranger.Avatar(), stranger.IsUnlocked(), stranger.FindNextStory()), Is.EqualTo(("Anonymous", (Sprite?)null, false, (EpisodeConfig?)null)));
    }

    [Test]
    public void TheShippedCatalogueFitsTogether()
    {
        Assert.That(PersonManager.Persons, Is.EquivalentTo(Enum.GetValues<Person>()));
        Assert.That(TaskPersonsConfig.Configs.Values.Select(static config => config.TaskPerson), Is.EqualTo(Enum.GetValues<TaskPerson>()));
        foreach (var person in PersonManager.PersonDatas)
        {
            Assert.That(Enum.GetValues<ChatEmotion>().Select(emotion => person.SkeletonData!.FindClip(emotion.AnimationName())), Has.None.Null, person.Name);
            Assert.That(person.Episodes.Select(static story => story.Id), Is.EquivalentTo(PersonEpisodesConfig.GetEpisodes(person.Person)));
            Assert.That(person.Episodes.Select(static story => story.Person), Is.All.EqualTo(person.Person));
        }
        Assert.That(EpisodeConfigs.Configs.Keys, Is.SupersetOf(EpisodeStorage.EpisodeList.Select(static story => story.Id)));
    }

    [Test]
    public void SlicesAreBoughtOneAfterAnotherAndOpenTheNextStory()
    {
        Arrange("""{ "_slices": [{}, { "RequiredStars": 30 }, { "RequiredStars": 50 }] }""");
        var story = Find(First);
        // The five values are the slice to play next, its price in stars, whether it is bought,
        // whether the stars suffice and whether Second is open.
        Assert.That(Gates(), Is.EqualTo((0, 0, true, true, false)));
        Complete(story, 0);
        Assert.That(Gates(), Is.EqualTo((1, 30, false, false, false)));
        // Buying slice 1 turns both star gates true although the test gave the player no stars;
        // the price still reads 30.
        NarrativeDataManager.UnlockLastEpisodeSlice(story);
        Assert.That(Gates(), Is.EqualTo((1, 30, true, true, false)));
        Complete(story, 1);
        Complete(story, 2);
        // With slices 0, 1 and 2 done the index returns to 0, which is free and bought, and Second
        // opens.
        Assert.That(Gates(), Is.EqualTo((0, 0, true, true, true)));
        Assert.That(new[] { Third, Zudos }.Select(static id => EpisodeConfig.IsAvailable(Person.Brad, id)), Is.All.False);

        (int, int, bool, bool, bool) Gates() => (story.LastUncompletedSliceIndex, EpisodeConfig.GetRequiredStars(Person.Brad, First), story.IsPurchased,
            EpisodeConfig.IsEnoughStars(Person.Brad, First), EpisodeConfig.IsAvailable(Person.Brad, Second));
    }

    [Test]
    public void AskingAGateDoesNotMakeAStoryTheNextOne()
    {
        Arrange("{}");
        // The getter is read only for what it might leave behind: a story must not count as begun
        // because someone asked.
        _ = Find(Second).LastUncompletedSliceIndex;
        Assert.That(Person.Brad.FindNextStory()?.Id, Is.EqualTo(First));
        NarrativeDataManager.UnlockLastEpisodeSlice(Find(Second));
        Assert.That(Person.Brad.FindNextStory()?.Id, Is.EqualTo(Second));
        // GetEpisodes hands out the list that FindNextStory goes by, so the removal takes effect
        // at once and First is next again.
        PersonEpisodesConfig.GetEpisodes(Person.Brad).Remove(Second);
        Assert.That(Person.Brad.FindNextStory()?.Id, Is.EqualTo(First));
    }

    [Test]
    public void ContactsSortByWhatKeepsThePlayerFromTheirStory()
    {
        var brad = Person.Brad.Config()!;
        // Taken before Unlock, because a locked person must sort behind one whose stories are all
        // done.
        var locked = brad.GetSortingOrder();
        Person.Brad.Unlock();
        // Each entry is arranged and measured in turn, from free through 3, 22 and 500 stars to
        // levels 2 and 12; the numbers must rise strictly.
        List<long> orders = [.. new[] { "{}", Costs(3), Costs(22), Costs(500), """{ "_requiredLevel": 2 }""", """{ "_requiredLevel": 12 }""" }.Select(OrderWith)];
        Assert.That(TaskPerson.Brad.CanGenerateTask() && !TaskPerson.Troy.CanGenerateTask() && TaskPerson.Raccoon.CanGenerateTask());
        brad.Episodes.ForEach(static story => Complete(story, -1));
        orders.AddRange(brad.GetSortingOrder(), locked, Person.Unknown.Config()!.GetSortingOrder());
        Assert.That(orders, Is.Ordered.And.Unique);
        Assert.That(TaskPerson.Brad.CanGenerateTask(), Is.False);

        static string Costs(int stars) => $$"""{ "_slices": [{ "RequiredStars": {{stars}} }] }""";

        long OrderWith(string entry)
        {
            Arrange(entry);
            return brad.GetSortingOrder();
        }
    }

    [Test]
    public void RewardsSurviveWhatTheyAreMarkedForAndAreAppliedOnce()
    {
        var main = new LevelRewards("Outer");
        main.Add(new BucksReward(5));
        main.Add(new SubStoryReward(Find(Second)));
        main.Reset();
        new LevelRewards("Inner").Add(new GemsReward(2));
        main.Add(new UnlockPersonReward(Person.Kris));
        // Neither call unlocks Kris or finishes Second here, while the amounts 5 and 2 outlast
        // Reset and both calls and go only with Clear.
        LevelRewards.Apply(isStoryCompleted: false);
        LevelRewards.Apply(isStoryCompleted: true);
        Assert.That((BucksReward.Amount, GemsReward.Amount, Person.Kris.IsUnlocked(), Find(Second).IsFinishedOnce), Is.EqualTo((5, 2, false, false)));
        Assert.That(LevelRewards.Current?.StoryId, Is.EqualTo("Inner"));
        LevelRewards.Clear();
        Assert.That((BucksReward.Amount, GemsReward.Amount, PlayerDataManager.Bucks), Is.EqualTo((0, 0, 0)));
    }

    private static EpisodeConfig Find(string id) => EpisodeStorage.FindConfig(id)!;

    private static void Complete(EpisodeConfig story, int slice)
    {
        // CompleteStory takes the slice from the story, so it is set first; -1 stands for the
        // story as a whole.
        story.SliceIndex = slice;
        NarrativeDataManager.CompleteStory(story);
    }

    private static void Arrange(string entryOfFirst)
    {
        // The list runs backwards: First, at its end, is offered before Second.
        PersonEpisodesConfig.Instance.FromJson($$"""{ "_episodes": { "_dictionary": [["Brad", ["{{Third}}", "None", "{{Second}}", "{{First}}"]]] } }""");
        EpisodeConfigs.Instance.FromJson($$"""{ "_configs": { "_dictionary": [["{{First}}", {{entryOfFirst}}]] } }""");
    }
}
