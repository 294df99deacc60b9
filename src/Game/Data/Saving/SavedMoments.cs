using ProtoBuf;

namespace Lumora.Data;

/// <summary>Handles saved times that lie in the future, because the clock was wrong or has been changed. Such a time is believed until the next
/// midnight and then counts as long past, so a wrong date never costs more than a day. On the day that it names it counts once more, so that a reward
/// taken under that date is not paid again.</summary>
public sealed class SavedMoments : SingletonBaseDataManager<SavedMoments, SavedMoments.AheadData>
{
    [ProtoContract]
    public sealed class AheadData
    {
        [ProtoMember(1)] public Dictionary<string, Ahead> Moments = [];
    }

    [ProtoContract]
    public sealed class Ahead
    {
        [ProtoMember(1)] public DateTime Moment;
        /// <summary>The time at which the moment was first found to lie in the future, by the player's clock.</summary>
        [ProtoMember(2)] public DateTime NoticedAt;
    }

    /// <summary>The greatest difference in local time between two places on earth, where the same day begins first and last.</summary>
    public static readonly TimeSpan LongestFlight = TimeSpan.FromHours(26);

    /// <param name="name">A name that says whose time it is. It is saved and must never change.</param>
    /// <param name="latest">The latest time that play can have saved by now: the present for something that was done, the next midnight for the end
    /// of a day.</param>
    /// <returns>The saved time, or the earliest possible one if it is not believed any more. The caller can then save a new one.</returns>
    public static DateTime Believed(string name, DateTime saved, DateTime latest)
    {
        // The last possible time stands for "never".
        if (saved == DateTime.MaxValue)
            return saved;
        var (now, ahead, known) = (Clock.Now, Instance.Data.Moments, Instance.Data.Moments.GetValueOrDefault(name));
        if (saved <= latest)
        {
            if (known is null || known.Moment.Date > latest.Date)
                return saved;
            if (known.Moment.Date == latest.Date)
                return saved > known.Moment ? saved : known.Moment;
            ahead.Remove(name);
            Instance.Save();
            return saved;
        }

        if (known is null || known.Moment != saved || known.NoticedAt > now)
        {
            ahead[name] = known = new() { Moment = saved, NoticedAt = now };
            Instance.Save();
        }
        return known.NoticedAt.Date < now.Date ? DateTime.MinValue : saved;
    }

    /// <summary>Whether the saved start of a running period, such as an event, lies further in the future than time zones can explain, because the
    /// clock was wrong. The caller must then not begin, end, pay or replace anything. From the next midnight on, the start counts as long
    /// past.</summary>
    public static bool IsRunAhead(string name, DateTime start)
    {
        var latest = Clock.Now + LongestFlight;
        // This is called in any case, so that it notices when the clock is right again. The next wrong date then has a day of its own.
        return Believed(name, start, latest) == start && start > latest;
    }

    /// <summary>Corrects the saved end of a period that repeats, such as the hours of a sale, if a wrong clock has put it too far ahead. It becomes
    /// the end of the present period. When the time of the wrongly dated period comes, the period before it is extended instead, so that nobody gets
    /// the goods of one period twice by changing the clock.</summary>
    /// <param name="end">The end of the period that was begun last. When it has passed, the next period is due.</param>
    /// <param name="next">The end of the present period.</param>
    /// <returns>Whether the end has changed and must be saved.</returns>
    public static bool CorrectEnd(string name, ref DateTime end, DateTime next)
    {
        var (now, ahead) = (Clock.Now, Instance.Data.Moments);
        if (end > next)
        {
            ahead[name] = new() { Moment = end, NoticedAt = now };
            Instance.Save();
        }
        else if (end > now || ahead.GetValueOrDefault(name) is not { } known || known.Moment <= now || known.Moment > next)
            return false;
        end = next;
        return true;
    }
}
