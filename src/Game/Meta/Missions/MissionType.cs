namespace Lumora.Meta;

/// <summary>Stands in saves by number.</summary>
public enum MissionType
{
    /// <summary>An episode or a chat.</summary>
    Episode = 0,
    RoomTask = 1,
    /// <summary>A level of the trend game.</summary>
    ZIRO = 2,
}
