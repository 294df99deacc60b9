namespace Lumora.Meta;

/// <summary>The types of missions. Saves hold their numbers.</summary>
public enum MissionType
{
    /// <summary>An episode or a chat.</summary>
    Episode = 0,
    RoomTask = 1,
    /// <summary>A level of the trend game.</summary>
    ZIRO = 2,
}
