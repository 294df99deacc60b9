/*
 * Checks the short text made from a time span and the next date found for a cron expression,
 * against values worked out by hand.
 */
namespace Lumora.Tests;

public class TimeTextTests : GameTest
{
    /// <summary>
    /// Without a number of units a zero in second place is kept, and a fraction is cut, not
    /// rounded: 59.9 seconds read 59s.
    /// </summary>
    [TestCase("1.00:00:00", "1d 0h")]
    [TestCase("23:59:59", "23h 59m")]
    [TestCase("00:59:59.9", "59m 59s")]
    [TestCase("00:00:00", "0m 0s")]
    public void TwoUnitsSayHowLong(string duration, string text) =>
        Assert.That(TimeSpan.Parse(duration).ToTimerText(), Is.EqualTo(text));

    /// <summary>
    /// With a number given, the 0 hours are skipped, so 5m comes second and the 7 seconds no longer
    /// fit.
    /// </summary>
    [TestCase("2.00:05:07", 2, "2d 5m")]
    [TestCase("03:00:00", 2, "3h 0s")]
    [TestCase("-00:00:05", 2, "")]
    public void UnitsOfZeroAreLeftOut(string duration, int units, string text) =>
        Assert.That(TimeSpan.Parse(duration).ToTimerText(units), Is.EqualTo(text));

    [Test]
    public void TheNextOccurrenceIsStrictlyLater()
    {
        var midnight = new DateTime(2026, 3, 2, 0, 0, 0, DateTimeKind.Utc);
        Assert.That(CronHelper.GetNextOccurenceDateTime(midnight, "0 0 * * *"), Is.EqualTo(midnight.AddDays(1)));
        Assert.That(() => CronHelper.GetNextOccurenceDateTime(midnight, "0 0 31 2 *"), Throws.InvalidOperationException.With.Message.EqualTo("Can't find next occurence"));
        // ToLocalTime marks the value as local even where the zone is UTC, so the outcome does not
        // depend on the machine.
        Assert.That(() => CronHelper.GetNextOccurenceDateTime(midnight.ToLocalTime(), "0 0 * * *"), Throws.ArgumentException, "seasons count in UTC");
    }
}
