/*
 * Tries the top bar's effects: each button changes the player's balance and then lets the currency
 * fly between the button and the bar. Build sets features and balances first, then creates the bar
 * through ShellScene.Prepare, then adds the buttons. Pay is the common path for earnings, and Add
 * gives every action the place of its own button as the start or end of the flight. Play checks
 * the resulting numbers on the screen.
 */
using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The top bar above a board. Each button pays or takes something, which flies between the button and the bar.</summary>
public sealed class TopBarScene : TestScene
{
    private int _count;

    /// <summary>Unlocks everything that the bar can show.</summary>
    public static void UnlockAll()
    {
        TutorialDataManager.CompleteTutorialStep(TutorialId.Decor);
        TutorialDataManager.CompleteTutorialStep(TutorialId.IntroCartoonStory2);
        foreach (var feature in (string[])[FeatureNames.InGameStore, FeatureNames.BucksShopCategory])
        {
            // The feature gets an empty entry in the trigger table before it is unlocked.
            FeaturesUnlockConfig.TriggersData[feature] = new();
            FeaturesUnlockDataManager.UnlockFeature(feature);
        }
    }

    protected override void Build()
    {
        UnlockAll();
        // Balances are set before the bar exists. Prepare then applies them to it at once, so
        // nothing flies at the start.
        PlayerDataManager.Set(1250, Currency.Bucks, CurrencyBarUpdateType.None);
        PlayerDataManager.Set(140, Currency.Gems, CurrencyBarUpdateType.None);
        PlayerDataManager.Likes = 55;
        PlayerDataManager.SetLevel(1);
        ShellScene.Prepare();
        BasePage.Open<BoardPage>();

        Add("Bucks", place => Pay(250, Currency.Bucks, place, LayerHelper.Page));
        Add("Gems", place => Pay(7, Currency.Gems, place, LayerHelper.Page));
        Add("Stars", place => Pay(3, Currency.Stars, place, LayerHelper.Page));
        // The level is worked out from the likes just received, so the payment has to come first
        // and the level bar last.
        Add("Likes", async place =>
        {
            await Pay(40, Currency.Likes, place, LayerHelper.Page);
            PlayerDataManager.SetLevel(PlayerDataManager.CalculateCurrentLevel());
            await MainTopBar.LevelBar.Apply(0.8f, 0, undo: false);
        });
        Add("Spend", place =>
        {
            // The balance falls first, without touching the bar. The effect on the next line then
            // shows the same 30, so both amounts must be changed together.
            PlayerDataManager.Spend(30, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
            return MainTopBar.GemsBar.SpendWithEffects(place, LayerHelper.Page, 30);
        });
        Add("Popup", _ =>
        {
            // Pays only when the popup has opened, and on the popup's layer, not the page's.
            BasePopup.Open<GiftPopup>(new() { Opened = () => Pay(30, Currency.Gems, new(0, 0, -2), LayerHelper.Popup).Forget() });
            return Task.CompletedTask;
        });
        Add("Settings", _ => MainTopBar.Instance!.DoShow(LayerHelper.Page, true, false, false, MainTopBar.GetShowedCurrencies()));
        Add("Shop", _ => MainTopBar.Instance!.DoShow(LayerHelper.Page, MainTopBarSettings.Default, showShop: true));
    }

    public override async Task Play(Player player)
    {
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Bucks");
        await player.Tap("Do Likes");
        // 1250 at the start and 250 from the button.
        await player.See("1500");
        await player.Tap("Do Popup");
        await Wait.Seconds(0.8, Game.Running);
        await player.Tap("GiftPopup/Container/Close");
        // 140 gems and the 30 that the popup paid.
        await player.See("170");
        // The level after 55 + 40 likes.
        await player.See("2");
    }

    private static Task Pay(int amount, Currency currency, Vector3 place, int layer)
    {
        // Books the amount without updating the bar, which is left to the effect below.
        PlayerDataManager.Receive(amount, currency, GamePlacement.Setup, CurrencyBarUpdateType.None);
        return MainTopBar.Get(currency)!.ApplyWithEffects(place, layer, amount);
    }

    private void Add(string name, Func<Vector3, Task> action)
    {
        // Three to a row. The fifth button has _count 4, so it is at x 0 and y -8.2. The place is
        // fixed before the count goes up, and the action keeps it.
        var place = new Vector3(_count % 3 * 4.8f - 4.8f, -6 - _count / 3 * 2.2f, -3);
        _count++;
        AddButton(name, place, () => action(place).Forget());
    }
}
