using System.Globalization;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>The daily challenge of each room, and the time of day at which a new one begins.</summary>
public sealed class DailyChallengesConfig : JsonSingletonConfigAsset<DailyChallengesConfig>
{
    [Stored, KeepOnOverwrite] private SerializedDictionary<Currency, Sprite> _currencySprites = [];
    [Stored] private string _startTime = "";
    [Stored] private SerializedDictionary<Room, DailyChallenge> _challenges = [];

    public static string StartTime => Instance._startTime;
    public static SerializedDictionary<Room, DailyChallenge> Challenges => Instance._challenges;

    /// <summary>The local time of day at which a new challenge begins, or midnight when the setting cannot be read.</summary>
    public static TimeSpan StartTimeOfDay => DateTime.TryParse(StartTime, CultureInfo.InvariantCulture, out var time) ? time.TimeOfDay : TimeSpan.Zero;

    public static Sprite GetCurrencySprite(Currency currency) => Instance._currencySprites[currency];
}

public sealed class DailyChallenge
{
    /// <summary>The key of the description's text.</summary>
    public string Description = "";
    /// <summary>The reward for all tasks together.</summary>
    public ChallengeReward Reward = new();
    public TaskPerson Person;
    /// <summary>The tasks, by the ids that <see cref="ChallengeTasksManager"/> reports.</summary>
    public SerializedDictionary<string, ChallengeTask> Tasks = [];
}

public sealed class ChallengeTask
{
    /// <summary>The key of the name's text.</summary>
    public string Name = "";
    public int Amount;
    public ChallengeReward Reward = new();
}
