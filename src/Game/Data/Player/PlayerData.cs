using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class PlayerData : ICheckedRecord
{
    [ProtoMember(1)] public int Gems;
    [ProtoMember(2)] public int Likes;
    /// <summary>The level whose rewards were last paid. It is 0 in a new profile.</summary>
    [ProtoMember(3)] public int Level;
    [ProtoMember(4)] public int Stars;
    [ProtoMember(5)] public int Bucks;
    [ProtoMember(6)] public DateTime LastSaveTime;
    [ProtoMember(7)] public SpentCurrencyData SpentCurrencyData = new();
    [ProtoMember(8)] public string? Name;
    /// <summary>An old value that is only kept. Events now save their own experience.</summary>
    [ProtoMember(9)] public int EventExp;
    [ProtoMember(10)] public int Cups;
    [ProtoMember(11)] public DateTime LastSessionDate;
    /// <summary>The number of days on which the game was started.</summary>
    [ProtoMember(12)] public int LifeTime;
    /// <summary>The latest days on which the game was started, the oldest first.</summary>
    [ProtoMember(13)] public List<DateTime> ActiveDaysHistory = [];

    /// <summary>Whether play can have led to this record: no balance may be below 0.</summary>
    public bool IsPossible => Math.Min(Math.Min(Gems, Bucks), Math.Min(Likes, Stars)) >= 0 && Math.Min(Level, Cups) >= 0;
}
