namespace Lumora.Events;

/// <summary>All runs of one event in the calendar, the earliest first.</summary>
public sealed class EventTimeBounds
{
    [Stored] private string _id = "";
    [Stored] private List<EventDates> _dates = [];

    public string Id => _id;
    public IReadOnlyList<EventDates> Dates => _dates;
}
