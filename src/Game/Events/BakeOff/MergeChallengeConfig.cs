using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The rules of the bake-off: what the player earns on the main board also pays for a row of prizes.</summary>
public sealed class MergeChallengeConfig : JsonSingletonConfigAsset<MergeChallengeConfig>
{
    /// <summary>The largest number of different tokens in one prize of the bake-off. The card on the order strip has no room for more.</summary>
    public const int MostRewards = 3;

    [Stored] private EventGlobalParams _globalParams = new();
    [Stored] private EventNotifiersData _notifiersData = new();
    [Stored] private ProgressBarParams _progressBarParams = new();

    public static EventGlobalParams GlobalParams => Instance._globalParams;
    public static EventNotifiersData NotifiersData => Instance._notifiersData;
    public static ProgressBarParams ProgressBarParams => Instance._progressBarParams;

    protected override void OnRead()
    {
        if (GetFaults().ToList() is { Count: > 0 } faults)
            Log.Warning($"[{nameof(MergeChallengeConfig)}] {string.Join(", ", faults)}");
    }

    private IEnumerable<string> GetFaults()
    {
        foreach (var (i, step) in _progressBarParams.CheckPoints.Index())
        {
            if (step.Rewards.Count is 0 or > MostRewards)
                yield return $"step {i + 1} has {step.Rewards.Count} prizes, and is paid without a flight";
            if (RoomConfigs.Configs.Keys.Where(room => step.GetPrice(room) <= 0).ToList() is { Count: > 0 } rooms)
                yield return $"step {i + 1} has no price in {string.Join(' ', rooms)}, and cannot be taken there";
        }
    }
}

public sealed class EventGlobalParams : IEventDefinition
{
    [Stored] private string _titleKey = "";
    [Stored] private int _duration;
    [Stored] private string _comingSoonTextKey = "", _completionTextKey = "", _collectRewardTextKey = "", _startTime = "00:00:00";
    [Stored] private int _hoursBeforeEvent;
    [Stored] private string _eventId = "";

    public string EventId => _eventId;
    public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
    public TimeSpan Duration => SettingsTime.Hours(_duration);
    /// <summary>How long before the start the event's button appears at home.</summary>
    public TimeSpan HoursBeforeEvent => SettingsTime.Hours(_hoursBeforeEvent);
    void IReadFromFile.OnAfterDeserialize() => _ = (StartTime, Duration, HoursBeforeEvent);

    public string Title => TextLocalization.GetTranslations(_titleKey);
    public string ComingSoonText => TextLocalization.GetTranslations(_comingSoonTextKey);
    /// <summary>What the baker says when every prize has been taken.</summary>
    public string CompletionText => TextLocalization.GetTranslations(_completionTextKey);
    /// <summary>What the baker says after the end, if the player can still take a prize.</summary>
    public string CollectRewardText => TextLocalization.GetTranslations(_collectRewardTextKey);
}

public sealed class EventNotifiersData
{
    [Stored] private string _eventStartTextKey = "", _beforeCompletionTextKey = "", _eventCompletionTextKey = "";

    public string EventStartText => TextLocalization.GetTranslations(_eventStartTextKey);
    public string BeforeCompletionText => TextLocalization.GetTranslations(_beforeCompletionTextKey);
    public string EventCompletionText => TextLocalization.GetTranslations(_eventCompletionTextKey);
}

public sealed class ProgressBarParams
{
    [Stored] private Currency _collectableCurrency;
    [Stored] private List<EventCheckPoint> _checkPoints = [];

    public Currency CollectableCurrency => _collectableCurrency;
    public IReadOnlyList<EventCheckPoint> CheckPoints => _checkPoints;
}

public sealed class EventCheckPoint
{
    [Stored] private string _characterSpeechKey = "";
    [Stored] private SerializedDictionary<Room, int> _priceMap = [];
    [Stored] private List<MergeChallengeTokenReward> _rewards = [];

    /// <summary>What the baker says while the player is earning this step.</summary>
    public string CharacterSpeech => TextLocalization.GetTranslations(_characterSpeechKey);
    public IReadOnlyList<MergeChallengeTokenReward> Rewards => _rewards;

    /// <summary>Returns the price of the step in the room that is being furnished. -1 when it has no price there.</summary>
    public int GetCurrentRoomPrice() => GetPrice(RoomManager.CurrentRoom);
    public int GetPrice(Room room) => _priceMap.GetValueOrDefault(room, -1);
}

public sealed class MergeChallengeTokenReward
{
    [Stored] private TokenType _tokenType;
    [Stored] private int _level, _amount;
    [Stored] private string _customData = "";

    public TokenType Type => _tokenType;
    public int Level => _level;
    public int Amount => _amount;
    /// <summary>The id of the chest's content, if the token is a chest.</summary>
    public string CustomData => _customData;
    public RewardConfig.TokenConfig Token => new(_tokenType, _level, _customData);
}
