using Lumora.Data;
using Velmoran.AssetManagement;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>The large pictures of the cup's leagues. One of them at most is held in memory.</summary>
public sealed class ChampionsCupEventSpritesStorage : SingletonConfigAsset<ChampionsCupEventSpritesStorage>
{
    private static readonly HeldSprite Current = new();

    [Stored] private SerializedDictionary<LeagueType, AssetReference> _leagueSprites = [];

    public static SerializedDictionary<LeagueType, AssetReference> LeagueSprites => Instance._leagueSprites;

    /// <summary>The name of the league's icon inside texts.</summary>
    public static string GetLeagueQuad(LeagueType league) => $"ChampionsCupLeague{league}";

    /// <summary>Never fails: null for a league without a picture, and for a picture that cannot be had.</summary>
    public static Task<Sprite?> GetLeagueSprite(LeagueType league) =>
        Current.Replace($"[ChampionsCupEventSpritesStorage] {league}", () => Assets.LoadAsync<Sprite>(LeagueSprites[league], null, Game.Running));

    public static void UnloadCurrentLeagueSprite() => Current.Release();
}
