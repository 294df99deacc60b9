/*
 * Opens the shop with its categories unlocked, pictures them in turn, and takes the free things on
 * the way. In play, a call makes one move: something free if there is any, else a token that an
 * order lacks, else leaving. TakeWhatIsFree and BuyForAnOrder pick the thing and return null when
 * they find none; both hand it to Take, which opens the right tab, scrolls to the button and taps
 * it. Disorder compares the open tab and its cards with the saved sale.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>The shop. The player opens it for its badge, takes all that is free, and with gems to spare also buys what an order lacks.</summary>
public sealed class ShopScreen : KnownScreen<ShopPopup>
{
    /// <summary>How many times the price of a thing the player must have in gems, beside what a refill of energy costs.</summary>
    private const int Plenty = 10;

    /// <summary>
    /// The button must be shown and active as well as badged, because Enter follows it.
    /// </summary>
    public static bool IsWanted => MainTopBar.ShopButton is { IsShown: true, Object.Active: true } && ItemNotificationManager.Shop.Amount > 0 && !SensiblePlayer.IsHeldUp;

    private static GameContainer Board => GameService.CurrentGameContainer;

    public static Task Enter(SensiblePlayer she) => she.Follow(MainTopBar.ShopButton);

    public static void UnlockAll()
    {
        string[] features =
        [
            FeatureNames.InGameStore, FeatureNames.GemsShopCategory, FeatureNames.BucksShopCategory, FeatureNames.EnergyShopCategory,
            FeatureNames.BoostersShopCategory, FeatureNames.TokenSaleShopCategory, FeatureNames.BundlesShopCategory,
        ];
        Array.ForEach(features, static feature => FeaturesUnlockDataManager.UnlockFeature(feature));
    }

    public override async Task Show(Tour tour)
    {
        // The categories must be unlocked before the shop opens, as the pictures below scroll to
        // them.
        UnlockAll();
        await BasePage.GetPage<MainPage>()!.ShowMainTopBar();
        await Enter(tour.She);
        await tour.Picture<ShopPopup>();

        var shop = BasePopup.Get<ShopPopup>()!;
        shop.ScrollTo(ShopCategoryType.Bundles, withAnimation: true, ListView.AnchorPosition.StartListArea);
        await tour.Picture<ShopPopup>("bundles");
        shop.ScrollTo(ShopCategoryType.Energy, withAnimation: true, ListView.AnchorPosition.StartListArea);
        await tour.Picture<ShopPopup>("energy");
        // The search starts afresh after each move and ends at null. A taken thing must therefore
        // stop counting as free, or it would be found again.
        while (TakeWhatIsFree(tour.She, shop) is { } move)
            await move;
        await tour.Picture<ShopPopup>("taken", rest: 2);
        shop.ScrollTo(ShopCategoryType.Bucks, withAnimation: true, ListView.AnchorPosition.StartListArea);
        await tour.Picture<ShopPopup>("bucks");
        shop.ScrollTo(ShopCategoryType.Tokens, withAnimation: true, ListView.AnchorPosition.StartListArea);
        await tour.Picture<ShopPopup>("sale");
    }

    public override IEnumerable<string> Disorder()
    {
        var shop = BasePopup.Get<ShopPopup>()!;
        if (shop.AllBelow<ShopListView>(inactive: false).Count > 1)
            yield return "two tabs of the shop are open";
        // Without a category of tokens there are no cards to compare, and the check ends here.
        if (shop.GetCategory<TokensShopCategoryView>()?.Items.ToList() is not { } cards)
            yield break;
        // The record is read as it is, because the manager renews an old sale when it is asked for it.
        if (cards.Exists(static card => !ShopDataManager.TokensCategorySaveData[Board.Id].SlotDatas.Contains(card.Data)))
            yield return "the cards differ from the sale";
        if (cards.Find(static card => card.Scale.X != 1) is { } small)
            yield return $"the card of {small.Type}:{small.Level} has the size {small.Scale.X}";
    }

    protected override Task Play(SensiblePlayer she, ShopPopup view)
    {
        if (SensiblePlayer.IsHeldUp)
            return Wait.RealSeconds(0.3, Game.Running);
        // The operands run from left to right, and a later one is not started unless those before
        // it gave null, so a call never begins two moves.
        return TakeWhatIsFree(she, view) ?? BuyForAnOrder(she, view) ?? she.Leave(view);
    }

    /// <summary>
    /// Looks for a free currency pack first, and for a free, unsold token card after that. The
    /// returned task is already running.
    /// </summary>
    private static Task? TakeWhatIsFree(SensiblePlayer she, ShopPopup shop)
    {
        // The next day's packs may be here: the pause after a video can outlast midnight, and the time zone may have changed with the shop open.
        if (shop.AllBelow<FreeCurrencyPackPanel>().Find(static pack => pack.FreePackController is { IsFreeAvailable: true } && pack.Button.Object.ActiveSelf) is { FreePackController: { } free } panel)
            return Take(she, shop, Deeds.FreePack, free.Product.Id, panel.Button, () => !free.IsFreeAvailable);
        return shop.AllBelow<SpecialTokensShopCategoryView>().SelectMany(static category => category.Items).FirstOrDefault(static card => card is { Data.IsFree: true, IsSold: false }) is { } gift
            ? Take(she, shop, Deeds.FreeToken, $"{gift.Type}:{gift.Level}", gift.Button, () => gift.IsSold) : null;
    }

    private static Task? BuyForAnOrder(SensiblePlayer she, ShopPopup shop)
    {
        var targets = Board.TaskGenerationSystem.DataManager.GetTargets().ToList();
        // What the orders ask for, less what is already there to fulfil them.
        var lacking = targets.Except(targets.FindCompletedItems()).ToList();
        // The card must be unbought, match a lacking target in both type and level, and not be of
        // a type that waits among the rewards. The gems must cover ten times the price and the
        // first refill of energy: with a price of 20 and a refill of 10, the player needs 210.
        var card = shop.GetCategory<TokensShopCategoryView>()?.Items.FirstOrDefault(card => card.Data.PurchasedCount == 0 && lacking.Exists(target => target.Equals(card.Type, card.Level))
            && !Board.TaskRewardsDataManager.Rewards.Any(gift => gift.TokenType == card.Type) && PlayerDataManager.Gems >= Plenty * card.Price + ConstantsConfig.EnergyPurchasePrices[0]);
        return card == null ? null : Take(she, shop, Deeds.SaleToken, $"{card.Type}:{card.Level}", card.Button, () => card.Data.PurchasedCount > 0);
    }

    /// <summary>
    /// The button must lie in one of the shop's lists, or First throws. The deed counts as done
    /// when isTaken turns true, so the caller has to pass a condition that the purchase itself
    /// changes.
    /// </summary>
    public static async Task Take(SensiblePlayer she, ShopPopup shop, string deed, string what, BaseButton button, Func<bool> isTaken)
    {
        await SensiblePlayer.Await("The shop takes no touches", static () => !SensiblePlayer.IsHeldUp);
        var list = shop.AllBelow<ShopListView>().First(list => list.AllBelow<BaseButton>().Contains(button));
        // The list may belong to a closed tab. Its tab is the one whose content is the list's
        // parent, and it has to be opened before anything can be scrolled.
        if (!list.Object.Active)
        {
            var tab = shop.AllBelow<ShopTab>().First(tab => tab.Content.Object == list.Object.Parent);
            await she.Do(Deeds.Button, tab.Name, 1, () => she.Tap(tab), () => list.Object.Active);
        }
        // Gives up without a purchase if the shop is no longer faced or the tab did not open.
        if (SensiblePlayer.Facing != shop || !list.Object.Active)
            return;
        await she.ScrollTo(button, list);
        // A tap on a list that still moves could miss the button.
        await SensiblePlayer.Await("The shop's list does not come to rest", () => list.Velocity < 1 || list.LimitReached);
        await she.Do(deed, what, 1, () => she.Tap(button), isTaken);
    }
}
