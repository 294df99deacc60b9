/*
 * Checks tokens that turn into currency when tapped: what they pay, how the top level stands out
 * and how the amount reaches the counter. Each test opens a small board and acts through taps or
 * the info panel.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public sealed class ConsumableTests : BoxTest
{
    [TestCase("b2", Currency.Bucks, 8)]
    [TestCase("g4", Currency.Gems, 15)]
    [TestCase("e3", Currency.Energy, 22)]
    [TestCase("s1", Currency.Stars, 1)]
    public void ItPaysOnceAndLeavesTheSaveInTheSameStep(string token, Currency currency, int amount)
    {
        var (before, collected) = (PlayerDataManager.GetQuantity(currency), 0);
        ConsumableMechanics.ConsumableCollected += (config, _) => collected += config.Value;
        Open(token);
        Select(0, 0);
        // The button is fetched while the token is there, so its callback is out of date after the
        // taps and must not pay again.
        var button = Board.At(0, 0).Token.GetInfoPanelParams()!.MainButtonParams!;
        Tap(0, 0);
        Tap(0, 0);
        button.ClickCallback!();
        // The board is released while the reward may still be flying, so neither a wrapper nor an
        // effect may be left over.
        Board.ReleaseGame();
        Assert.That((Scene.FindAll<TokenWrapper>().Count(), Scene.FindAll<BasePoolableVfxView>().Count(), collected), Is.EqualTo((0, 0, amount)));
        RestartAndOpen();
        Assert.That((PlayerDataManager.GetQuantity(currency) - before, Saved.GetTokens().Length), Is.EqualTo((amount, 0)));
    }

    [TestCase("g3", 1)]
    [TestCase("g4", 1.1)]
    public void OnlyTheTopLevelPunches(string token, double peak)
    {
        Open(token);
        Pass(4);
        var icon = At<TokenConsumable>(0).Icon.Transform;
        var (rest, largest) = (icon.WorldScale.X, 0f);
        // Keeps the largest size over three seconds, since a punch is short and a single look
        // could miss it.
        for (var end = Clock.Time + 3; Clock.Time < end; Run.Step())
            largest = Math.Max(largest, icon.WorldScale.X);
        Assert.That(largest / rest, Is.EqualTo(peak).Within(0.02));
    }

    [Test]
    public void OnlyTheTopLevelGlowsAndItsButtonFliesItToTheCounter()
    {
        // The counter has to exist before the flight that ends at it.
        Resources.Load<SceneObject>("UI/TopBar/MainTopBar")!.Copy();
        Open("g3 g3");
        Assert.That(Board.At(0, 0).GetBelow<BasePoolableVfxView>(), Is.Null);
        // Two of level 3 make one of level 4, the top, which is worth 15.
        Drag((1, 0), (0, 0));
        Pass(1);
        Assert.That(At<TokenConsumable>(0).Icon.GetBelow<BasePoolableVfxView>()!.ParticleSystem.IsEmitting);
        Assert.That(Board.At(0, 0).Token.Info(), Does.EndWith("gems: 15."));

        Press("Main");
        Pass(3);
        Assert.That((MainTopBar.Get(Currency.Gems)!.Value, Board.Row(0), Panel.IsShown), Is.EqualTo((15, "", false)));
    }
}
