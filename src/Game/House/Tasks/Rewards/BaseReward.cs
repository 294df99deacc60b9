namespace Lumora.House;

/// <summary>Something that a room's progress bar pays.</summary>
public abstract class BaseReward
{
    [Stored] private string _id = "";
    [Stored] private float _progress;

    /// <summary>The reward's id, by which the save remembers that it was collected.</summary>
    public string ID => _id;
    /// <summary>The reward's place on the bar, from 0 to 1.</summary>
    public float Progress => _progress;

    /// <summary>The reward's kind, for reports.</summary>
    public abstract string Name { get; }
    /// <summary>What the reward gives, for reports.</summary>
    public abstract string RewardId { get; }
}
