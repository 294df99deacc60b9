using Lumora.Heroine;
using Lumora.House;

namespace Lumora.Data;

/// <summary>The player's profile: name, level and days played. The currencies are in the other part of this class.</summary>
public sealed partial class PlayerDataManager : SingletonCloudSavableDataManager<PlayerDataManager, PlayerData>
{
    private const int RememberedDays = 30;

    public static event Action<string?>? NameChanged;

    public static string StaticDataKey => Instance.NewDataKey;
    public static int LifeTime => Player.LifeTime;
    public static IReadOnlyList<DateTime> ActiveDaysHistory => Player.ActiveDaysHistory;
    public static DateTime LastSaveTime => Player.LastSaveTime;

    public static string? Name
    {
        get => Player.Name;
        set
        {
            Player.Name = value;
            Instance.Save();
            NameChanged.Raise(value);
        }
    }

    /// <summary>The level whose rewards have been paid. The likes may already have reached a higher one.</summary>
    public static int Level => Math.Max(1, Player.Level);

    /// <summary>The progress from the present level to the next one, from 0 to 1.</summary>
    public static float LevelProgress
    {
        get
        {
            var levels = GameConfig.LevelsConfig.Levels;
            if (Level >= levels.Length)
                return 1;
            var (from, to) = (levels[Level - 1].RequiredLikes, levels[Level].RequiredLikes);
            return Likes >= to ? 1 : Likes <= from ? 0 : (float)(Likes - from) / (to - from);
        }
    }

    private static PlayerData Player => Instance.Data;

    public static void Init()
    {
        CountDay(Clock.Now.Date);
        if (Player.Level >= 1)
            return;
        SetUpNewProfile();
        SkinManager.InitFirstSession();
    }

    /// <summary>Returns the level that the likes have reached.</summary>
    public static int CalculateCurrentLevel()
    {
        var levels = GameConfig.LevelsConfig.Levels;
        var level = 0;
        while (level < levels.Length && Likes >= levels[level].RequiredLikes)
            level++;
        return level;
    }

    public static void SetLevel(int level)
    {
        Player.Level = level;
        Instance.Save();
    }

    /// <summary>Adds the likes for a new look. It adds nothing for one that is owned, so it must be called before the purchase is recorded.</summary>
    public static void AddLikes(BaseSkinItemData skin)
    {
        if (!SkinDataManager.IsSkinPurchased(skin.Category, skin.Skin))
            Likes += skin.LikesReward;
    }

    /// <summary>Adds the likes for new furniture. It adds nothing for furniture that is owned, so it must be called before the purchase is
    /// recorded.</summary>
    public static void AddLikes(Room room, string tag, int tierIndex, int likes)
    {
        if (!HouseDataManager.IsFurniturePurchased(room, tag, tierIndex))
            Likes += likes;
    }

    protected override void WriteDataStorage()
    {
        Data.LastSaveTime = Clock.Now;
        base.WriteDataStorage();
    }

    private static void CountDay(DateTime today)
    {
        if (Player.LastSessionDate == today)
            return;
        Player.LastSessionDate = today;
        Player.LifeTime++;
        if (Player.ActiveDaysHistory.Count >= RememberedDays)
            Player.ActiveDaysHistory.RemoveAt(0);
        Player.ActiveDaysHistory.Add(today);
        Instance.Save();
    }

    private static void SetUpNewProfile()
    {
        Player.Level = 1;
        Set(ConstantsConfig.InitialGemsAmount, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
        Set(ConstantsConfig.InitialBucksAmount, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        // If the board has been played, this record is new only because its file was damaged, and the energy stays as it is.
        if (MainEnergy.DataManager.UniqueParentsCount() == 0)
            MainEnergy.SetInitialEnergy();
        MainTopBar.CatchUp(Currency.Energy, CurrencyBarUpdateType.ApplyInstantly);
        Instance.Save();
    }
}
