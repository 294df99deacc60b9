using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class PlayerData : ICheckedRecord
{
    [ProtoMember(1)] public int Gems;
    [ProtoMember(2)] public int Likes;
    /// <summary>As the level-up last confirmed it; 0 in a new profile.</summary>
    [ProtoMember(3)] public int Level;
    [ProtoMember(4)] public int Stars;
    [ProtoMember(5)] public int Bucks;
    [ProtoMember(6)] public DateTime LastSaveTime;
    [ProtoMember(7)] public SpentCurrencyData SpentCurrencyData = new();
    [ProtoMember(8)] public string? Name;
    /// <summary>Only carried along: events keep their own experience.</summary>
    [ProtoMember(9)] public int EventExp;
    [ProtoMember(10)] public int Cups;
    [ProtoMember(11)] public DateTime LastSessionDate;
    /// <summary>On how many days the game was started.</summary>
    [ProtoMember(12)] public int LifeTime;
    /// <summary>The latest of those days, oldest first.</summary>
    [ProtoMember(13)] public List<DateTime> ActiveDaysHistory = [];

    /// <summary>No balance falls below 0.</summary>
    public bool IsPossible => Math.Min(Math.Min(Gems, Bucks), Math.Min(Likes, Stars)) >= 0 && Math.Min(Level, Cups) >= 0;
}
