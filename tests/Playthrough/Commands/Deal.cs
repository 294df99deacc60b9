using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>Something that is paid and given as a whole. The player seeks it out from any save, and kills are aimed into it: afterwards either all of
/// it is there or nothing.</summary>
/// <param name="SealedBy">The actions that complete the deal.</param>
/// <param name="Days">The most days after the save on which the player comes back for the deal.</param>
/// <param name="Next">The player's next move towards the deal, on the view that is open. If null, the player goes on as usual and gets there
/// anyway.</param>
public sealed record Deal(string Name, string[] SealedBy, int Days = 0, Func<SensiblePlayer, View, Task?>? Next = null)
{
    private const double LongestWay = 240;

    /// <summary>Goods that an earlier kill has turned into a letter.</summary>
    public static Deal Letter { get; } = new("letter", [Deeds.Letter]);

    /// <summary>A game from the server that replaces an older one.</summary>
    public static Deal Restore { get; } = new("restore", [Deeds.Restore], Next: static (she, view) => view is not CloudSavePopup ? null
        : she.Do(Deeds.Restore, "", 1, () => she.Hand.Tap("Take"), static () => Application.IsQuitAsked));

    /// <summary>The news of how an event has ended. It may wait behind gifts and new events, and after two popups until the player has played for a
    /// moment.</summary>
    public static Deal NewsAtHome { get; } = new("news at home", [], Next: static (she, view) =>
        view is MergePage board && !SensiblePlayer.IsHeldUp && Clock.RealTime % 40 > 30 ? she.Follow(board.HomeButton) : null);

    public static IReadOnlyList<Deal> All { get; } =
    [
        Letter, Restore,
        Purchase("pack of gems", static (she, shop) => BuyPack(she, shop, Currency.Gems, static () => SensiblePlayer.OpenSdkScreen != null)),
        new("pack of bucks", [Deeds.BuyPack], Next: InShop(static (she, shop) =>
        {
            var bucks = PlayerDataManager.Bucks;
            return BuyPack(she, shop, Currency.Bucks, () => PlayerDataManager.Bucks > bucks);
        })),
        Purchase("bundle", static (she, shop) => shop.AllBelow<BundleShopItem>().MinBy(card => she.TasteFor(card.Product.Id)) is { } card
            ? ShopScreen.Take(she, shop, Deeds.Button, card.Product.Id, card.Button, static () => SensiblePlayer.OpenSdkScreen != null) : null),
        new("refill in the shop", [Deeds.BuyPack], Next: InShop(static (she, shop) =>
        {
            var energy = PlayerDataManager.GetQuantity(Currency.Energy);
            return BuyPack(she, shop, Currency.Energy, () => PlayerDataManager.GetQuantity(Currency.Energy) > energy + 10);
        })),
        new("thing for gems", [Deeds.BuyToken], Next: InShop(static (she, shop) =>
        {
            var gems = PlayerDataManager.Gems;
            return shop.AllBelow<TokenCard>().Where(card => card.Object.ActiveSelf && card is TokenShopItem { Data.IsSold: false } or LimitedTokenShopItem { IsSold: false, Data.IsAd: false }
                    && card is { Price: > 0, Currency: Currency.Gems } && card.Price <= gems).MinBy(card => she.TasteFor($"{card.Type}:{card.Level}")) is { } card
                ? ShopScreen.Take(she, shop, Deeds.BuyToken, $"{card.Type}:{card.Level}", card.Button, () => PlayerDataManager.Gems < gems) : null;
        })),
        new("offer", [Deeds.Purchase], Days: 3, Next: static (she, view) => view switch
        {
            SpecialOfferPopup { CurrentCard.PurchaseButton: { } button } => AskStore(she, button),
            BasePage when !SensiblePlayer.IsHeldUp && MainTopBar.OffersList.Buttons.FirstOrDefault() is { Object.Active: true } button => she.Follow(button),
            _ => null,
        }),
        new("bank", [Deeds.Purchase], Next: static (she, view) => view switch
        {
            PiggyBankPopup popup when PiggyBankManager.GetCurrentProduct() is not null => AskStore(she, popup.Button),
            MainPage home when PiggyBankManager.GetCurrentProduct() is not null => InColumn<PiggyBankButton>(she, home),
            _ => null,
        }),
        new("gift of the marathon", [Deeds.MarathonGift, Deeds.Purchase], Days: 7, Next: static (she, view) => view switch
        {
            GiftMarathonPopup { Cards: [{ IsActivated: true, Gift: GiftProduct } card, ..] } => AskStore(she, card.PurchaseButton),
            MainPage home when GiftMarathonDataManager.InProgress => InColumn<GiftMarathonButton>(she, home),
            _ => null,
        }),
        new("gold ticket", [Deeds.Purchase], Days: 3, Next: static (she, view) => view switch
        {
            BattlePassPurchaseMessageBox box => AskStore(she, she.TasteFor("stall") % 2 == 0 ? box.BuyTicketButton : box.BuyCoolTicketButton),
            BattlePassPopup club when !BattlePassDataManager.IsTicketPurchased && !SensiblePlayer.IsHeldUp => she.Follow(club.ActivateButton),
            MainPage home when !BattlePassDataManager.IsTicketPurchased => InColumn<BattlePassButton>(she, home),
            _ => null,
        }),
        new("level of the club", [Deeds.ClubLevel], Days: 3, Next: static (she, view) => view switch
        {
            BattlePassPopup { LevelPurchaseView: { Object.Active: true } sale } when !SensiblePlayer.IsHeldUp && sale.Price <= PlayerDataManager.Gems => BuyLevel(she, sale),
            MainPage home => InColumn<BattlePassButton>(she, home),
            _ => null,
        }),
        new("reward of the club", [Deeds.ClubReward], Days: 3),
        new("butterfly ticket", [Deeds.Purchase], Days: 7, Next: static (she, view) => view switch
        {
            MergeCatchEventTrophyRoadPopup { BuyTicketButton: { } button } => AskStore(she, button),
            MergePage when !SensiblePlayer.IsHeldUp && TrophyRoadWidget.Element is { } widget && !MergeCatchEventManager.HasGoldenTicket => she.Follow(widget.Button),
            _ => null,
        }),
        new("refill", [Deeds.Refill], Next: static (she, view) => view switch
        {
            MoreEnergyPopup popup when GameService.CurrentGameContainer.MergeDataManager.EnergyController.EnergyPurchasePrice <= PlayerDataManager.Gems =>
                she.Do(Deeds.Refill, "", 1, () => she.Tap(popup.FullButton), () => SensiblePlayer.Facing != popup),
            MergePage when !SensiblePlayer.IsHeldUp => she.Follow(MainTopBar.EnergyBar),
            _ => null,
        }),
        new("storage cell", [Deeds.StorageCell], Next: static (she, view) => view switch
        {
            StoragePopup popup when popup.Cells.FirstOrDefault(static cell => cell is { IsOpened: false, IsAds: false } && PlayerDataManager.IsEnough(cell.Price)) is { } closed => BuyCell(she, closed),
            MergePage when !SensiblePlayer.IsHeldUp && GameService.CurrentGameContainer.GameController?.GetMechanics<StorageMechanics>()?.Storage is { } storage => she.Follow(storage),
            _ => null,
        }),
        new("daily gift", [Deeds.DailyGift], Days: 2) { IsDaily = true, Postponed = "waiting" },
        new("gift for coming back", [Deeds.WelcomeGift], Days: 9) { IsDaily = true },
        new("free pack", [Deeds.FreePack, Deeds.FreeToken], Days: 1) { IsDaily = true },
        new("find in the album", [Deeds.Find], Next: static (she, view) => !CollectionsScreen.IsWanted || SensiblePlayer.IsHeldUp ? null : view switch
        {
            MainPage home => MainScreen.FollowBadge(she, home, home.CollectionButton),
            MergePage board => she.Follow(board.HomeButton),
            _ => null,
        }),
        new("challenge", [Deeds.ChallengeReward]) { IsRare = true },
        new("small offer", [Deeds.SmallOffer]) { IsRare = true, IsDrawn = true },
        new("ball", [Deeds.Throw]) { IsRare = true },
        new("trend", [Deeds.Film]) { IsRare = true, Aftermath = 14 },
        new("cups for bucks", [Deeds.CupTrade], Next: static (she, view) => view switch
        {
            ChampionsCupEventCupsExchangePopup trade when !SensiblePlayer.IsHeldUp && PlayerDataManager.IsEnough(ChampionsCupEventCupsExchangePopup.CurrentLot.CurrencyAmount, ChampionsCupEventCupsExchangePopup.CurrentLot.Currency) => BuyCups(she, trade),
            ChampionsCupEventLeaderboardPopup table when !SensiblePlayer.IsHeldUp && ChampionsCupEventManager.IsRunning => she.Follow(table.TradeButton),
            MainPage home when !SensiblePlayer.IsHeldUp && ChampionsCupEventManager.IsRunning && home.EventsPanel.AllBelow<ChampionsCupEventButton>() is [var cup, ..] => she.Follow(cup),
            _ => null,
        }),
        new(Deeds.CupPrize, [Deeds.CupPrize]) { IsRare = true },
        new(Deeds.ButterflyPrize, [Deeds.ButterflyPrize]) { IsRare = true },
        new(Deeds.BakeOffPrize, [Deeds.BakeOffPrize]) { IsRare = true },
        // A player who plays until the end has taken everything, so it begins just before the club's payment.
        new(Deeds.ClubEnd, [Deeds.ClubEnd], Days: 31, Next: static (she, view) => BattlePassDataManager.ShowEndPopup ? NewsAtHome.Next!(she, view) : null) { Before = "payment of the club" },
        // An event that ends during play takes its lesson along, which then counts as learned.
        .. KnownEvent.All.SelectMany(static known => new Deal[] { new($"start of the {known.Name}", []) { Turn = (known, true) }, new($"end of the {known.Name}", []) { Turn = (known, false), Postponed = Belongings.Lessons } }),
    ];

    /// <summary>The payment of an event. On the main board it comes by itself. On any other the player must go there.</summary>
    public static Deal PaymentOf(KnownEvent known) => new(known.Payment, [], Next: known is KnownPicnic ? PicnicPlay.GoWhereItPays : null);

    /// <summary>Goes for the deal, and then waits for all that comes of it.</summary>
    /// <param name="ready">Called just before the action that completes the deal, and again when that action has missed.</param>
    /// <returns>Whether the deal was available.</returns>
    public async Task<bool> Make(SensiblePlayer she, Action ready)
    {
        if (Turn is var (known, isStart))
            return await AwaitTurn(she, known, isStart, ready);
        var isSealed = false;
        she.Spending = new(she) { Deal = this };
        she.Acting += isActing =>
        {
            if (!isActing && she.HasMissed)
                isSealed = false;
            if (!isActing || isSealed || BaseDataManager.RestrictSave || !SealedBy.Contains(she.Doing))
                return;
            isSealed = true;
            ready();
        };
        await she.PlayUntil(() => isSealed || Clock.RealTime > LongestWay);
        await Wait.RealSeconds(isSealed ? Aftermath : 0, Game.Running);
        return isSealed;
    }

    /// <summary>The event that this deal waits for, and whether it begins or ends. Only the clock brings this about.</summary>
    public (KnownEvent Event, bool IsStart)? Turn { get; private init; }

    /// <summary>Whether the deal comes up seldom. A play saves the game just before it.</summary>
    public bool IsRare { get; private init; }

    /// <summary>The kind of saves from which the way to the deal is short, in place of the evenings.</summary>
    public string? Before { get; private init; }

    public List<SavedDay> StartsIn(string saves, List<SavedDay> evenings) => (Before ?? (IsRare ? Name : null)) is { } kind ? SavedDay.All(saves, kind) : evenings;

    /// <summary>The time until all that comes of the deal is saved, in seconds.</summary>
    public double Aftermath { get; private init; } = 5;

    /// <summary>How the lines begin that a kill may put off until the next time: a reward of the month comes after the day's, and each popup pays
    /// one.</summary>
    public string? Postponed { get; private init; }

    /// <summary>Whether each launch draws the deal anew. After a kill the player may find another one, which takes and gives something
    /// else.</summary>
    public bool IsDrawn { get; private init; }

    /// <summary>Whether the deal can be had once a day.</summary>
    public bool IsDaily { get; private init; }

    /// <summary>Whether the deal can be repeated at once, on the same terms.</summary>
    public bool IsEndless { get; private init; }

    /// <summary>Sets the clock to shortly before the event begins or ends. The player plays on until then, except in a process to be killed, which
    /// must do the same each time.</summary>
    private async Task<bool> AwaitTurn(SensiblePlayer she, KnownEvent known, bool isStart, Action ready)
    {
        const double MostPlay = 30;
        await SensiblePlayer.LookAround();
        if (known.IsOn() == isStart || known.Left() is not { Ticks: > 0 } left)
            return false;
        // A countdown tells whole seconds, and all events begin and end on a full minute.
        var turn = (Clock.UtcNow + left).AddSeconds(30);
        turn = turn.AddTicks(-(turn.Ticks % TimeSpan.TicksPerMinute));
        if (turn - Clock.UtcNow > TimeSpan.FromSeconds(MostPlay))
            Player.SetDate(turn.AddSeconds(-MostPlay));
        if (!Victim.IsThisProcess)
            await she.PlayUntil(() => turn - Clock.UtcNow < TimeSpan.FromSeconds(MostPlay * she.Whim));
        // The player may have been busy for longer, as when a look lies at the end of a long list.
        if (Clock.UtcNow > turn)
            return false;
        await Wait.Until(() => turn - Clock.UtcNow < TimeSpan.FromSeconds(0.15), Game.Running);
        ready();
        await Wait.RealSeconds(Aftermath, Game.Running);
        // A run that the player has closed still counts until its end, and the next one has yet to come.
        return !isStart || known.IsOn() || known.Left() is not { Ticks: > 0 };
    }

    private static Deal Purchase(string name, Func<SensiblePlayer, ShopPopup, Task?> buy) => new(name, [Deeds.Purchase], Next: InShop(buy)) { IsEndless = true };

    private static Func<SensiblePlayer, View, Task?> InShop(Func<SensiblePlayer, ShopPopup, Task?> buy) => (she, view) => view switch
    {
        ShopPopup shop when !SensiblePlayer.IsHeldUp => buy(she, shop),
        BasePage when !SensiblePlayer.IsHeldUp && MainTopBar.ShopButton is { IsShown: true, Object.Active: true } => ShopScreen.Enter(she),
        _ => null,
    };

    private static Task? BuyPack(SensiblePlayer she, ShopPopup shop, Currency currency, Func<bool> isTaken) =>
        shop.AllBelow<CurrencyShopItem>().Where(card => card.Object.ActiveSelf && card.Product is not (null or FreePackProduct) && card.Product.Currency == currency
            && CurrencyPackPanel.GetGemsPrice(card.Product).GetValueOrDefault() <= PlayerDataManager.Gems).MinBy(card => she.TasteFor(card.Product!.Id)) is { } card
            ? ShopScreen.Take(she, shop, currency == Currency.Gems ? Deeds.Button : Deeds.BuyPack, card.Product!.Id, card.Panel.Button, isTaken) : null;

    private static Task AskStore(SensiblePlayer she, Component button) => SensiblePlayer.IsHeldUp ? Wait.RealSeconds(0.3, Game.Running)
        : she.Do(Deeds.Button, button.Name, 1, () => she.Tap(button), static () => SensiblePlayer.OpenSdkScreen != null);

    private static Task? InColumn<T>(SensiblePlayer she, MainPage home) where T : OfferButton =>
        SensiblePlayer.IsHeldUp ? null : home.OffersPanel.Buttons.OfType<T>().FirstOrDefault() is { } button ? she.Follow(button) : null;

    private static Task BuyCups(SensiblePlayer she, ChampionsCupEventCupsExchangePopup trade)
    {
        var lots = ChampionsCupEventDataManager.BoughtCupLots;
        return she.Do(Deeds.CupTrade, "", 1, () => she.Tap(trade.TradeButton), () => ChampionsCupEventDataManager.BoughtCupLots > lots);
    }

    private static Task BuyLevel(SensiblePlayer she, LevelPurchaseView sale)
    {
        var level = BattlePassDataManager.GetReachedLevel();
        return she.Do(Deeds.ClubLevel, $"{level + 2}", 1, () => she.Tap(sale.Button), () => BattlePassDataManager.GetReachedLevel() > level);
    }

    private static Task BuyCell(SensiblePlayer she, StorageCell closed)
    {
        var (board, cells) = (GameService.CurrentGameContainer.MergeDataManager, GameService.CurrentGameContainer.MergeDataManager.StorageCellsCount);
        return she.Do(Deeds.StorageCell, "", 1, () => she.Tap(closed), () => board.StorageCellsCount > cells);
    }
}
