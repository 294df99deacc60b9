using System.Globalization;

namespace Lumora.Events;

/// <summary>One run of an event in the calendar, in whole days of the player's clock.</summary>
public sealed class EventDates : IReadFromFile
{
    private const string Format = "dd.MM.yyyy";

    [Stored] private string _startDate = "", _endDate = "";
    [Stored] private bool _oneDay;

    /// <summary>The last of all moments when it cannot be read, so that it never comes.</summary>
    public DateTime StartDate { get; private set; } = DateTime.MaxValue;
    /// <summary>The first of all moments when it cannot be read.</summary>
    public DateTime EndDate { get; private set; } = DateTime.MinValue;
    /// <summary>It ends at its start's time of day, or else with its last day.</summary>
    public bool OneDay => _oneDay;

    internal bool HasStart => StartDate != DateTime.MaxValue;
    internal bool HasEnd => EndDate != DateTime.MinValue;

    public void OnAfterDeserialize() => (StartDate, EndDate) = (Read(_startDate) ?? DateTime.MaxValue, Read(_endDate) ?? DateTime.MinValue);

    /// <summary>No midnight follows the last day of all, which stands for "for good".</summary>
    internal DateTime GetEnd(TimeSpan startTime) => EndDate + (OneDay || EndDate == DateTime.MaxValue.Date ? startTime : TimeSpan.FromDays(1));

    private static DateTime? Read(string text) => DateTime.TryParseExact(text, Format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;
}
