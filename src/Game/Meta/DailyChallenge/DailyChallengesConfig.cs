using System.Globalization;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>The daily challenge of each room, and when a new day of it begins.</summary>
public sealed class DailyChallengesConfig : JsonSingletonConfigAsset<DailyChallengesConfig>
{
    [Stored, KeepOnOverwrite] private SerializedDictionary<Currency, Sprite> _currencySprites = [];
    [Stored] private string _startTime = "";
    [Stored] private SerializedDictionary<Room, DailyChallenge> _challenges = [];

    public static string StartTime => Instance._startTime;
    public static SerializedDictionary<Room, DailyChallenge> Challenges => Instance._challenges;

    /// <summary>Since local midnight, which it is also when the text cannot be read.</summary>
    public static TimeSpan StartTimeOfDay => DateTime.TryParse(StartTime, CultureInfo.InvariantCulture, out var time) ? time.TimeOfDay : TimeSpan.Zero;

    public static Sprite GetCurrencySprite(Currency currency) => Instance._currencySprites[currency];
}

public sealed class DailyChallenge
{
    /// <summary>A text key.</summary>
    public string Description = "";
    /// <summary>For all tasks together.</summary>
    public ChallengeReward Reward = new();
    public TaskPerson Person;
    /// <summary>By the ids that <see cref="ChallengeTasksManager"/> reports.</summary>
    public SerializedDictionary<string, ChallengeTask> Tasks = [];
}

public sealed class ChallengeTask
{
    /// <summary>A text key.</summary>
    public string Name = "";
    public int Amount;
    public ChallengeReward Reward = new();
}
