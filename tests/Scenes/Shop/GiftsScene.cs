/*
 * Plays through the piggy bank, the welcome-back gift and the gift marathon on an empty page.
 * Build adds ShopTester, which sets 200 gems and opens that page, and three buttons that put the
 * data in the needed state through TrialGifts before a popup opens. Play takes them one after
 * another, and because its checks add up the gems, the order of the steps matters.
 */
using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>The bank, the gift marathon with its explanation, and the gift for coming back.</summary>
public sealed class GiftsScene : TestScene
{
    public override async Task Play(Player player)
    {
        // The page is the last thing ShopTester opens, so its arrival means that features and gems
        // are set.
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Bank");
        await TrialGifts.Opened<PiggyBankPopup>();
        await player.Tap("Buy");
        await TrialStore.Buy(player);
        await Closed();
        // 200 from ShopTester and the 260 that the Bank button put in.
        Expect(PlayerDataManager.Gems == 200 + 260, "the bank pays all that it holds");

        await player.Tap("Do Welcome");
        await TrialGifts.Opened<WelcomeBackPopup>();
        await player.Tap("Collect");
        await Closed();
        Expect(PlayerDataManager.Gems == 200 + 260 + 15, "the gift is paid");

        await player.Tap("Do Marathon");
        await TrialGifts.Opened<GiftMarathonTutorPopup>();
        // Confirming the explanation leads on to the marathon itself, which is awaited next.
        await player.Tap("GotIt");
        await TrialGifts.Opened<GiftMarathonPopup>();
        await TrialGifts.TakeGift(player);
        Expect(GiftMarathonDataManager.CurrentGiftIndex == 1, "the chain has moved on");

        // An empty popup stack marks the end of a step, and only then is the balance compared.
        static Task Closed() => Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(ShopTester)).Add<ShopTester>();
        AddButton("Bank", new(0, 7, -5), static () =>
        {
            // The bank is filled and unlocked before its popup opens.
            TrialGifts.FillBank(260);
            BasePopup.Open<PiggyBankPopup>(new PurchaseViewParam());
        });
        AddButton("Welcome", new(0, 4.5f, -5), static () => TrialGifts.ComeBackAfter(7));
        AddButton("Marathon", new(0, 2, -5), static () =>
        {
            TrialGifts.StartMarathon();
            BasePopup.Open<GiftMarathonTutorPopup>();
        });
    }
}
