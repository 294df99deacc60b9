/*
 * Opens the shop in three ways, with its usual tabs, with the chests alone, and with the energy of
 * an event, and checks what is paid. The buttons call TrialShop to prepare and open each variant,
 * and Play buys something and watches the gems. ShopTester sets up the common start and is also
 * used by GiftsScene, so a change to it affects both scenes.
 */
using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>The shop with all its categories, the one of an event's board, and the chests that no tab shows.</summary>
public sealed class ShopScene : TestScene
{
    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Shop");
        await TrialShop.Settle();
        await player.TapAndWait(await Part("Take"));
        Expect(PlayerDataManager.Gems > 200, "the free gems are paid");
        foreach (var tab in (string[])["EnergyTab", "SaleTab"])
            await player.TapAndWait(await Part(tab));
        // The shop is closed first, because the next button is on the page below it.
        await Popup.CloseAllAsync();

        await player.Tap("Do Chests");
        // Read just before the purchase, since the free gems have changed the balance by now.
        var gems = PlayerDataManager.Gems;
        await player.TapAndWait(Scene.FindFirst<LootBoxShopItem>()!.Button);
        Expect(PlayerDataManager.Gems == gems - 20, "a chest is bought");

        await player.Tap("Do Picnic");
        await TrialShop.Settle();
        Expect(TrialShop.Shop.GetCategory(ShopCategoryType.EventEnergy) is { Object.Active: true }, "the event's energy is on show");

        // Waits until the named object is seen and returns its Element, which is what gets tapped.
        async Task<Component> Part(string name) => (await player.See(name)).Get<Element>()!;
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(ShopTester)).Add<ShopTester>();
        AddButton("Shop", new(0, 7, -5), static () => TrialShop.Open().Forget());
        AddButton("Chests", new(0, 4.5f, -5), static () =>
        {
            // The chests of an earlier press go back to the pool before new ones are shown, so
            // they do not pile up.
            ShopPool.Release(Scene.FindFirst<LootBoxesShopCategoryView>());
            TrialShop.ShowLootBoxes();
        });
        AddButton("Picnic", new(0, 2, -5), static () =>
        {
            // The event's energy is put on sale before the shop opens at that category.
            TrialShop.SellEventEnergy();
            TrialShop.Open(ShopCategoryType.EventEnergy).Forget();
        });
    }
}

public sealed class ShopTester : ShortStart
{
    protected override void Begin()
    {
        TrialShop.Unlock();
        TrialAds.SwitchOn();
        PlayerDataManager.Set(200, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
        // Opened last, because the scenes take this page as the sign that everything above is
        // done.
        TransitionManager.OpenPage<EmptyPage>();
    }
}
