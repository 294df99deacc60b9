using System.Globalization;

namespace Lumora.Events;

/// <summary>The dates of one run of an event, in whole days of the player's clock.</summary>
public sealed class EventDates : IReadFromFile
{
    private const string Format = "dd.MM.yyyy";

    [Stored] private string _startDate = "", _endDate = "";
    [Stored] private bool _oneDay;

    /// <summary>The first day of the run. <see cref="DateTime.MaxValue"/> when the text cannot be read, so that the run never comes.</summary>
    public DateTime StartDate { get; private set; } = DateTime.MaxValue;
    /// <summary>The last day of the run. <see cref="DateTime.MinValue"/> when the text cannot be read.</summary>
    public DateTime EndDate { get; private set; } = DateTime.MinValue;
    /// <summary>
    /// Whether the run ends on its last day at the same time of day at which it started. Otherwise it ends at the following midnight.
    /// </summary>
    public bool OneDay => _oneDay;

    internal bool HasStart => StartDate != DateTime.MaxValue;
    internal bool HasEnd => EndDate != DateTime.MinValue;

    public void OnAfterDeserialize() => (StartDate, EndDate) = (Read(_startDate) ?? DateTime.MaxValue, Read(_endDate) ?? DateTime.MinValue);

    /// <summary>Returns the moment at which the run ends. For a run without an end, this is the latest possible date.</summary>
    internal DateTime GetEnd(TimeSpan startTime) => EndDate + (OneDay || EndDate == DateTime.MaxValue.Date ? startTime : TimeSpan.FromDays(1));

    private static DateTime? Read(string text) => DateTime.TryParseExact(text, Format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;
}
