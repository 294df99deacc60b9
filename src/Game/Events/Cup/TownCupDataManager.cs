using Lumora.Data;
using ProtoBuf;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>The player's score in the cup without a server, and the results that have not been claimed.</summary>
public sealed class TownCupDataManager : SingletonBaseDataManager<TownCupDataManager, TownCupDataManager.TownCupData>
{
    [ProtoContract]
    public sealed class TownCupData
    {
        /// <summary>The end of the season that the score belongs to, in UTC.</summary>
        [ProtoMember(1)] public DateTime SeasonEnd = DateTime.MinValue;
        /// <summary>Whether the player takes part in that season.</summary>
        [ProtoMember(2)] public bool HasEntered;
        [ProtoMember(3)] public int Score;
        [ProtoMember(4)] public LeagueType League = LeagueType.Bronze;
        [ProtoMember(5)] public List<Result> Results = [];
        /// <summary>The ends of all seasons that have had a result, so that none gets a second one after the clock has been set back.</summary>
        [ProtoMember(6)] public HashSet<DateTime> SettledEnds = [];
    }

    [ProtoContract]
    public sealed class Result
    {
        [ProtoMember(1)] public string Id = "";
        /// <summary>The player's place in the season, from 1.</summary>
        [ProtoMember(2)] public int Place;
        /// <summary>The saved state of that season, with which it can go on if a wrong date had ended it. Missing in older saves.</summary>
        [ProtoMember(3)] public ChampionsCupEventDataManager.ChampionsCupEventData? Season;
        [ProtoMember(4)] public int Score;
        [ProtoMember(5)] public LeagueType League;
    }
}
