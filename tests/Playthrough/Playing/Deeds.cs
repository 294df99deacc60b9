namespace Lumora.Playthrough;

/// <summary>The kinds of actions that the diary counts.</summary>
public static class Deeds
{
    public const string Button = "button", Select = "selection", Produce = "tap on a generator", Merge = "merge", Deliver = "order", Place = "gift placed", Sell = "sale";
    public const string Outfit = "outfit of an episode", Choice = "right answer", WrongChoice = "wrong answer";
    public const string Film = "trend filmed", WrongFilm = "wrong trend filmed";
    public const string Clear = "thing cleared away", Furnish = "piece of furniture", Restyle = "piece in another style", OpenArea = "area of the board", Carry = "thing carried";
    public const string Store = "token stored", TakeOut = "token taken out", StorageCell = "storage cell bought";
    public const string FeedEater = "meal of the espresso machine", Ransom = "ransom given", Sweep = "tap on waste", Thaw = "tap on ice";
    public const string OpenChest = "chest started", Unpack = "thing out of a chest", UnpackBox = "thing out of a box", Collect = "currency collected", Toast = "tap on a toaster", Throw = "ball thrown";
    public const string Pick = "pick from a box";
    public const string BubbleSeen = "sight of a bubble", OpenBubble = "bubble opened";
    public const string Lesson = "step of a lesson";
    public const string Level = "new level", Refill = "refill";
    public const string SmallOffer = "small offer bought";
    public const string FreePack = "free pack", FreeToken = "free token from the shop", SaleToken = "token from the sale";
    public const string Purchase = "purchase", Video = "video";
    public const string Join = "pieces joined", Recycle = "thing recycled", TakeRolled = "thing out of the recycler";
    public const string BuyPack = "pack for gems", BuyToken = "thing for gems", Letter = "letter opened", Restore = "game taken from the cloud";
    public const string DailyGift = "daily gift taken", ChallengeReward = "challenge reward taken", ChallengeSeen = "challenge looked at";
    public const string BakeOffPrize = "prize of the bake-off", ButterflyPrize = "prize of the butterflies' table", CupPrize = "prize of the cup", CupTrade = "cups bought";
    public const string MarathonGift = "gift of the marathon", WelcomeGift = "gift for coming back";
    public const string ClubReward = "reward of the club", ClubLevel = "level of the club bought", ClubEnd = "rewards of a season's end";
    public const string BuyLook = "look", Find = "find taken from the album";
    public const string Story = "story started", Skip = "skip";
    public const string NoContent = "notice that content is missing";
    public const string Miss = "action without effect", BoardSeen = "sight of the board";

    /// <summary>The kinds of waits, which the diary counts in seconds.</summary>
    public const string NoEnergy = "wait for energy", NoCharges = "wait for a generator", NoOrder = "wait for an order";
}
