using Lumora.Localization;

namespace Lumora.Story;

/// <summary>Knows the people of the story, which of them the player has met, and who has something to tell.</summary>
public static class PersonManager
{
    private static readonly Dictionary<Person, bool> TemporaryOnlineStatus = [];
    private static Dictionary<Person, PersonConfig>? _personDictionary;

    /// <summary>Raised when a story has opened a contact. Contacts that a level opens do not raise it.</summary>
    public static event Action<Person>? PersonUnlocked;

    public static IReadOnlyList<PersonConfig> PersonDatas => EpisodeStorage.PersonDatas;
    /// <summary>The persons that have settings.</summary>
    public static IReadOnlyCollection<Person> Persons => PersonDictionary.Keys;

    private static Dictionary<Person, PersonConfig> PersonDictionary => _personDictionary ??= Register();

    /// <summary>
    /// Forgets the catalogue of persons. It is read again when it is next needed, so that the start of the game does not wait for it.
    /// </summary>
    public static void Init() => _personDictionary = null;

    /// <summary>Finds a person by name. Upper and lower case count.</summary>
    public static Person ParsePerson(string? name, Person defaultValue) => EnumUtils.Parse(name, defaultValue);

    public static PersonConfig? Config(this Person person) => PersonDictionary.GetValueOrDefault(person);
    /// <summary>The person's settings, or neutral ones for showing somebody who has none.</summary>
    public static PersonConfig ConfigOrNeutral(Person person) => person.Config() ?? PersonDictionary[Person.Unknown];
    public static Sprite? Avatar(this Person person) => person.Config()?.Avatar;
    public static Sprite? NotificationAvatar(this Person person) => person.Config()?.NotificationAvatar;

    public static string Name(this Person person) =>
        person.Config()?.NameKey is { Length: > 0 } key && TextLocalization.GetTranslations(key) is { Length: > 0 } name && name != key ? name : "Anonymous";

    public static bool IsUnlocked(this Person person) =>
        NarrativeDataManager.IsPersonUnlocked(person) || person.Config()?.ProgressionLock is { IsUnlocked: true };

    public static void Unlock(this Person person)
    {
        NarrativeDataManager.UnlockPerson(person);
        PersonUnlocked.Raise(person);
    }

    public static IEnumerable<Person> GetUnlockedPersons() => Enum.GetValues<Person>().Where(static person => person != Person.Unknown && person.IsUnlocked());

    public static Person GetRandomUnlockedPerson() => GetUnlockedPersons().ToArray() is { Length: > 0 } known ? known[Chance.Range(0, known.Length)] : Person.Zudo;

    public static EpisodeConfig? FindNextStory(this Person person) => StoryManager.FindNextEpisode(person);
    public static bool IsStoryCompleted(this Person person) => person.FindNextStory() == null;

    public static bool IsOnline(this Person person) => person.IsForcedOnlineStatus() ?? (person.IsUnlocked() && !person.IsStoryCompleted());
    public static bool? IsForcedOnlineStatus(this Person person) => TemporaryOnlineStatus.TryGetValue(person, out var status) ? status : null;
    public static void TemporaryMarkOnlineStatus(this Person person, bool status) => TemporaryOnlineStatus[person] = status;
    public static void ClearTemporaryOnlineStatus(this Person person) => TemporaryOnlineStatus.Remove(person);

    /// <summary>The number on the phone's button, which counts the persons who are online.</summary>
    public static int NotificationsAmount() => Persons.Count(IsOnline);

    private static Dictionary<Person, PersonConfig> Register()
    {
        var persons = new Dictionary<Person, PersonConfig>();
        foreach (var config in PersonDatas)
        {
            persons.Add(config.Person, config);
            config.ProgressionLock?.Init();
        }
        return persons;
    }
}
