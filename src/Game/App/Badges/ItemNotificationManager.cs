using Lumora.Heroine;

namespace Lumora;

/// <summary>Holds the counters behind all badges. Screens take theirs from here and never count themselves.</summary>
public static class ItemNotificationManager
{
    /// <summary>Whether new looks are marked with badges, on the main page and in the salon.</summary>
    public static bool NotificationsEnabled { get; set; }

    public static BaseItemNotification Salon { get; private set; } = null!;
    public static BaseItemNotification Wardrobe { get; private set; } = null!;
    public static BaseItemNotification Skins { get; private set; } = null!;
    public static BaseItemNotification TikTok { get; private set; } = null!;
    public static BaseItemNotification Chat { get; private set; } = null!;
    /// <summary>The badge of the button to the house: 1 while the player can pay for the next job, searching from the room on show.</summary>
    public static BaseItemNotification Room { get; private set; } = null!;
    public static BaseItemNotification CurrentRoom { get; private set; } = null!;
    public static BaseItemNotification Collections { get; private set; } = null!;
    public static BaseItemNotification Home { get; private set; } = null!;
    /// <summary>The badge of the home button on the room's page: all that waits at home except jobs in the house.</summary>
    public static BaseItemNotification HomeFromRoom { get; private set; } = null!;
    /// <summary>The badge of the home button on the phone's page: all that waits at home except stories.</summary>
    public static BaseItemNotification HomeFromChat { get; private set; } = null!;
    public static BaseItemNotification Shop { get; private set; } = null!;
    public static BaseItemNotification Missions { get; private set; } = null!;
    public static BaseItemNotification FreeTokenSale { get; private set; } = null!;

    /// <summary>Creates the counters. Those that are added up come before their sums, which would miss their first value.</summary>
    public static void Init()
    {
        Salon = new SkinCategoryItemNotification(SkinCategory.Hair, SkinCategory.Lumora, SkinCategory.Lips, SkinCategory.SkinTone).Init();
        Wardrobe = new SkinCategoryItemNotification(SkinCategory.Suit).Init();
        Skins = Sum(Salon, Wardrobe);
        TikTok = new TikTokItemNotification().Init();
        Chat = new ChatItemNotification().Init();
        Room = new DecorItemNotification(checkOnlyCurrent: false).Init();
        CurrentRoom = new DecorItemNotification(checkOnlyCurrent: true).Init();
        Collections = new CollectionsItemNotification().Init();
        HomeFromRoom = Sum(Chat, TikTok, Collections);
        Home = Sum(Chat, TikTok, Room, Collections);
        HomeFromChat = Sum(TikTok, Room, Collections);
        Shop = new ShopItemNotification().Init();
        Missions = new MissionsItemNotification().Init();
        FreeTokenSale = new FreeTokenSaleNotification().Init();
    }

    private static BaseItemNotification Sum(params BaseItemNotification[] members) => new ItemNotificationSet(members).Init();
}
