/*
 * Checks that on a page whose cards have no buy buttons, a tap on a card only picks it and the
 * panel's Select button pays.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Tests;

public sealed class ThreeChoicesTests : HomeTest
{
    [Test]
    public void WithoutButtonsOnTheCardsTheSelectButtonBuys() => AtHome(async () =>
    {
        Own(20, Currency.Bucks);
        List<int> taken = [];
        await Page.OpenAsync<ThreeChoicesPage>(new ThreeChoicesPage.ThreeChoicesParam { Options = [Offer(5), Offer(15), Offer(25)] });
        var panel = BasePage.GetPage<ThreeChoicesPage>()!.Panel;
        await Pass(1);
        await Player.Tap(Player.PlaceOf(panel.OptionButtons[1].PreviewButton.Object));
        await Pass(1);
        await Player.Tap(Player.PlaceOf(((DecorThreeOptionsPanel)panel).SelectButton.Object));
        // A single 15 shows that the tap on the card did not buy as well; 20 - 15 leaves 5.
        Assert.That(taken, Is.EqualTo([15]));
        Assert.That(PlayerDataManager.Bucks, Is.EqualTo(5));

        ThreeChoicesPage.ChoiceParam Offer(int price) => new() { Icon = Recycler.Get<SpriteSkinIcon>()!, Price = price, Select = () => taken.Add(price) };
    }, GameFlowType.Linear);
}
