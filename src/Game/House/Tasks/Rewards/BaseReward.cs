namespace Lumora.House;

/// <summary>Something that a room's progress bar pays.</summary>
public abstract class BaseReward
{
    [Stored] private string _id = "";
    [Stored] private float _progress;

    /// <summary>The save remembers collected rewards by it.</summary>
    public string ID => _id;
    /// <summary>Its place on the bar, from 0 to 1.</summary>
    public float Progress => _progress;

    /// <summary>Its kind, for reports.</summary>
    public abstract string Name { get; }
    /// <summary>What it gives, for reports.</summary>
    public abstract string RewardId { get; }
}
