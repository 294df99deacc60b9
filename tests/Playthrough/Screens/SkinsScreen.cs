/*
 * Pictures the page of looks with one tried on, with the hair and with the skin, and in play buys
 * the look given by Wanted. Play does one stage per call: it opens the right tab, then widens the
 * filter until the look is listed, then selects and buys it. With content awaited or no look
 * wanted it goes home. Disorder compares the listed cards with what SkinManager says.
 */
using Lumora.Data;
using Lumora.Heroine;

namespace Lumora.Playthrough;

public sealed class SkinsScreen : KnownScreen<SkinsPage>
{
    /// <summary>The first look that the player would buy, or null. The house comes first, so a look may cost a quarter of the balance at
    /// most.</summary>
    public static SkinShopData? Wanted => !ConstantsConfig.IsDefaultFlow || !FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Look) ? null
        : SkinStorage.SkinStorages.SelectMany(static storage => storage.Items).Where(static item => item.LikesReward > 0).Select(SkinManager.ShopData)
            .FirstOrDefault(static look => look is { IsUnlocked: true, IsPurchased: false, IsAd: false } && (look.IsFree || 4 * look.Price <= PlayerDataManager.GetQuantity(look.Currency)));

    private static SkinShopPanel Panel => BasePage.GetPage<SkinsPage>()!.Panel;

    public override async Task Show(Tour tour)
    {
        TransitionManager.OpenPage<SkinsPage>();
        await tour.Picture<SkinsPage>();
        await tour.She.Tap(Panel.ListView.Placeholders.ElementAt(2));
        await tour.Picture<SkinsPage>("tried");
        await tour.She.Tap(Panel.TabButtons[1]);
        await tour.Picture<SkinsPage>("hair");
        await tour.She.Tap(Panel.LumoraButton[2]);
        await Wait.Seconds(1, Game.Running);
        await tour.She.Tap(Panel.ListView.Placeholders.ElementAt(2));
        await tour.Picture<SkinsPage>("skin");
    }

    public override IEnumerable<string> Disorder() => Panel.ListView.Placeholders.Select(static slot => slot.Data)
        .Where(static look => look.IsPurchased != SkinManager.IsSkinPurchased(look.Category, look.Skin) || look.IsCurrent != SkinManager.IsSkinSelected(look.Category, look.Skin))
        .Select(static look => $"the card of {look.Skin} differs from the save");

    protected override async Task Play(SensiblePlayer she, SkinsPage view)
    {
        var panel = view.Panel;
        // Wanted is worked out anew on each call, so a change of balance can end the search or
        // alter its goal. A look priced 100 needs a balance of at least 400.
        if (she.AwaitsContent || Wanted is not { } look)
        {
            await she.Follow(view.HomeButton);
            return;
        }
        // Suits lie under the Outfit tab and other categories under Lumora. The first button of
        // either group is the one that lists all its looks.
        var (tab, all) = look.Category == SkinCategory.Suit ? (SkinShopPanel.TabType.Outfit, panel.SuitButtons[0]) : (SkinShopPanel.TabType.Lumora, panel.LumoraButton[0]);
        // Each step ends when the panel reports the new state, and the next call goes on from
        // there. The look is searched for in the list only when the tab is right.
        if (panel.CurrentTab != tab)
            await she.Do(Deeds.Button, $"tab {tab}", 1, () => she.Tap(panel.TabButtons[tab == SkinShopPanel.TabType.Outfit ? 0 : 1]), () => panel.CurrentTab == tab);
        else if (panel.ListView.Placeholders.FirstOrDefault(slot => slot.Data.Skin == look.Skin) is not { } slot)
            await she.Do(Deeds.Button, "all looks", 1, () => she.Tap(all), () => panel.CurrentType == all.Type);
        else
        {
            await she.ScrollTo(slot, panel.ListView);
            // Selecting comes before buying. The slot's Element is read when the tap is made,
            // after the scroll has brought the slot into view.
            await she.Do(Deeds.Button, look.Skin, 1.5, () => she.Tap(slot), () => slot.IsSelected);
            await she.Do(Deeds.BuyLook, look.Skin, 2, () => she.Tap(slot.Element!.Button!), () => slot.Data.IsPurchased);
        }
    }
}
