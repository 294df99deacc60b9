using Lumora.Data;
using ProtoBuf;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>Her score in the town's cup, and the results that she has not seen.</summary>
public sealed class TownCupDataManager : SingletonBaseDataManager<TownCupDataManager, TownCupDataManager.TownCupData>
{
    [ProtoContract]
    public sealed class TownCupData
    {
        /// <summary>Of the season that the score belongs to. UTC.</summary>
        [ProtoMember(1)] public DateTime SeasonEnd = DateTime.MinValue;
        /// <summary>She takes part in that season.</summary>
        [ProtoMember(2)] public bool HasEntered;
        [ProtoMember(3)] public int Score;
        [ProtoMember(4)] public LeagueType League = LeagueType.Bronze;
        [ProtoMember(5)] public List<Result> Results = [];
        /// <summary>The ends of the seasons that had a result. With a clock that has gone back, they have no second one.</summary>
        [ProtoMember(6)] public HashSet<DateTime> SettledEnds = [];
    }

    [ProtoContract]
    public sealed class Result
    {
        [ProtoMember(1)] public string Id = "";
        /// <summary>From 1.</summary>
        [ProtoMember(2)] public int Place;
        /// <summary>That season as it was, should a wrong date have ended it. Missing in older saves.</summary>
        [ProtoMember(3)] public ChampionsCupEventDataManager.ChampionsCupEventData? Season;
        [ProtoMember(4)] public int Score;
        [ProtoMember(5)] public LeagueType League;
    }
}
