/*
 * Feeds coffee beans to an espresso machine and taps it to pour cups. The machine keeps its
 * charges in its modifier, and the tests compare them with the cups on the board, the energy
 * spent, the empty mark and the glow. Others cover what blocks a pour, what boosters change and
 * how often an empty machine calls for beans.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

public class EaterTests : BoardTest
{
    /// <summary>
    /// Expects the machine in the first cell; the cast throws once something else has been swapped
    /// into it.
    /// </summary>
    private TokenEater Eater => (TokenEater)Board.At(0, 0).Token;
    private int Cups => Grid.AmountOfItems(TokenType.CoffeeToGo, 3);
    private bool IsMarkedEmpty => Eater.AllBelow<Image>(inactive: false).Any(static image => image.Name == "EmptyMark");
    private bool IsAsking => Eater.GetBelow<CallToActionPopupBubble>()!.Object.Find("Container")!.Active;

    [Test]
    public void BeansChargeItAndTapsPourUntilItIsEmptyAlsoAfterARestart()
    {
        Open("EspressoMachine3 CoffeeBeans1 CoffeeBeans2 p1");
        Assert.That((IsMarkedEmpty, Eater.Glow.IsPlayingVfx), Is.EqualTo((true, false)));
        Drag((1, 0), (0, 0));
        Drag((2, 0), (0, 0));
        // The two beans together give 7 charges and are used up, so only the machine and p1 remain
        // on the board.
        Assert.That((Eater.Modifier.Charges, Grid.Holders.Count(), IsMarkedEmpty, Eater.Glow.IsPlayingVfx), Is.EqualTo((7, 2, false, true)));

        RestartAndOpen();
        // Nine taps on 7 charges: seven cups come out, and the taps beyond them spend no energy
        // but leave the label about missing charges.
        for (var i = 0; i < 9; i++)
            Tap(0, 0);
        Assert.That((Cups, Saved.EnergyAmount, IsMarkedEmpty, Eater.Glow.IsPlayingVfx), Is.EqualTo((7, 193, true, false)));
        Assert.That(Labels.Single(), Is.EqualTo(Texts.Page.Merge.NoCharges));
    }

    [Test]
    public void OtherThingsSwapWithItAndBeansInABubbleGoBack()
    {
        TrialBoard.Save("EspressoMachine3 CoffeeBeans1 p1");
        Saved.GetTokens()[1].PushModifier(new BubbleTokenModifier { PopTime = Clock.UtcNow.AddMinutes(1) });
        OpenSaved();
        // Beans inside a bubble are no food: the machine stays at 0 charges and they return to
        // their cell. The plain p1 below changes places with the machine instead.
        Drag((1, 0), (0, 0));
        Assert.That((Eater.Modifier.Charges, Board.At(1, 0).TokenData.Type), Is.EqualTo((0, TokenType.CoffeeBeans)));
        Drag((2, 0), (0, 0));
        Assert.That(Board.At(2, 0).Token, Is.InstanceOf<TokenEater>());
    }

    [TestCase("no energy")]
    [TestCase("no cell")]
    [TestCase("no product")]
    [TestCase("switched off")]
    public void ATapThatCannotPourSpendsNothing(string lack)
    {
        // Replaces the machine's chain before the board opens, leaving Sushi as its only product.
        if (lack == "no product")
            TrialTooltips.AddChain(TokenType.EspressoMachine, "{ '$type': 'EaterConfig', '_level': 3, '_childItems': [{ '_item': ['Sushi', 1] }], '_eaterParams': [{ '_item': ['Pie', 1] }] }");
        Open("EspressoMachine3");
        Eater.Modifier.Charges = 2;
        Board.IsGeneratorEnabled = lack != "switched off";
        if (lack == "no energy")
            Saved.EnergyController.Set(0);
        if (lack == "no cell")
            Array.Fill(Saved.MergeLocks.Array!, true);
        // Read after the setup, because one of the cases has just set the energy to 0.
        var energy = Saved.EnergyAmount;
        Tap(0, 0);
        Tap(0, 0);
        Assert.That((Saved.EnergyAmount, Eater.Modifier.Charges, Grid.Holders.Count()), Is.EqualTo((energy, 2, 1)));
        // Only the lack of energy is reported and only the lack of a cell shows a label; the other
        // two cases stay silent.
        Assert.That((Reported.Any(r => r.Contains("not_enough_energy")), Labels.Any()), Is.EqualTo((lack == "no energy", lack == "no cell")));
    }

    [Test]
    public void WithABatteryAndACardItPoursBetterCoffeeForNothing()
    {
        TrialBoard.Save("EspressoMachine3");
        Saved.GetTokens()[0].AppliedBoosters = [new() { Type = TokenType.Battery, Level = 1, ChargesLeft = 1 }, new() { Type = TokenType.CreditCard, Level = 2, ChargesLeft = 5 }];
        OpenSaved();
        Saved.EnergyController.Set(0);
        var (heard, mechanic) = (new List<string>(), Board.GetMechanics<EaterMechanics>()!);
        mechanic.ChargeSpent += _ => heard.Add("charge");
        mechanic.EnergySpent += _ => heard.Add("energy");
        Assert.That(IsMarkedEmpty, Is.False);
        Tap(0, 0);
        Tap(0, 0);
        // With no energy and no charges of its own, the machine gives one cup of level 5 instead
        // of 3. The battery's single charge is then gone, so the second tap gives nothing, and
        // only one spent charge is heard.
        Assert.That((Grid.AmountOfItems(TokenType.CoffeeToGo, 5), Eater.Modifier.Charges, IsMarkedEmpty, string.Join(' ', heard)), Is.EqualTo((1, 0, true, "charge")));
    }

    [Test]
    public void EmptyItAsksOftenWhileAnOrderWantsCoffeeAndSeldomAfterwards()
    {
        var order = TrialOrders.Add("c5");
        Open("EspressoMachine3");
        // While the order is open the call comes between 14 and 16 seconds. With the order
        // completed the next one stays away for 1190 and is there 2 seconds later.
        Pass(14);
        Assert.That(IsAsking, Is.False);
        Pass(2);
        Assert.That(IsAsking, Is.True);
        TrialOrders.Generator.CompleteTask(order);
        Run.Step(1190, 0.1);
        Assert.That(IsAsking, Is.False);
        Pass(2);
        Assert.That(IsAsking, Is.True);
    }
}
