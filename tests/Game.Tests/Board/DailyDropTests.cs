/*
 * Checks what a day allows: one power-up box, and fireworks by a table of falling chances. Both
 * tests move the clock and launch the game again, since the day's count must survive a restart and
 * must not start anew when the clock is set back. Launch brings back the features and the table
 * each time.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public class DailyDropTests : FeatureTest
{
    [Test]
    public void TheBoxAppearsOnceACalendarDayAlsoAfterTheClockWasSetBack([Values(0, -3)] int days)
    {
        Assert.That(PowerupsDataManager.CanSpawn(), Is.False, "locked");
        // Moves local time to 23:59, so that the two minutes added below cross midnight though far
        // less than 24 hours pass.
        Clock.SetUtcNow(Clock.UtcNow + (Clock.Now.Date.AddMinutes(24 * 60 - 1) - Clock.Now));
        Launch(TimeSpan.Zero);
        Assert.That(PowerupsDataManager.CanSpawn());
        PowerupsDataManager.OnBubbleSpawned();
        Launch(TimeSpan.FromDays(days));
        Assert.That(PowerupsDataManager.CanSpawn(), Is.False);
        Launch(TimeSpan.FromMinutes(2));
        Assert.That(PowerupsDataManager.CanSpawn());
    }

    [Test]
    public void FireworksFollowTheDaysTableAndOnlyTheChanceBeginsANewDay([Values(0, -3)] int days)
    {
        Launch(TimeSpan.Zero);
        foreach (var (chance, levelDown) in new[] { (0.5f, 1), (0.2f, 2), (0.1f, 3) })
        {
            Assert.That((FireworksDataManager.CanSpawn(), FireworksDataManager.GetAppearChance(), FireworksDataManager.GetWeights().levelDown), Is.EqualTo((true, chance, levelDown)));
            FireworksDataManager.OnFireworkSpawned();
        }
        // After three fireworks the table has no further row, and neither a plain restart nor a
        // clock set back three days may refill it.
        Launch(TimeSpan.FromDays(days));
        Assert.That(FireworksDataManager.CanSpawn(), Is.False);

        Launch(TimeSpan.FromDays(1));
        Assert.That(FireworksDataManager.GetWeights(), Is.EqualTo((0, 0)));
        // Order matters: the weights were still (0, 0) on the new day until the chance was asked.
        // Tuple items are evaluated from left to right, so here the chance comes first.
        Assert.That((FireworksDataManager.GetAppearChance(), FireworksDataManager.GetWeights()), Is.EqualTo((0.5f, (1, 9))));
        var file = Files[FireworksDataManager.Instance.RelativeFilePath];
        Begin();
        Assert.That(FireworksDataManager.CanSpawn(), Is.False, "not listed");
        Assert.That(Files[FireworksDataManager.Instance.RelativeFilePath], Is.SameAs(file), "every merge asks, and must not write");
    }

    private void Launch(TimeSpan away)
    {
        Restart(away);
        Begin(Feature(FeatureNames.DailyPowerUpBox, AtOnce), Feature(FeatureNames.MergeFirework, AtOnce));
        // Has to follow the restart, so the table is in place for the new launch. Chances are
        // given in percent: 50 is read back as 0.5.
        Json.Overwrite(FireworkDropChanceConfig.Instance, """
            { "_dropParams": [
              { "Count": 1, "Chance": 50, "LevelDownWeight": 1, "CheckmarkWeight": 9 },
              { "Count": 2, "Chance": 20, "LevelDownWeight": 2 },
              { "Count": 3, "Chance": 10, "LevelDownWeight": 3 }
            ] }
            """);
    }
}
