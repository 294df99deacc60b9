namespace Lumora;

/// <summary>Tells a countdown whether its text has changed since it last asked: a resting screen is to make no garbage.</summary>
public struct ShownTime
{
    private long? _seconds;

    public bool Changes(TimeSpan left)
    {
        // From an hour up the text has no seconds.
        var seconds = left.TotalHours >= 1 ? (long)left.TotalMinutes * 60 : (long)left.TotalSeconds;
        if (seconds == _seconds)
            return false;
        _seconds = seconds;
        return true;
    }
}
