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
        /// <summary>The end of the season to which the saved score belongs, in UTC.</summary>
        [ProtoMember(1)] public DateTime SeasonEnd = DateTime.MinValue;
        /// <summary>Whether the player takes part in the saved season.</summary>
        [ProtoMember(2)] public bool HasEntered;
        [ProtoMember(3)] public int Score;
        [ProtoMember(4)] public LeagueType League = LeagueType.Bronze;
        [ProtoMember(5)] public List<Result> Results = [];
        /// <summary>
        /// The ends of all seasons that have had a result. A season in this list gets no second result after the device's clock has been set back.
        /// </summary>
        [ProtoMember(6)] public HashSet<DateTime> SettledEnds = [];
    }

    [ProtoContract]
    public sealed class Result
    {
        [ProtoMember(1)] public string Id = "";
        /// <summary>The player's place at the end of the season, from 1.</summary>
        [ProtoMember(2)] public int Place;
        /// <summary>
        /// The saved state of the season before it ended. If it was ended by a wrong date, the season goes on from here. Missing in older saves.
        /// </summary>
        [ProtoMember(3)] public ChampionsCupEventDataManager.ChampionsCupEventData? Season;
        [ProtoMember(4)] public int Score;
        [ProtoMember(5)] public LeagueType League;
    }
}
