/*
 * Checks when calendar events run, first with small calendars written here and then with the
 * configured one. The tests set the clock and compare the two ways of asking, CalendarConfig for a
 * plain answer and CalendarManager for the bounds as well.
 */
using Lumora.Events;

namespace Lumora.Tests;

public class CalendarTests : GameTest
{
    private static readonly TimeSpan Ten = TimeSpan.FromHours(10);

    /// <summary>
    /// With UTC as the local zone, the times given to SetUtcNow and the expected bounds read the
    /// same.
    /// </summary>
    [SetUp]
    public void SetZone() => Clock.Zone = TimeZoneInfo.Utc;

    /// <summary>
    /// A run starts at 10:00 on its first day. It normally lasts through its whole last day, to 04
    /// 00:00, but with the flag it ends on that day at 10:00. Once it is over, the bounds are those
    /// of the next run.
    /// </summary>
    [TestCase("01 09:59", false, false, "01 10:00", "04 00:00")]
    [TestCase("01 10:00", false, true, "01 10:00", "04 00:00")]
    [TestCase("03 23:59", false, true, "01 10:00", "04 00:00")]
    [TestCase("04 00:00", false, false, "10 10:00", "13 00:00")]
    [TestCase("03 09:59", true, true, "01 10:00", "03 10:00")]
    [TestCase("03 10:00", true, false, "10 10:00", "12 10:00")]
    public void ARunHoldsFromItsFirstDayToItsLast(string now, bool isOneDay, bool isOpen, string start, string end)
    {
        // JSON needs lower case, while ToString on a bool gives "True".
        var oneDay = isOneDay ? "true" : "false";
        // The range beginning "1.2.2026" and the second "Fair" must both be ignored: either would
        // keep the event open at 04 00:00.
        CalendarConfig.Instance.FromJson($$"""
            {
              "_eventsDates": [
                { "_id": "Fair", "_dates": [["1.2.2026", "28.03.2026"], ["01.03.2026", "03.03.2026", {{oneDay}}], ["10.03.2026", "12.03.2026", {{oneDay}}]] },
                { "_id": "Fair", "_dates": [["01.01.2026", "31.12.2026"]] }
              ]
            }
            """);
        Clock.SetUtcNow(At(now));
        Assert.That(CalendarConfig.IsEventInProgress("Fair", Ten), Is.EqualTo(isOpen));
        Assert.That(CalendarManager.ShouldEventStartByCalendar("Fair", Ten, out var startTime, out var endTime), Is.EqualTo(isOpen));
        Assert.That((startTime, endTime), Is.EqualTo((At(start), At(end))));
        Assert.That(CalendarManager.ShouldEventStartByCalendar("Unknown", Ten, out startTime, out _), Is.False);
        Assert.That(startTime, Is.EqualTo(DateTime.MaxValue));
    }

    [Test]
    public void ARunMayLastForGood()
    {
        // Adding a day to this last date would pass DateTime.MaxValue and throw.
        CalendarConfig.Instance.FromJson("""{ "_eventsDates": [{ "_id": "Fair", "_dates": [["01.03.2026", "31.12.9999"]] }] }""");
        Clock.SetUtcNow(At("05 00:00"));
        Assert.That(CalendarManager.ShouldEventStartByCalendar("Fair", Ten, out _, out var end));
        Assert.That(end.Year, Is.EqualTo(9999));
    }

    [Test]
    public void SomethingRunsOnEveryDayForTenYears()
    {
        var ids = CalendarConfig.EventsDates.Select(static bounds => bounds.Id).Where(static id => id != "LanternClub").ToArray();
        // Asks at midnight on each day from 5 January 2026 to the end of 2036. A gap gives 0 and
        // an overlap 2, and the message names the day.
        for (var day = new DateTime(2026, 1, 5); day.Year < 2037; day = day.AddDays(1))
        {
            Clock.SetUtcNow(day);
            Assert.That(ids.Count(static id => CalendarConfig.IsEventInProgress(id, TimeSpan.Zero)), Is.EqualTo(1), $"{day:d}");
        }
    }

    private static DateTime At(string time) => DateTime.Parse($"2026-03-{time}", System.Globalization.CultureInfo.InvariantCulture);
}
