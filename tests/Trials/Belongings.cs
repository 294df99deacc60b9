using System.Text.Json;
using Lumora.Data;
using Lumora.Events;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Trials;

/// <summary>What the player owns at one moment, and which file keeps each thing.</summary>
/// <param name="IsActing">Whether an action has begun, which may have been saved in whole or in part.</param>
public sealed record Belongings(DateTime Time, bool IsActing, List<Belongings.Item> Items)
{
    public const string Lessons = "lessons learned", Looks = "looks", StoryParts = "parts of stories seen", OpenRooms = "open rooms", Energy = "energy", Letters = "letters", Prizes = "prizes of all events";

    private static Belongings? _saved;

    /// <summary>What the orders on the board ask for.</summary>
    public List<string> Orders { get; init; } = [];

    /// <summary>What the disk holds while everything else waits for room there.</summary>
    public Belongings? Saved { get; init; }

    /// <summary>The most things that one action can take: an order takes three tokens at most.</summary>
    private const int MostAtStake = 3;

    /// <param name="Files">The files in which the thing is saved.</param>
    /// <param name="IsLasting">Whether no action lessens the amount.</param>
    /// <param name="IsMark">Whether this only marks what the player has taken. A new day may clear it.</param>
    public sealed record Item(string Name, long Amount, string[] Files, bool IsLasting = false, bool IsMark = false);

    public static bool IsReport(string line) => line.StartsWith('{');
    public static Belongings Parse(string report) => JsonSerializer.Deserialize<Belongings>(report)!;

    public static Belongings Read(bool isActing)
    {
        var now = ReadAll(isActing);
        return DataFolder.IsWaiting ? now with { Saved = _saved } : _saved = now;
    }

    private static Belongings ReadAll(bool isActing)
    {
        var main = GameService.MainGameContainer;
        var (board, gifts, orders) = (main.MergeDataManager, main.TaskRewardsDataManager, main.TaskGenerationSystem.DataManager);
        var tokens = board.FindAll(static token => token.Modifier is not (LockedTokenModifier or ObstacleTokenModifier or ObstacleWasteTokenModifier or DustBubbleTokenModifier));
        tokens.AddRange(board.GetTokens().Where(static token => token.Modifier is IceCubeTokenModifier));
        // An empty chest or box is about to vanish.
        tokens.RemoveAll(static token => token.Modifier is PowerupBoxTokenModifier { ChargesLeft: < 1 }
            || (token.Modifier is LootBoxTokenModifier { State: LootBoxTokenState.Opened } chest && chest.CurrentSpawnIndex >= chest.TokensToSpawn.Length));
        var all = tokens.Concat(board.StoredTokens).Select(static token => (token.Type, token.Level)).Concat(gifts.Rewards.Select(static gift => (Type: gift.TokenType, Level: gift.TokenLevel)));
        Currency[] currencies = [Currency.Bucks, Currency.Gems, Currency.Stars];
        // Goods that come by letter already belong to the player.
        var (purchases, owed) = (PurchaseDataManager.Instance.RelativeFilePath, PurchaseDataManager.Instance.Data.DeferredProducts.Values.SelectMany(static goods => goods).ToList());
        var waiting = gifts.Rewards.Select(static gift => (gift.TokenType, gift.TokenLevel, Amount: 1)).Concat(owed.SelectMany(static goods => goods.Slots).Select(static slot => (slot.TokenType, TokenLevel: slot.Level, slot.Amount)));
        var looks = SkinStorage.SkinStorages.SelectMany(static storage => storage.Items).Where(static look => SkinManager.IsSkinPurchased(look.Category, look.Skin)).ToList();
        var offered = PurchaseConfig.Products.OfType<OfferProduct>().SelectMany(static offer => offer.SkinSlots).Select(static slot => SkinManager.GetId(slot.Category, slot.Id)).ToHashSet();
        string[] wardrobe = [.. Enum.GetValues<SkinCategory>().Select(static category => SkinDataManager.GetSkinsDataManager(category).RelativeFilePath)];
        return new(Clock.UtcNow, isActing,
        [
            .. tokens.Select(token => new Item($"{token.Type}:{token.Level} at {token.I},{token.J}", 1, [board.RelativeFilePath], IsMark: IsLent(token.Type))),
            .. board.StoredTokens.CountBy(static token => $"stored {token.Type}:{token.Level}").Select(stored => new Item(stored.Key, stored.Value, [board.RelativeFilePath])),
            new("things in chests", tokens.Concat(board.StoredTokens).Select(static token => token.Modifier).OfType<LootBoxTokenModifier>()
                .Sum(static chest => chest.TokensToSpawn.Length - chest.CurrentSpawnIndex), [board.RelativeFilePath]),
            .. tokens.SelectMany(static token => token.AppliedBoosters).CountBy(static booster => $"applied {booster.Type}").Select(applied => new Item(applied.Key, applied.Value, [board.RelativeFilePath])),
            new("levels of the recycler", tokens.Sum(static token => (token.Modifier as RecyclerTokenModifier)?.Level ?? 0), [board.RelativeFilePath]),
            // Older saves have it by this name. A new run begins at nothing.
            new("points of the basketball event", SpawnThrowEventDataManager.CurrentProgress, [SpawnThrowEventDataManager.Instance.RelativeFilePath], IsMark: true),
            new("storage cells", board.StorageCellsCount, [board.RelativeFilePath], IsLasting: true),
            .. waiting.GroupBy(static gift => $"waiting {gift.TokenType}:{gift.TokenLevel}", static gift => gift.Amount).Select(gift => new Item(gift.Key, gift.Sum(), [gifts.RelativeFilePath, purchases])),
            .. all.Where(static token => TokenHelper.IsParent(token.Type) && !TokenHelper.IsDisposableParent(token.Type)).GroupBy(static token => token.Type, static token => 1L << token.Level - 1)
                .Select(pieces => new Item($"pieces of {pieces.Key}", pieces.Sum(), [board.RelativeFilePath, gifts.RelativeFilePath], IsLasting: !IsLent(pieces.Key) && !ConstantsConfig.IsLinearFlow, IsMark: IsLent(pieces.Key))),
            // In the flow with missions, a generator can be sold while there is a better one of its kind.
            .. all.Where(static token => TokenHelper.IsParent(token) && !TokenHelper.IsDisposableParent(token.Type)).GroupBy(static token => token.Type, static token => token.Level)
                .Select(levels => new Item($"best {levels.Key}", levels.Max(), [board.RelativeFilePath, gifts.RelativeFilePath], IsLasting: !IsLent(levels.Key), IsMark: IsLent(levels.Key))),
            .. currencies.Select(currency => new Item($"{currency}", PlayerDataManager.GetQuantity(currency) + Owed(owed, currency), [PlayerDataManager.Instance.RelativeFilePath, purchases])),
            .. NarrativeDataManager.Instance.Data.StoryData.SelectMany(static story => story.PurchasedSlices,
                static (story, slice) => new Item($"part {slice + 1} of {story.Id}", 1, [NarrativeDataManager.Instance.RelativeFilePath], IsLasting: true)),
            new("likes", PlayerDataManager.Likes, [PlayerDataManager.Instance.RelativeFilePath], IsLasting: true),
            // Offers give their looks without likes, and a story may give a free one so. Older saves have the item by this name.
            new("likes beside those of her looks", PlayerDataManager.Likes - looks.Where(look => !look.ShopConfig.IsFree && !offered.Contains(look.Skin)).Sum(static look => look.LikesReward), [PlayerDataManager.Instance.RelativeFilePath, .. wardrobe], IsLasting: true),
            new(Looks, looks.Count, wardrobe, IsLasting: true),
            new(Lessons, TutorialDataManager.Instance.Data.CompletedTutorialSteps.Count, [TutorialDataManager.Instance.RelativeFilePath], IsLasting: true),
            new(StoryParts, NarrativeDataManager.CompletedStoryCount, [NarrativeDataManager.Instance.RelativeFilePath], IsLasting: true),
            new(OpenRooms, RoomManager.RoomConfigs.Count(static config => config.Room.IsUnlocked()), [.. HouseDataManager.RoomDataManagers.Values.Select(static room => room.RelativeFilePath)], IsLasting: true),
            .. RoomManager.RoomConfigs.SelectMany(static config => InRoom(HouseDataManager.GetRoomDataManager(config.Room))),
            .. Enum.GetValues<SkinCategory>().Select(SkinDataManager.GetSkinsDataManager)
                .Select(static saved => new Item($"looks for {saved.Category}", saved.PurchasedSkins.Count, [saved.RelativeFilePath], IsLasting: true)),
            new("trend tickets", TikTokDataManager.Tickets.Count, [TikTokDataManager.Instance.RelativeFilePath]),
            new("trends found", TikTokDataManager.Instance.Data.PoolDatas.Values.Sum(static pool => pool.CompletedTicTokIds.Count), [TikTokDataManager.Instance.RelativeFilePath], IsLasting: true),
            new("gems in the bank", PiggyBankManager.CurrentProgress, [PiggyBankManager.Instance.RelativeFilePath]),
            new("gifts for coming back", WelcomeBackManager.Instance.Data.TriggerDays.Values.Sum(), [WelcomeBackManager.Instance.RelativeFilePath], IsLasting: true),
            new(Energy, board.EnergyAmount + Owed(owed, Currency.Energy), [board.RelativeFilePath, purchases]),
            new("orders delivered", orders.GetCompletedTasksCountOverall(), [orders.RelativeFilePath], IsLasting: true),
            new("purchases", PurchaseDataManager.PurchasesCount, [purchases], IsLasting: true),
            new("things in the album", CollectionsDataManager.SpawnedTokens.Values.Sum(static levels => levels.Count), [CollectionsDataManager.Instance.RelativeFilePath], IsLasting: true),
            .. KnownEvent.All.SelectMany(static known => known.Read()),
            new(Prizes, KnownEvent.AllPrizes, [], IsMark: true),
            .. ReadMarks(board.EnergyData),
        ])
        { Orders = orders.GetTasks().ConvertAll(static order => string.Join(" + ", order.Targets)) };
    }

    /// <summary>Whether the thing goes away with its event.</summary>
    private static bool IsLent(TokenType type) => type is TokenType.Basket or TokenType.BasketBall or BattlePassDataManager.TokenType;

    private static int Owed(List<PurchaseDataManager.DeferredProduct> goods, Currency currency) =>
        goods.SelectMany(static product => product.CurrencySlots).Where(slot => slot.Currency == currency).Sum(static slot => slot.Amount);

    private static IEnumerable<Item> ReadMarks(EnergyData energy)
    {
        var (shop, marathon) = (ShopDataManager.Instance.Data, GiftMarathonDataManager.Instance.Data);
        (string Name, long Amount)[] marks =
        [
            (Letters, PurchaseDataManager.Instance.Data.DeferredProducts.Values.Sum(static goods => goods.Count)),
            ("things from the sale", shop.PurchasedTokensCount),
            ("daily things from the shop", shop.PurchaseDatas.Values.Sum(static category => category.PurchasedAmount.Values.Sum())),
            ("last free pack", FreePacksManager.Instance.Data.FreePackDatas.Sum(static pack => (long)DateOnly.FromDateTime(pack.LastFreeOpenTime).DayNumber)),
            ("offers bought now", OfferManager.AvailableOffers.Sum(static offer => offer.PurchasedCount)),
            ("gifts of the marathon", marathon.GiftPurchasedCount.Values.Sum()),
            ("daily gifts", DailyRewardDataManager.CollectedWeekDays.Count),
            ("rewards of the challenge", DailyChallengeDataManager.IsRewardCollected ? 1 : 0),
            ("finds taken from the album", CollectionsDataManager.Instance.Data.CollectedTokenRewards.Values.Sum(static levels => levels.Count)),
            ("chains of the album", CollectionsDataManager.Instance.Data.CollectedTokenCollectionsRewards.Count),
            ("rooms of the album", CollectionsDataManager.Instance.Data.CollectedRoomRewards.Values.Sum(static tiers => tiers.Count)),
            ("gold ticket", BattlePassDataManager.IsTicketPurchased ? 1 : 0),
            ("cups bought", ChampionsCupEventDataManager.BoughtCupLots),
            ("butterfly ticket", MergeCatchEventDataManager.GoldenTicketBought ? 1 : 0),
            ("refills", energy.EnergyPurchaseStep),
            ("free refills", energy.FreeRecharges),
            ("end of ads", ShopDataManager.IsNoAdsPurchased ? 1 : 0),
        ];
        return marks.Select(static mark => new Item(mark.Name, mark.Amount, [], IsMark: true));
    }

    private static Item[] InRoom(RoomDataManager saved) =>
    [
        new($"tasks done in the {saved.Room}", saved.CompletedTasksCount, [saved.RelativeFilePath], IsLasting: true),
        new($"furniture of the {saved.Room}", HouseStorage.GetRenovationTaskIds(saved.Room).Sum(saved.GetOwnedFurnitureCount), [saved.RelativeFilePath], IsLasting: true),
        new($"rewards of the {saved.Room}", saved.Data.CollectedTasks.Count, [saved.RelativeFilePath], IsLasting: true),
    ];

    public long AmountOf(string name) => Items.Find(item => item.Name == name)?.Amount ?? 0;

    /// <summary>Only what the player must still have after any further play.</summary>
    public Belongings Lasting() => new(Time, IsActing: false, Items.FindAll(static item => item.IsLasting));

    /// <summary>The same belongings, with an action under way if a lesson has ended before the game was killed. A lesson's end saves whatever the
    /// lesson has taken, and may come between two actions.</summary>
    public Belongings BeforeKill(Belongings next) => this with { IsActing = IsActing || next.AmountOf(Lessons) > AmountOf(Lessons) };

    /// <summary>What the next launch lacks, if that is more than the action under way and the damaged file explain.</summary>
    public List<string> LostIn(Belongings next, string? damagedFile)
    {
        var amounts = next.Items.ToDictionary(static item => item.Name, static item => item.Amount);
        var lost = Items.FindAll(item => !item.IsMark && amounts.GetValueOrDefault(item.Name) < item.Amount && !item.Files.Contains(damagedFile));
        // Money may only have been spent on something that lasts. Likes do not count: they are saved in the same file.
        var isPaidInVain = damagedFile is null && lost.Find(static item => item.Name is "Bucks" or "Stars") is { } money && !next.Items.Exists(item =>
            item.IsLasting && item.Files[0] != money.Files[0] && item.Amount > AmountOf(item.Name));
        return IsActing && !isPaidInVain && lost.Count <= MostAtStake && !lost.Exists(static item => item.IsLasting) || Saved?.LostIn(next, damagedFile) is [] ? []
            : lost.ConvertAll(item => $"{item.Name} ({item.Amount}, now {amounts.GetValueOrDefault(item.Name)})");
    }
}
