using System.Globalization;
using Lumora.Localization;

namespace Lumora.Meta;

/// <summary>A season of the pass: its length, its levels with their rewards, its quests, and what comes with the ticket.</summary>
public sealed partial class BattlePassConfig : JsonSingletonConfigAsset<BattlePassConfig>, IReadFromFile
{
    [Stored] private bool _enabled;
    /// <summary>Names its seasons in the calendar.</summary>
    [Stored] private string _eventId = "";
    /// <summary>Days, for the first season, which no calendar begins.</summary>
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
    /// <summary>Whoever owns the ticket keeps the pass when the feature leaves the settings.</summary>
    public static bool IsFeatureUnlocked => BattlePassDataManager.IsFeatureUnlocked && (IsFeatureAvailable || BattlePassDataManager.IsTicketPurchased);
    /// <summary>Whether any screen shows the pass at all.</summary>
    public static bool IsEnabledAndUnlocked => IsEnabled && IsFeatureUnlocked;

    public static string EventId => Instance._eventId;
    public static TimeSpan Duration => SettingsTime.Days(Instance._duration);
    /// <summary>The local time of day; midnight when it cannot be read.</summary>
    public static TimeSpan StartTime => TimeSpan.TryParse(Instance._startTime, CultureInfo.InvariantCulture, out var time) ? time : TimeSpan.Zero;
    /// <summary>Comes with the ticket, once.</summary>
    public static int EnergyRefillAmount => Instance._energyRefillAmount;
    /// <summary>The ticket raises the most energy that time brings back by so much, once and for good.</summary>
    public static int EnergyScaleBonus => Instance._energyScaleBonus;
    public static bool PremiumTasksEnabled => Instance._premiumTasksEnabled;
    public static bool BonusTasksEnabled => Instance._bonusTasksEnabled;
    /// <summary>The better ticket also brings the lantern stall.</summary>
    public static bool ParentEnabled => Instance._parentEnabled;
    public static string Title => TextLocalization.GetTranslations(Instance._title);

    /// <summary>In ascending order, level 0 first.</summary>
    public static List<BattlePassLevelData> LevelRewards => Instance._levels;
    /// <summary>Its points buy its premium reward, again and again, once the last level is reached.</summary>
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

    /// <summary>Between which levels a bar with so many points stands. Both are the last level when that is reached.</summary>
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
