/*
 * Tests what the narrative data remembers about stories, people, choices and looks, and what of it
 * reaches the file. The tests call the static methods of NarrativeDataManager on trial stories and
 * then ask it again, often after Restart, so that the answer has to come from saved data. File
 * shows the stored bytes directly, for the tests that care when a save happens.
 */
using Lumora.Data;
using Lumora.Scenes;
using Lumora.Story;
using static Lumora.Story.NarrativeDataManager;

namespace Lumora.Tests;

public class NarrativeDataTests : GameTest
{
    /// <summary>
    /// Null as long as nothing has been saved, which the tests use as the sign that no write took
    /// place.
    /// </summary>
    private byte[]? File => Files.GetValueOrDefault(NarrativeDataManager.Instance.RelativeFilePath);

    [Test]
    public void TheLastSliceCompletesTheStoryAndThenItIsOnlyCompletedAgain()
    {
        List<string> heard = [];
        // The state is noted inside the handler, so the text proves that the file is written
        // before the event for the finished story is raised.
        StoryCompleted += id => heard.Add($"{id} {IsStoryCompleted(id)}, saved {File is not null}");
        StoryReCompleted += id => heard.Add($"{id} again");

        // Slice 1 is played before slice 0: the story completes when no slice is left, whichever
        // comes last.
        CompleteStory(TrialStory.Listed("Kite", 2, playing: 1));
        CompleteStory(TrialStory.Listed("Kite", 2, playing: 0));
        var file = File;
        CompleteStory(TrialStory.Listed("Kite", 2, playing: 0));

        Assert.That(heard, Is.EqualTo(["Kite False, saved False", "Kite True, saved True", "Kite again"]));
        // The same array object means that completing the story again wrote no new file.
        Assert.That(File, Is.SameAs(file));
        Restart();
        Assert.That((IsStoryCompleted("Kite"), IsStoryPurchased("Kite"), IsStoryCompleted("Other")), Is.EqualTo((true, true, false)));
    }

    [Test]
    public void UnitsAreSlicesAndAStoryWithoutSettingsIsOne()
    {
        CompleteStory(TrialStory.Listed("Chat", 1));
        CompleteStory(TrialStory.Listed("Kite", 3, playing: 0));
        CompleteStory(TrialStory.Listed("Kite", 3, playing: 1));
        Assert.That(CompletedStoryCount, Is.EqualTo(1 + 2));
        // Without a playing slice the whole story is completed, which adds just the one slice of
        // Kite still missing.
        CompleteStory(TrialStory.Listed("Kite", 3));
        Assert.That(CompletedStoryCount, Is.EqualTo(1 + 3));
    }

    [TestCase(false)]
    [TestCase(true)]
    public void AHalfPlayedStoryGivesItsChoicesRewardOnlyUntilTheNextStart(bool restarts)
    {
        CompleteStory(TrialStory.Listed("Kite", 2, playing: 0));
        if (restarts)
            Restart();
        // The story is half played, one slice of two. After a restart this call no longer marks
        // the reward as collected.
        OnChoicesRewardCollected("Kite");
        Assert.That(IsChoicesRewardCollected("Kite"), Is.EqualTo(!restarts));
    }

    [Test]
    public void SlicesAreBoughtOneAfterTheOther()
    {
        var story = TrialStory.Listed("Kite", 3, playing: 0);
        UnlockLastEpisodeSlice(story);
        CompleteStory(story);
        // The first call bought slice 0. Now that it is completed, the same call buys slice 1, and
        // slice 2 stays unsold.
        UnlockLastEpisodeSlice(story);
        Restart();
        Assert.That(Enumerable.Range(0, 3).Select(slice => IsEpisodeSlicePurchased("Kite", slice)), Is.EqualTo([true, true, false]));
        Assert.That((IsStoryPurchased("Kite"), FindNextEpisode(Person.Brad)?.Id, FindNextEpisode(Person.Troy)?.Id), Is.EqualTo((false, "Kite", (string?)null)));
    }

    [Test]
    public void SeenChoicesAddUpAndGoOutWithTheNextSave()
    {
        var story = TrialStory.Listed("Kite", 1);
        SetEpisodeChoicesAmount(story, 0, 2);
        SetEpisodeChoicesAmount(story, 1, 3);
        // Stage 0 has 2 choices and stage 1 has 3, so the total is 5. The repeated (0, 0) counts
        // once and stage 7 has no amount set, which leaves 3 seen.
        foreach (var (stage, choice) in new[] { (0, 0), (0, 0), (1, 0), (1, 2), (7, 0) })
            AddViewedEpisodeChoice(story, stage, choice);
        Assert.That(File, Is.Null);

        UnlockPerson(Person.Zudo);
        SetUnlockedPerson(Person.Unknown);
        Restart();
        Assert.That(GetChoicesProgress(TrialStory.Listed("Kite", 1)), Is.EqualTo((3, 5)));
        Assert.That((IsPersonUnlocked(Person.Zudo), IsPersonUnlocked(Person.Brad), LastUnlockedPerson), Is.EqualTo((true, false, Person.Unknown)));
    }

    [Test]
    public void OfRepeatedEntriesOneCountsAndAResetForgetsIt()
    {
        // The first entry is not completed and the other two are. The completed state must win,
        // yet the story may add only 1 to the count.
        Storage.SaveData(new NarrativeData { StoryData = [new() { Id = "Kite" }, new() { Id = "Kite", IsCompleted = true }, new() { Id = "Kite", IsCompleted = true }] }, NarrativeDataManager.Instance.RelativeFilePath);
        Assert.That((IsStoryCompleted("Kite"), CompletedStoryCount), Is.EqualTo((true, 1)));
        NarrativeDataManager.ResetAndSave();
        Assert.That(IsStoryCompleted("Kite"), Is.False);
    }

    [Test]
    public void AStorysLookIsKept()
    {
        SetSkinId(TrialStory.Listed("Kite", 1), "Blouse");
        SetAdditionalSkin(TrialStory.Listed("Kite", 1));
        Restart();
        Assert.That((GetSkinId(TrialStory.Listed("Kite", 1)), HasAdditionalSkin(TrialStory.Listed("Kite", 1))), Is.EqualTo(("Blouse", true)));
    }
}
