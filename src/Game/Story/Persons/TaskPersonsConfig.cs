namespace Lumora.Story;

/// <summary>The settings of those who may stand at the counter with an order.</summary>
public sealed class TaskPersonsConfig : JsonSingletonConfigAsset<TaskPersonsConfig>
{
    [Stored] private SerializedDictionary<TaskPerson, TaskPersonConfig> _configs = [];

    public static IReadOnlyDictionary<TaskPerson, TaskPersonConfig> Configs => Instance._configs;
}

public sealed class TaskPersonConfig
{
    public TaskPerson TaskPerson;
    public bool IsBucksTasks;
    public bool IsStarsTasks;
    /// <summary>Whether this person orders only while the story's person of the same name is known and has a story left.</summary>
    public bool IsUnlockedFromEpisode;

    public bool CanGenerateTask() => !IsUnlockedFromEpisode
        || PersonManager.ParsePerson(TaskPerson.ToString(), Person.Unknown) is not Person.Unknown and var person && person.IsUnlocked() && !person.IsStoryCompleted();
}

public static class TaskPersonExtensions
{
    public static bool CanGenerateTask(this TaskPerson person) => TaskPersonsConfig.Configs.GetValueOrDefault(person)?.CanGenerateTask() ?? false;
}
