/*
 * Checks tokens that give others at no cost of energy: toasters, which fill the free cells around
 * them and recharge, and boxes, which empty and vanish. What they give depends on free neighbours
 * and on the charges left, so the tests open, block or free cells, let time pass and compare the
 * tokens with the charges. The toaster's state is read from the save, which shows that each change
 * was stored as well.
 */
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

public sealed class FreeProducerTests : BoxTest
{
    private int Toasts => Count(TokenType.Toast);
    /// <summary>
    /// Throws unless the save holds exactly one toaster, so two on a board must be merged before it
    /// is read.
    /// </summary>
    private static AutoParentTokenModifier Toaster => Saved.GetTokens().Select(static token => token.Modifier).OfType<AutoParentTokenModifier>().Single();

    [Test]
    public void AToasterFillsItsNeighboursAndGoesOnWhenOneIsFreed()
    {
        var taps = 0;
        AutoParentMechanics.TokenSpawned += () => taps++;
        Open("T4");
        // A corner has three neighbours, so three of the eight charges are used on opening.
        Assert.That((Toasts, Toaster.ChargesLeft, Saved.GetTokens().Length), Is.EqualTo((3, 5, 4)));
        Pass(1);
        Drag((1, 0), (5, 0));
        Assert.That((Board.Row(0), Toaster.ChargesLeft, taps), Is.EqualTo(("T4 t2 . . . t2", 4, 0)));

        Select(0, 0);
        Tap(0, 0);
        // The neighbours are full, so the toast of a tap lands further away. Only this one raises
        // the event, and the energy stays as it was.
        Assert.That((Toasts, Toaster.ChargesLeft, taps, Saved.EnergyAmount), Is.EqualTo((5, 3, 1, 200)));
    }

    [Test]
    public void WhatOneChangeSetsOffIsSavedOnce()
    {
        Open(Crowded("T5 [k1] [k1] [k1] [k1] [k1] [k1]"));
        var saves = 0;
        Grid.StateChanged += () => saves++;
        Grid.Release(Board.At(1, 0), Board.At(0, 1), Board.At(1, 1));
        // One save is for the cells released and one for the three toasts together. They take the
        // place of three boxes, so all 126 cells are full again.
        Assert.That((Toasts, saves, Saved.GetTokens().Length), Is.EqualTo((3, 2, 126)));

        Pass(1);
        Select(0, 0);
        Tap(0, 0);
        // A tap that finds no cell must not use up a charge.
        Assert.That((Labels.Single(), Toaster.ChargesLeft), Is.EqualTo(("The board is full!", 9)));
    }

    [Test]
    public void AnEmptyToasterCountsDownAlsoWhileTheGameIsClosed()
    {
        Open("", ". T3 T3");
        // Merged in the middle of free cells, the new toaster spends its eight charges at once and
        // has to count down.
        Drag((2, 1), (1, 1));
        Select(1, 1);
        Assert.That((Toasts, At<TokenAutoParent>(1, 1).TimerIndicator.IsVisible, Offers), Is.EqualTo((8, true, "Main")));
        Grid.RemoveAll(TokenType.Toast, includeLocked: false);
        Leap(3600);
        Assert.That(Toasts, Is.EqualTo(8));

        Grid.RemoveAll(TokenType.Toast, includeLocked: false);
        RestartAndOpen(TimeSpan.FromDays(3));
        // Three days bring one batch of eight, not one for each countdown that would have fitted
        // in.
        Assert.That((Toasts, Toaster.ChargesLeft), Is.EqualTo((8, 0)));
    }

    [TestCase("gems", 8)]
    [TestCase("free", 10)]
    [TestCase("video", 10)]
    public void ASkipGivesAWholeBatchWhichNoRefillCutsDown(string way, int gemsLeft)
    {
        TrialTooltips.AddChain(TokenType.Toaster, "{ '$type': 'AutoParentConfig', '_storage': 1, '_restoreAmount': 15, '_skipPrices': [2], '_adsSkips': [true], '_childItems': [{ '_item': ['Toast', 2] }] }");
        TrialAds.SwitchOn();
        Gems = 10;
        Saved.AddFreeParentRecharges(way == "free" ? 1 : 0);
        Open("T1");
        Select(0, 0);
        Press(way == "video" ? "Video" : "Main");
        if (way == "video")
            Play(() => TrialAds.Watch(Player));
        Pass(2);
        // The toaster gives one toast on opening. The skip then brings 15 charges, two of which
        // fill the other neighbours and leave 13.
        Assert.That((Toasts, Toaster.ChargesLeft, Gems, Saved.ParentFreeRechargeCount), Is.EqualTo((3, 13, gemsLeft, 0)));
        Reopen();
        Leap(8000);
        // A refill only goes up to the storage of 1, so it must leave a larger number alone.
        Assert.That(Toaster.ChargesLeft, Is.EqualTo(13));
    }

    [Test]
    public void AVideoThatThrowsLetsTheToasterCountOn()
    {
        TrialTooltips.AddChain(TokenType.Toaster, "{ '$type': 'AutoParentConfig', '_storage': 1, '_restoreAmount': 15, '_skipPrices': [2], '_adsSkips': [true], '_childItems': [{ '_item': ['Toast', 2] }] }");
        Open("T1");
        Assert.That(Toasts, Is.EqualTo(1));
        BreakVideoAndWait((Toaster.RechargeTime - Clock.UtcNow).TotalSeconds);
        Assert.That(Toasts, Is.GreaterThan(1));
    }

    [Test]
    public void OnlyATapOnAToasterRaisesItsEvents()
    {
        var heard = "";
        AutoParentMechanics.TokenSpawned += () => heard += "spawned ";
        AutoParentMechanics.ChargeSpentStatic += toaster => heard += $"{toaster.Type} ";
        Open("T4");
        Board.GetMechanics<AutoParentMechanics>()!.ChargeSpent += () => heard += "spent";
        Pass(1);
        // This makes the toaster fill the cell again, but without a word to the listeners.
        Drag((1, 0), (5, 0));
        Select(0, 0);
        Tap(0, 0);
        Assert.That(heard, Is.EqualTo("spawned Toaster spent"));
    }

    [Test]
    public void ASilentRefillWaitsForTheNextChangeAndAnUntaughtToasterForATap()
    {
        // The lesson is missing while the board opens, so the toaster holds back although cells
        // are free.
        TutorialDataManager.RemoveTutorialStep(TutorialId.AutoParent);
        TrialBoard.Save("T4 . . c1");
        Toaster.ChargesLeft = 1;
        OpenSaved();
        TutorialDataManager.CompleteTutorialStep(TutorialId.AutoParent);
        Leap(3600);
        Assert.That((Toasts, Toaster.ChargesLeft), Is.EqualTo((0, 8)));
        // Moving a token that has nothing to do with the toaster is change enough to set it off.
        Drag((3, 0), (4, 0));
        Assert.That(Toasts, Is.EqualTo(3));
    }

    [Test]
    public void AToasterOnItsWayIntoStorageGivesNothing()
    {
        Data.FeaturesUnlockDataManager.UnlockFeature(Data.FeatureNames.Storage, forced: true);
        Open("T4 c1", "c2 c3");
        // The generator is off while the cell is freed, or the toaster would fill it at once.
        // Taking it off the board is then the change that could set it off.
        Board.IsGeneratorEnabled = false;
        Grid.Remove(Board.At(1, 0));
        Board.IsGeneratorEnabled = true;
        Play(() => Player.Store(0, 0));
        Assert.That((Toasts, Saved.StoredTokens.Count()), Is.EqualTo((0, 1)));
    }

    [Test]
    public void ABasketEmptiesEightAtOnceAndKeepsTheRestForTaps()
    {
        var events = 0;
        PowerupMechanics.TokenSpawned += () => events++;
        PowerupMechanics.ChargeSpentStatic += _ => events++;
        Open("", ". U1");
        Board.GetMechanics<PowerupMechanics>()!.ChargeSpent += () => events++;
        Pass(1);
        Drag((2, 1), (6, 6));
        // The cell freed by the drag stays empty: after the first eight the basket waits for taps.
        Assert.That((Count(TokenType.Energy), events), Is.EqualTo((8, 0)));

        Select(1, 1);
        // Four charges are left for six taps. Each of the four raises three events, which makes
        // 12, and the other two do nothing.
        for (var tap = 0; tap < 6; tap++)
            Tap(1, 1);
        Assert.That(At<TokenPowerup>(1, 1), Has.Property("CanDrag").False.And.Property("CanBeMerged").False);
        Pass(0.5);
        Assert.That((Count(TokenType.Energy), Count(TokenType.SuperEnergyBox), events), Is.EqualTo((12, 0, 12)));
    }

    [Test]
    public void TheDailyBoxGoesOnAsCellsBecomeFreeAndAnEmptyOneLeavesAtTheNextOpening()
    {
        Open("J1");
        Pass(1);
        Drag((1, 0), (5, 0));
        Drag((0, 1), (6, 0));
        // Three at first and two for the cells freed make five. The box is empty now but still
        // stands there until the board opens again.
        Assert.That((Count(TokenType.Energy), Count(TokenType.DailyMergePowerUpBox)), Is.EqualTo((5, 1)));
        RestartAndOpen();
        Pass(0.5);
        Assert.That(Saved.GetTokens().Select(static token => token.Type), Is.EqualTo(Enumerable.Repeat(TokenType.Energy, 5)));
    }
}
