/*
 * Checks what a choice costs by following the balance through a fixed series of purchases. The
 * component sets up the page with 20 bucks and prices of 0, 15 and 25, and each option reports its
 * prop through Taken into the scene's list. Play compares that list and the balance after each
 * step, so the steps depend on one another and on the starting numbers.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The page with three choices: one owned, one that the player can pay, and one that takes two videos.</summary>
public sealed class ThreeChoicesScene : TestScene
{
    private readonly List<string> _taken = [];

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(ThreeChoicesTest)).Add<ThreeChoicesTest>().Taken = _taken.Add;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<ThreeChoicesPage>() && !BasePage.OpenInProgress, Game.Running);
        await Take(0);
        await Take(1);
        await Take(1);
        // The first Duck costs 15 and leaves 20 - 15 = 5; Kite and the second Duck must leave the
        // balance alone.
        Expect(_taken is ["Kite", "Duck", "Duck"] && PlayerDataManager.Bucks == 5, "what is owned costs nothing");

        await Take(2);
        Expect(_taken.Count == 3 && PlayerDataManager.Bucks == 5, "too few bucks take nothing");
        Expect(BasePopup.Top is ShopPopup, "they lead to the shop");
        await Popup.CloseAllAsync();

        // Two videos at 10 bucks each raise 5 to 25, exactly the price of Umbrella, so buying it
        // must end at 0.
        for (var videos = 0; videos < 2; videos++)
        {
            await player.Tap("BucksForVideo");
            await TrialAds.Watch(player);
            await Wait.Seconds(3, Game.Running);
        }
        Expect(MainTopBar.BucksBar is { IsShowed: true, Value: 25 }, "each video pays");
        await Take(2);
        Expect(_taken is [.., "Umbrella"] && PlayerDataManager.Bucks == 0, "the dear one is bought");

        async Task Take(int card)
        {
            var option = BasePage.GetPage<ThreeChoicesPage>()!.Panel.OptionButtons[card];
            await player.Tap(Player.PlaceOf(option.PreviewButton.Object));
            await Wait.Seconds(1, Game.Running);
            await player.Tap(Player.PlaceOf(option.Button!.Object));
            await Wait.Seconds(2, Game.Running);
        }
    }
}

public sealed class ThreeChoicesTest : ShortStart
{
    public Action<string>? Taken { get; set; }

    protected override void Begin()
    {
        TrialAds.SwitchOn();
        TrialShop.Unlock();
        ConstantsConfig.Instance.FromJson("""{ "_bucksByAdFromEpisode": 10 }""");
        PlayerDataManager.Set(20, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        Page.OpenAsync<ThreeChoicesPage>(new ThreeChoicesPage.ThreeChoicesParam { Options = [Offer("Kite", 0), Offer("Duck", 15), Offer("Umbrella", 25)] }).Forget();
    }

    private ThreeChoicesPage.ChoiceParam Offer(string prop, int price)
    {
        var (icon, picture) = (Recycler.Get<SpriteSkinIcon>()!, Resources.Load<Sprite>($"Episodes/Props/{prop}")!);
        // The longer side sets the scale: a picture of 6.8 by 2 units gives 6.8 / 3.4 = 2.
        icon.SetSprite(picture, MathF.Max(picture.Bounds.Size.X, picture.Bounds.Size.Y) / 3.4f);
        // The lambda reads Taken when the option is selected, so the scene may assign it after the
        // component is added.
        return new() { Icon = icon, Price = price, IsPurchased = price == 0, Select = () => Taken?.Invoke(prop) };
    }
}
