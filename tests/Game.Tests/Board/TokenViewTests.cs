/*
 * Checks what a token shows and offers: its info panel, hints, modifiers, fades and the small
 * widgets that appear over the board. Most tests start an animation, let a measured time pass,
 * look at it halfway, then stop it and demand the exact resting values. Views are reused, so a
 * leftover scale, colour or effect would show up on the next token that gets them.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class TokenViewTests : BoardTest
{
    /// <summary>
    /// The first token is judged together with the rest of the row. Under Linear an M4 may be
    /// binned beside another M4 or an M5, but the M5 beside an M4 may not, and a lone M4 is kept.
    /// Under Default a second M4 makes no difference.
    /// </summary>
    [TestCase("Default", "c3", "+2")]
    [TestCase("Default", "c1", "bin")]
    [TestCase("Default", "M2 M4", "nothing")]
    [TestCase("Default", "M4 M4", "nothing")]
    [TestCase("Linear", "M4", "nothing")]
    [TestCase("Linear", "M4 M4", "bin")]
    [TestCase("Linear", "M4 M5", "bin")]
    [TestCase("Linear", "M5 M4", "nothing")]
    public void WhatTheFirstTokenOffersDependsOnItsWorthAndOnWhatElseThePlayerHas(string flow, string row, string offer)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        Open(row);
        // The removable case must be matched before the last one, which reads the text of a main
        // button and fails if there is none.
        Assert.That(Board.At(0, 0).Token.GetInfoPanelParams() switch { null => "nothing", { CanBeRemoved: true } => "bin", var p => p.MainButtonParams!.ButtonText }, Is.EqualTo(offer));
    }

    [Test]
    public void NothingIsOfferedForSaleBeforeTheMergeLesson()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Merge);
        Open("c1 c3");
        Assert.That(Grid.Holders.Select(h => h.Token.GetInfoPanelParams()), Is.All.Null);
        // The board is not reopened, so the panel has to look up the lesson each time it is asked
        // and must not remember the earlier answer.
        TutorialDataManager.CompleteTutorialStep(TutorialId.Merge);
        Assert.That(Grid.Holders.Select(h => h.Token.GetInfoPanelParams()), Has.None.Null);
    }

    [TestCase("lean")]
    [TestCase("swell")]
    [TestCase("purple")]
    public void AHintMovesItsTokenAndLeavesItAtRest(string hint)
    {
        Open("c1 . c1");
        var holder = Board.At(0, 0);
        if (hint == "lean")
            holder.DoHint(Board.At(2, 0).Position, withSound: false);
        else if (hint == "swell")
            holder.DoScaleHint();
        else
            holder.UpgradeHint(isYellow: false);
        Pass(0.45);
        Assert.That(holder.Container.LocalScale.X, Is.GreaterThan(1.05));
        // The purple hint is the only one of the three that hangs a glow below the holder.
        Assert.That(holder.GetBelow<PoolableVfxWithGlow>()?.Name, hint == "purple" ? Does.StartWith("Purple") : Is.Null);
        // Both stops are called whichever hint ran, so stopping one that never started has to
        // leave the token at rest too.
        holder.StopHint();
        holder.StopUpgradeHint(force: false);
        Pass(3.1);
        AssertAtRest(holder);
        Assert.That(Scene.FindAll<PoolableVfxWithGlow>(), Is.Empty);
    }

    [Test]
    public void AChangedStateShowsItsViewAndATokenHopsOutOfABubble()
    {
        Open("[c1] (c2)");
        Grid.ChangeTokenModifier(Board.At(1, 0).Token, new BubbleTokenModifier());
        // The first token carries no bubble, so releasing one from it must change nothing: it
        // still reads [c1] below.
        Grid.ReleaseTokenModifier<BubbleTokenModifier>(Board.At(0, 0).Token);
        Assert.That((Board.Row(0), Board.At(1, 0).Token is TokenLocked, Saved.GetTokens()[1].Modifier is BubbleTokenModifier), Is.EqualTo(("[c1] {c2}", false, true)));
        Grid.ReleaseTokenModifier<BubbleTokenModifier>(Board.At(1, 0).Token);
        Pass(2);
        AssertAtRest(Board.At(1, 0));
        // The drag shows that the token can move again once its bubble is gone, and the saved
        // modifier must be null as well.
        Drag((1, 0), (2, 0));
        Assert.That((Board.Row(0), Saved.GetTokens()[1].Modifier is null), Is.EqualTo(("[c1] . c2", true)));
    }

    [Test]
    public void OnlyTheLastLevelWearsTheCrownAndFadesKeepAWebDim()
    {
        ConstantsConfig.Instance.FromJson("""{ "_mergeArtConfig": { "_useNewWebTokens": false } }""");
        Open("c7 (c8)");
        var webbed = (Token)Board.At(1, 0).Token;
        Assert.That(Grid.Holders.Select(h => h.Token.Object.Find("MaxMark")!.ActiveSelf), Is.EqualTo([false, true]));
        Play(() => webbed.DoFade(0.5f, Eases.Linear));
        Play(() => webbed.DoFade(1, Eases.Linear));
        // A fade to 1 ends at 0.65 on a webbed token, because the fade keeps the web's dimness.
        // SetAlpha below sets the value as given and reaches 1.
        Assert.That(webbed.Icon.Icon.Color.A, Is.EqualTo(0.65).Within(0.01));
        webbed.SetAlpha(1);
        Assert.That(webbed.Icon.Icon.Color.A, Is.EqualTo(1));
    }

    [Test]
    public void ALabelStaysOnScreenAndGoesAfterHalfASecond()
    {
        var isGone = false;
        MergePopupLabelVFX.Show("1", new(30, 0, 0), LayerHelper.Page, () => isGone = true);
        // The label was asked for at X 30, beyond the edge, and is pulled back to 5.5.
        Assert.That(Scene.FindFirst<MergePopupLabelVFX>()!.Transform.Position.X, Is.EqualTo(5.5).Within(0.01));
        Pass(0.55);
        Assert.That((isGone, Labels.Any()), Is.EqualTo((true, false)));
    }

    [Test]
    public void ABubbleShowsItselfAgainAndAgainUntilItIsStopped()
    {
        var bubble = MergePool.Get<CallToActionPopupBubble>("CallToActionPopupBubble")!;
        var (container, rounds) = (bubble.Object.Find("Container")!, 0);
        bubble.Showed += () => rounds++;
        bubble.Init(TokenType.Pie, 1, startLoop: true, interval: 2, nativeSize: 0.7f);
        // The waits add up to 1.9, 3.1, 6.6 and 9.6 seconds. With an interval of 2 the bubble is
        // hidden, shown, hidden and shown again. Showed is raised late in a round: at 3.1 the
        // bubble is visible and the count is still 0.
        foreach (var (seconds, isShown, expected) in ((double, bool, int)[])[(1.9, false, 0), (1.2, true, 0), (3.5, false, 1), (3, true, 1)])
        {
            // Called again while the loop is already running, which must not start the interval
            // afresh.
            bubble.Loop(0.1f);
            Pass(seconds);
            Assert.That((container.ActiveSelf, container.Transform.LocalScale.X, rounds), Is.EqualTo((isShown, isShown ? 1f : 0f, expected)));
        }
        bubble.StopLoop();
        // Stopping hides the second appearance without counting it, so the rounds stay at 1 even
        // after ten more seconds.
        Pass(10);
        Assert.That((container.ActiveSelf, rounds), Is.EqualTo((false, 1)));
    }

    [Test]
    public void ABrokenHeartIsWholeAgainForItsNextUse()
    {
        var heart = Resources.Load<SceneObject>("Merge/Widgets/HeartItemView")!.Copy().Get<HeartItemView>()!;
        heart.Init();
        Play(() => heart.PlayHeartBreaking().Ended(Game.Running));
        // Breaking leaves two visible images, both faded to 0. After the next Init a single one is
        // visible, at full alpha.
        Assert.That(heart.AllBelow<Image>(inactive: false).Select(i => i.Color.A), Is.EqualTo([0, 0]));
        heart.Init();
        Assert.That(heart.AllBelow<Image>(inactive: false).Select(i => i.Color.A), Is.EqualTo([1]));
        // This search includes inactive images, so the hidden pieces must have gone back to the
        // middle too.
        Assert.That(heart.AllBelow<Image>().Select(i => i.Transform.LocalPosition.X), Is.All.Zero);
    }

    [Test]
    public void TheFingerPulsesForItsTimeAndFadesOut()
    {
        var view = Resources.Load<SceneObject>("Merge/Widgets/TapIcon")!.Copy().Get<TokenTapView>()!;
        var finger = view.GetBelow<Image>()!;
        view.DoShow(3);
        Pass(0.5);
        Assert.That((finger.Color.A, finger.Transform.LocalScale.X), Is.EqualTo((1f, 1.05f)).Within(0.002));
        // Hiding comes while the three seconds of pulsing are still running, and the scale must
        // return to 1 instead of stopping in mid-pulse.
        view.DoHide();
        Pass(3);
        Assert.That((finger.Color.A, finger.Transform.LocalScale.X), Is.EqualTo((0f, 1f)));
    }

    [Test]
    public void ClearingTheSaveClearsTheOpenBoardAndItsSelection()
    {
        Open("c1 [c2] (c3) M4");
        Tap(0, 0);
        // Only the save is told to clear. The open grid has to follow by itself and drop the
        // selection made by the tap.
        Saved.ClearMerge();
        Pass(1);
        Assert.That((Grid.Holders.Count(), Saved.GetTokens().Length, Board.SelectedToken), Is.EqualTo((0, 0, (TokenWrapper?)null)));
    }
}
