namespace Lumora.Story;

/// <summary>Whose stories are which. Their order is that of <see cref="EpisodeStorage"/>, not that of these lists.</summary>
public sealed class PersonEpisodesConfig : JsonSingletonConfigAsset<PersonEpisodesConfig>
{
    [Stored] private SerializedDictionary<Person, List<string>> _episodes = [];

    public static List<string> GetEpisodes(Person person) => Instance._episodes.GetValueOrDefault(person) ?? [];
}
