namespace Lumora.Events;

/// <summary>The weekly cup, in which players rise and fall between leagues.</summary>
public static class ChampionsCupEventConfig
{
    /// <summary>The best first. Saved by number.</summary>
    public enum LeagueType { Diamond = 0, Golden = 1, Silver = 2, Bronze = 3 }
}
