/*
 * Triggers are loaded through Use, and raising the level or restarting meets their conditions. One
 * that fires during play makes a prompt due, which survives a restart; one already met when Init
 * runs is used up silently. Use must therefore follow each Restart.
 */
using Lumora.Data;
using static Lumora.Data.RateUsDataManager;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

public class RateUsTests : FeatureTest
{
    [Test]
    public void ATriggerThatFiresInPlayMakesThePromptDueOnceAndAYesEndsTheAsking()
    {
        // The faulty trigger comes first, to show that it does not keep the others from loading.
        string[] triggers = [Trigger("Faulty", """{ "$type": "TasksPresetTriggerData" }"""), Trigger("One", $"{Level2}, {Level5}", "OneOf"), Trigger("All", $"{Level2}, {Level5}")];
        Use(triggers);
        Assert.That(IsShowAvailable(), Is.False);
        Rise(2);
        Restart();
        Use(triggers);
        Assert.That(IsShowAvailable());
        Assert.That((Prompts(), IsShowAvailable()), Is.EqualTo((true, false)));

        OnRateUsConfirmed();
        Restart();
        // Leaves the faulty trigger out, so that One and All are the whole set that
        // IsAllTriggersFired asks about.
        Use(triggers[1..]);
        Assert.That(IsAllTriggersFired(), Is.False);
        Rise(5);
        Assert.That((IsShowAvailable(), IsAllTriggersFired(), IsRateUsConfirmed), Is.EqualTo((true, true, true)));
        // The player has said yes, so no popup opens even though one was due, and the attempt uses
        // it up.
        Assert.That(Prompts(), Is.False);
        RunTrigger("All");
        Assert.That(IsShowAvailable(), Is.False);
    }

    [Test]
    public void WhatIsMetAtAStartIsUsedUpWithoutAPrompt()
    {
        string[] triggers = [Trigger("Now", AtOnce), Trigger("Launch", $"{Level2}, {NextLaunch}"), Trigger("Day", $"{Level2}, {NextDay}")];
        Use(triggers);
        Rise(2);
        // The hours add up: after the first the next launch has come, and 24 more bring the next
        // day.
        foreach (var (hours, used) in new[] { (1, "Now Launch"), (24, "Now Launch Day") })
        {
            Restart(TimeSpan.FromHours(hours));
            Use(triggers);
            Assert.That((string.Join(' ', RateUsDataManager.Instance.Data.DisabledTriggers), IsShowAvailable()), Is.EqualTo((used, false)));
        }
    }

    /// <summary>Whether a prompt opens. Its task then waits until the popup has closed.</summary>
    private static bool Prompts() => !ShowRateUsPopup().IsCompleted;

    private static string Trigger(string id, string conditions, string type = "AllTriggers") => $$"""["{{id}}", { "UnlockType": "{{type}}", "TriggersData": [{{conditions}}] }]""";

    private static void Use(string[] triggers)
    {
        RateUsConfig.Instance.FromJson($$"""{ "_triggersData": { "_dictionary": [{{string.Join(',', triggers)}}] } }""");
        Init();
    }
}
