namespace Lumora;

/// <summary>What decides where a button stands, as it is when the button is asked for.</summary>
/// <param name="TimeLeft">None for what has no end. That never takes the lamp.</param>
/// <param name="IsUrgent">She has won something there that she may lose.</param>
public readonly record struct HomeRank(HomeRank.Kind Place, TimeSpan? TimeLeft = null, bool IsUrgent = false)
{
    /// <summary>In the order in which they follow each other, from the thumb upwards.</summary>
    public enum Kind { Club, Event, Bank, NoAds }

    public bool MayTakeLamp => TimeLeft is not null;
    public TimeSpan End => TimeLeft ?? TimeSpan.MaxValue;
}
