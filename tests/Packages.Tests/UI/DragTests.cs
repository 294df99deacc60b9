/*
 * Drags a Token across Cells and checks the order in which they are told of it. Hold sends one
 * pointer event and steps the game once, so a test reads as a series of finger positions. Token
 * and Cell write their callbacks into the shared Heard list, which TakeHeard empties at each
 * check.
 */
using Engine;
using Velmoran.UI;

namespace Velmoran.Tests;

public class DragTests : UiTest
{
    [Test]
    public void AnElementTellsWhatItIsDraggedAcross()
    {
        // The cells lie behind the token in depth, so the press finds the token and not a cell.
        Box<Cell>("A", Page, new(0, 0, 1));
        Box<Cell>("B", Page, new(2, 0, 1));
        Box<Token>("Token", Page, new(-4, 0, 0));
        Hold(PointerPhase.Down, -4);
        Assert.That(TakeHeard(), Is.Empty);
        Hold(PointerPhase.Moved, -0.5f);
        Run.Step();
        // Hold has made one step already and the extra one adds the second "over": it is told on
        // each step, even when the finger rests.
        Assert.That(TakeHeard(), Is.EqualTo("A enter, A over, A over"));
        Hold(PointerPhase.Moved, 1.5f);
        Assert.That(TakeHeard(), Is.EqualTo("A exit, B enter, B over"));
        Hold(PointerPhase.Up, 1.5f);
        // On a normal drop the cell hears its exit only after the drop.
        Assert.That(TakeHeard(), Is.EqualTo("dropped over B, B exit"));

        Hold(PointerPhase.Down, 1.5f);
        Hold(PointerPhase.Moved, 6);
        Hold(PointerPhase.Up, 6);
        Assert.That(TakeHeard(), Is.EqualTo("B enter, B over, B exit, dropped over nothing"));
    }

    [Test]
    public void ACancelledDragIsDroppedOverNothing([Values] bool cellIsGone)
    {
        var cell = Box<Cell>("A", Page, new(0, 0, 1));
        Box<Token>("Token", Page);
        Hold(PointerPhase.Down, 0);
        // Discards the enter and over entries of the press, so only the cancellation is checked.
        TakeHeard();
        if (cellIsGone)
            cell.Object.Destroy();
        InputManager.OnTransitionStart();
        // A cancelled drag names no cell even when it is above one, and here the exit comes before
        // the drop. A destroyed cell is not told of an exit.
        Assert.That(TakeHeard(), Is.EqualTo(cellIsGone ? "dropped over nothing" : "A exit, dropped over nothing"));
    }

    [Test]
    public void WhatOpensAPopupWhereItIsDroppedIsDroppedOnce()
    {
        Box<Cell>("A", Page, new(0, 0, 1));
        // The drop itself starts a transition, which would cancel a drag still in progress and
        // report a second drop.
        Box<Token>("Token", Page).Dropped = InputManager.OnTransitionStart;
        Hold(PointerPhase.Down, 0);
        TakeHeard();
        Hold(PointerPhase.Up, 0);
        Assert.That(TakeHeard(), Is.EqualTo("dropped over A, A exit"));
    }

    [Test]
    public void ATapIsToldFromADrag()
    {
        var token = Box<Token>("Token", Page);
        token.HorizontalDragDetectionOffset = 0.5f;
        Hold(PointerPhase.Down, 0.2f);
        // The finger has gone 0.4 from its press at 0.2, less than the offset of 0.5, while the
        // token has gone from 0 to 0.6. The next move to 0.8 makes 0.6 for the finger and passes
        // the offset.
        Hold(PointerPhase.Moved, 0.6f);
        // The element jumps to the finger, so it has moved further than the finger itself.
        Assert.That((token.IsHorizontalTouchDragged, token.IsHorizontalMoved, token.IsVerticalMoved), Is.EqualTo((false, true, false)));
        Hold(PointerPhase.Moved, 0.8f);
        Hold(PointerPhase.Moved, 0.2f);
        Assert.That(token.IsHorizontalTouchDragged, "Also when it came back");
        Hold(PointerPhase.Up, 0.2f);

        // A token that is not selected stays at 0.2 while its touch position goes on to 3. That
        // way of 2.8 does not count as a drag, and the new press has cleared the earlier flag.
        token.IsHeld = true;
        Hold(PointerPhase.Down, 0.2f);
        Hold(PointerPhase.Moved, 3);
        Assert.That((token.IsHorizontalTouchDragged, token.Position.X, token.TouchPosition.X),
            Is.EqualTo((false, 0.2f, 3f)).Using<(bool, float, float)>((a, b) => a.Item1 == b.Item1 && MathF.Abs(a.Item2 - b.Item2) + MathF.Abs(a.Item3 - b.Item3) < 0.01f));
    }

    private void Hold(PointerPhase phase, float x)
    {
        Mouse(phase, OnScreen(new(x, 0, 0)));
        Run.Step();
    }

    private sealed class Token : DragElement
    {
        public bool IsHeld;
        public Action? Dropped;

        public override bool IsSelected => !IsHeld;

        protected override void OnDroppedOver(IDragItemHoverable? hoverable)
        {
            Heard.Add($"dropped over {(hoverable as Cell)?.Name ?? "nothing"}");
            // Runs after the entry is written, so whatever it sets off is heard later than the
            // drop.
            Dropped?.Invoke();
        }
    }

    private sealed class Cell : Component, IDragItemHoverable
    {
        public void OnHoverEnter() => Heard.Add($"{Name} enter");
        public void OnHoverOver() => Heard.Add($"{Name} over");
        public void OnHoverExit() => Heard.Add($"{Name} exit");
    }
}
