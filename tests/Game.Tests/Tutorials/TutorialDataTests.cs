/*
 * Checks what the tutorial data keeps across a restart: completed lessons, the numbering of
 * analytics steps, and the notes and keys of lessons. Each test writes through the static methods
 * of TutorialDataManager, restarts, and reads the same things back.
 */
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialDataManager;

namespace Lumora.Tests;

public class TutorialDataTests : GameTest
{
    [Test]
    public void ACompletedLessonIsAnnouncedEachTimeBeforeTheSaveAndStaysCompleted()
    {
        TrialLessons.ForgetAll();
        List<bool> wasSaved = [];
        // Looks for the file at the moment of each announcement. The first comes before any save
        // and notes false, the second finds the file left by the first.
        Completed += _ => wasSaved.Add(Files.ContainsKey(TutorialDataManager.Instance.RelativeFilePath));
        CompleteTutorialStep(TutorialId.Decor);
        CompleteTutorialStep(TutorialId.Decor);
        Restart();
        Assert.That(wasSaved, Is.EqualTo([false, true]));
        Assert.That((TutorialController.IsDecorAvailable, TutorialController.IsStepCompleted(TutorialId.Skins)), Is.EqualTo((true, false)));
    }

    [Test]
    public void EachStepOfEachLessonIsNumberedOnceAcrossRestarts()
    {
        Assert.That((Number("Merge", "start"), Number("Decor", "start")), Is.EqualTo((1, 2)));
        Restart();
        Assert.That((Number("Merge", "start"), Number("Merge", "end")), Is.EqualTo((-1, 3)));

        // Returns the new number, or -1 for a step counted before. The comparison is result ==
        // (index > 0), so 0 would mean that the result and the index contradict each other.
        // Numbers run on across lessons, which makes "end" of Merge the third.
        static int Number(string lesson, string step) => TryIncrementAnalyticsStepIndex(lesson, step, out var index) == index > 0 ? index : 0;
    }

    [Test]
    public void WhatALessonNotesSurvivesARestart()
    {
        GetCustomData("Energy").SetInt("refills", 0);
        GetCustomData("Energy").AddKey("shown");
        AddKey("gift");
        PresetUsed("first");
        // Only asked for and never written to, so it must not turn up in the saved data.
        GetCustomData("Untouched");
        Restart();

        Assert.That(TutorialDataManager.Instance.Data.CustomDatas.Keys, Is.EqualTo(["Energy"]));
        var store = GetCustomData("Energy");
        // A stored 0 must win over the default 9, whereas a key added without a number exists and
        // still yields the default.
        Assert.That((store.GetInt("refills", 9), store.HasKey("shown"), store.GetInt("shown", 9), HasKey("gift"), IsPresetUsed("first")), Is.EqualTo((0, true, 9, true, true)));
    }
}
