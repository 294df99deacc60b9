using ProtoBuf;

namespace Lumora.Data;

/// <summary>
/// The rule for saved moments that lie ahead of now, because the clock was wrong once or has been turned. Such a moment is
/// believed until the next midnight, and then counts as long past: so a wrong date never costs more than a day. When its own
/// day comes after all, it holds for that day: so nothing is paid twice.
/// </summary>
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
        /// <summary>When it was first seen to lie ahead, by the player's clock.</summary>
        [ProtoMember(2)] public DateTime NoticedAt;
    }

    /// <summary>Between the two ends of the earth, where the same day begins first and last.</summary>
    public static readonly TimeSpan LongestFlight = TimeSpan.FromHours(26);

    /// <param name="name">Says whose moment it is. It is saved, so it stays.</param>
    /// <param name="latest">The latest that play can save at this moment: now for what has been done, the next midnight for the end of a day.</param>
    /// <returns>The moment that holds, or the earliest there is once the saved one is not believed any more. Who then saves a new one is back on the calendar.</returns>
    public static DateTime Believed(string name, DateTime saved, DateTime latest)
    {
        // The last of all moments stands for "never".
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

    /// <summary>
    /// Whether a run of days that has begun, such as an event or a season, lies ahead of now by more than a flight. Until midnight it is
    /// believed: nothing begins, ends, is paid or replaced. After that it counts as long past, until its own day comes.
    /// </summary>
    public static bool IsRunAhead(string name, DateTime start)
    {
        var latest = Clock.Now + LongestFlight;
        // Asked in any case: once the clock is right, the next wrong date has a day of its own.
        return Believed(name, start, latest) == start && start > latest;
    }

    /// <summary>
    /// For periods that follow each other, such as the hours of a sale. One that ends too far ahead ends with the present one. What it has
    /// given, its own time does not give again: then the one before it lasts so much longer.
    /// </summary>
    /// <param name="end">Of the period that was begun last. When it has passed, the next one is due.</param>
    /// <param name="next">The end of the present one.</param>
    /// <returns>Whether the end is another one now, to be saved.</returns>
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
