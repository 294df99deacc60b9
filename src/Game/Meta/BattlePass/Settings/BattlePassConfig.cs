using System.Globalization;
using Lumora.Localization;

namespace Lumora.Meta;

/// <summary>The settings of the Lantern Club: a season's length, its levels with their rewards, its quests, and what the ticket brings.</summary>
public sealed partial class BattlePassConfig : JsonSingletonConfigAsset<BattlePassConfig>, IReadFromFile
{
    [Stored] private bool _enabled;
    /// <summary>The name under which the calendar lists the seasons.</summary>
    [Stored] private string _eventId = "";
    /// <summary>The length in days of the player's first season, which no calendar begins.</summary>
    [Stored] private int _duration;
    [Stored] private string _startTime = "";
    [Stored] private int _energyRefillAmount;
    [Stored] private int _energyScaleBonus;
    [Stored] private bool _premiumTasksEnabled;
    [Stored] private bool _bonusTasksEnabled;
    [Stored] private bool _parentEnabled;
    [Stored] private string _title = "";
    [Stored] private List<BattlePassLevelData> _levels = [];
    [Stored] private BattlePassTasksData _tasks = new();
    [Stored] private BattlePassLevelData? _extraReward;
    [Stored, KeepOnOverwrite] private SerializedDictionary<BattlePassTaskTicketType, Sprite> _icons = [];
    [Stored, KeepOnOverwrite] private SerializedDictionary<BattlePassTaskTicketType, Sprite> _widgetIcons = [];
    [Stored, KeepOnOverwrite] private Sprite? _grindIcon;

    public static bool IsEnabled => Instance._enabled;
    public static bool IsFeatureAvailable => BattlePassDataManager.IsFeatureAvailable;
    /// <summary>Whether the player can use the club. An owner of the ticket keeps it when the feature leaves the settings.</summary>
    public static bool IsFeatureUnlocked => BattlePassDataManager.IsFeatureUnlocked && (IsFeatureAvailable || BattlePassDataManager.IsTicketPurchased);
    /// <summary>Whether any screen shows the club at all.</summary>
    public static bool IsEnabledAndUnlocked => IsEnabled && IsFeatureUnlocked;

    public static string EventId => Instance._eventId;
    public static TimeSpan Duration => SettingsTime.Days(Instance._duration);
    /// <summary>The local time of day at which seasons begin, or midnight when the setting cannot be read.</summary>
    public static TimeSpan StartTime => TimeSpan.TryParse(Instance._startTime, CultureInfo.InvariantCulture, out var time) ? time : TimeSpan.Zero;
    /// <summary>The energy that the ticket pays, once.</summary>
    public static int EnergyRefillAmount => Instance._energyRefillAmount;
    /// <summary>How much the ticket raises the limit up to which energy refills by itself. The limit stays raised after the season.</summary>
    public static int EnergyScaleBonus => Instance._energyScaleBonus;
    public static bool PremiumTasksEnabled => Instance._premiumTasksEnabled;
    public static bool BonusTasksEnabled => Instance._bonusTasksEnabled;
    /// <summary>Whether there is also a ticket that brings the lantern stall.</summary>
    public static bool ParentEnabled => Instance._parentEnabled;
    public static string Title => TextLocalization.GetTranslations(Instance._title);

    /// <summary>The levels with their rewards, in ascending order from level 0.</summary>
    public static List<BattlePassLevelData> LevelRewards => Instance._levels;
    /// <summary>The reward for points beyond the last level. Its premium part is paid each time that its number of points is reached.</summary>
    public static BattlePassLevelData? ExtraReward => Instance._extraReward;
    public static int MaxLevel => LevelRewards.Count == 0 ? 0 : LevelRewards[^1].Level;

    public void OnAfterDeserialize() => _ = SettingsTime.Days(_duration);

    public static BattlePassLevelData? GetLevelData(int level)
    {
        foreach (var data in LevelRewards)
            if (data.Level == level)
                return data;
        return null;
    }

    /// <summary>The points at which the level is reached.</summary>
    public static int GetLikes(int level)
    {
        var points = 0;
        foreach (var data in LevelRewards)
            if (data.Level <= level)
                points += data.Likes;
        return points;
    }

    /// <summary>The points at which the last level is reached.</summary>
    public static int GetMaxProgress() => GetLikes(int.MaxValue);

    public static int GetReachedLevel(int likes)
    {
        var (reached, points) = (0, 0);
        foreach (var data in LevelRewards)
            if ((points += data.Likes) <= likes)
                reached = data.Level;
        return reached;
    }

    /// <summary>The levels between which a progress bar with so many points stands. Both are the last level once that is reached.</summary>
    public static (int Current, int Next) GetLevelBounds(int likes)
    {
        if (LevelRewards.Count > 0 && likes < LevelRewards[0].Likes)
            return (0, 1);
        if (likes >= GetMaxProgress())
            return (MaxLevel, MaxLevel);
        var reached = GetReachedLevel(likes);
        return (reached, reached + 1);
    }
}
