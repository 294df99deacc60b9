using Lumora.Data;
using Velmoran.AssetManagement;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>The large pictures of the cup's leagues. At most one of them is held in memory.</summary>
public sealed class ChampionsCupEventSpritesStorage : SingletonConfigAsset<ChampionsCupEventSpritesStorage>
{
    private static readonly HeldSprite Current = new();

    [Stored] private SerializedDictionary<LeagueType, AssetReference> _leagueSprites = [];

    public static SerializedDictionary<LeagueType, AssetReference> LeagueSprites => Instance._leagueSprites;

    /// <summary>Returns the name by which texts refer to the icon of a league.</summary>
    public static string GetLeagueQuad(LeagueType league) => $"ChampionsCupLeague{league}";

    /// <summary>Loads a league's picture. Never throws: the result is null for a league without a picture, or when it cannot be loaded.</summary>
    public static Task<Sprite?> GetLeagueSprite(LeagueType league) =>
        Current.Replace($"[ChampionsCupEventSpritesStorage] {league}", () => Assets.LoadAsync<Sprite>(LeagueSprites[league], null, Game.Running));

    public static void UnloadCurrentLeagueSprite() => Current.Release();
}
