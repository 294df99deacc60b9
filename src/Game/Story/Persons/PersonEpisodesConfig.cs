namespace Lumora.Story;

/// <summary>Lists the stories of each person. They are played in the order of <see cref="EpisodeStorage"/>, not in that of these lists.</summary>
public sealed class PersonEpisodesConfig : JsonSingletonConfigAsset<PersonEpisodesConfig>
{
    [Stored] private SerializedDictionary<Person, List<string>> _episodes = [];

    public static List<string> GetEpisodes(Person person) => Instance._episodes.GetValueOrDefault(person) ?? [];
}
