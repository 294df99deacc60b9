/*
 * Feeds pointer and key input to a headless game and checks the exact order in which controls and
 * watchers are told of it. A test places overlapping boxes, where a smaller z lies nearer to the
 * viewer, then queues input through Mouse, Finger or a Player. The input takes effect when
 * Run.Step or Run.Play lets frames pass, and the controls write what they hear to the shared list
 * Heard. TakeHeard joins that list and empties it, so an assertion covers just what came after the
 * last call, and an extra or missing call changes what later ones see.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class PressTests : UiTest
{
    /// <summary>
    /// In screen pixels, not world units, so it is fed without OnScreen. It lies in a corner, far
    /// from the two-unit boxes around the middle of the view.
    /// </summary>
    private static readonly Vector2 Aside = new(5, 5);

    [Test]
    public void AButtonInAListHearsItsTapAndSoDoesTheList([Values] bool touches)
    {
        // The list is the parent of the button and lies behind it at z 0. It hears the press
        // because its type is marked to take part in the presses of its children, and it hears
        // each stage after the button.
        var list = Box<ScrollList>("List", Page);
        Box<Button>("Button", Page, new(0, 0, -1), list.Object);
        Run.Play(() => new Player { Touches = touches }.Tap("Button"));
        Assert.That(TakeHeard(), Is.EqualTo("Button down, List grip, Button up, Button click, List release"));
    }

    [TestCase(0.5f, 0, true)]
    [TestCase(0.51f, 0, false)]
    [TestCase(0, -0.51f, false)]
    public void AListThatCarriedItsButtonAwayTakesTheClick(float x, float y, bool clicks)
    {
        // The pointer rests in the middle while the list moves the button under it. A box reaches
        // 1 unit to each side, so even a shift of 0.51 leaves the button under the pointer. What
        // decides is the distance carried: 0.5 still clicks, 0.51 does not, and the direction
        // makes no difference.
        var list = Box<ScrollList>("List", Page);
        Box<Button>("Button", Page, new(0, 0, -1), list.Object);
        Mouse(PointerPhase.Down, OnScreen(default));
        Run.Step();
        // OnHold adds Step to the position of the list, and the button moves along as its child.
        // With x = 0.51 it goes from 0 to 0.51 in this frame and back to 0 in the next.
        list.Step = new(x, y, 0);
        Run.Step();
        // The list comes back. A button that was carried away once does not click in this press any more.
        list.Step = -list.Step;
        Run.Step();
        // Without this a hold in the last frame could move the list again, and the release would
        // not meet the button at its first place.
        list.Step = default;
        Mouse(PointerPhase.Up, OnScreen(default));
        Run.Step();
        Assert.That(TakeHeard().Contains("click"), Is.EqualTo(clicks));
    }

    [Test]
    public void SlidingOffAButtonAndBackStillClicks()
    {
        Box<Button>("Button", Page);
        Mouse(PointerPhase.Down, OnScreen(default));
        Run.Step();
        // Leaving the button sends it an up without a click, but the press stays its own: coming
        // back sends a second down, and the release there clicks.
        Mouse(PointerPhase.Moved, Aside);
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Button down, Button up"));
        Mouse(PointerPhase.Moved, OnScreen(default));
        Run.Step();
        Mouse(PointerPhase.Up, OnScreen(default));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Button down, Button up, Button click"));

        // Both events arrive before one frame. The place of the release counts, so the button
        // hears down and up but no click, although no frame passed with the pointer outside.
        Mouse(PointerPhase.Down, OnScreen(default));
        Mouse(PointerPhase.Up, Aside);
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Button down, Button up"));
    }

    [TestCase(0, true, "First click")]
    [TestCase(0, false, "First click, First click")]
    [TestCase(0.4, true, "First click, Second click")]
    public void ADoubleClickDoesNotHitWhatTakesTheButtonsPlace(double pause, bool leaves, string expected)
    {
        // First covers Second. When its click hides it, the next tap at the same point would land
        // on Second. With no pause that tap is swallowed, after 0.4 seconds it counts, and a
        // button that stays in place takes both taps at once.
        var first = Box<Button>("First", Page, new(0, 0, -1));
        Box<Button>("Second", Page);
        first.Clicked = () => first.Object.SetActive(!leaves);
        Run.Play(async () =>
        {
            await new Player().Tap(OnScreen(default));
            await Wait.Seconds(pause, Game.Running);
            await new Player().Tap(OnScreen(default));
        });
        Assert.That(string.Join(", ", Heard.Where(h => h.EndsWith("click"))), Is.EqualTo(expected));
    }

    [TestCase(false, 0.2, "First click, Second click")]
    [TestCase(true, 0.4, "First click, First click")]
    public void AFingerThatDrumsMustPauseBeforeItHitsWhatIsNewOrPaysAgain(bool pays, double rhythm, string expected)
    {
        // Each tap starts the wait anew. At a rhythm of 0.2 the five taps after the first span
        // about a second and still hit nothing, while the seventh comes after 0.2 + 0.15 = 0.35
        // seconds of quiet and reaches Second. After a payment the wait is longer: gaps of 0.4 are
        // too short, and 0.4 + 0.15 = 0.55 is enough.
        var first = Box<Button>("First", Page, new(0, 0, -1));
        Box<Button>("Second", Page);
        first.Clicked = () =>
        {
            if (pays)
                DoubleClick.OnPaid();
            else
                first.Object.SetActive(false);
        };
        Run.Play(async () =>
        {
            for (var i = 0; i < 6; i++)
            {
                await new Player().Tap(OnScreen(default));
                await Wait.Seconds(rhythm, Game.Running);
            }
            await Wait.Seconds(0.15, Game.Running);
            await new Player().Tap(OnScreen(default));
        });
        Assert.That(string.Join(", ", Heard.Where(h => h.EndsWith("click"))), Is.EqualTo(expected));
    }

    [Test]
    public void QuickTapsBetweenTwoFramesEachHitTheirOwnButton([Values] bool touches, [Values] bool oneFrameClicks)
    {
        // An empty object overwrites nothing, so the option keeps its value and the quick taps
        // click. Set to false, a down and an up that arrive together make no click.
        Json.Overwrite(Config.Instance, oneFrameClicks ? "{}" : """{ "_allowOneFrameClick": false }""");
        foreach (var x in new[] { -4, 0, 4 })
        {
            Box<Button>($"{x}", Page, new(x, 0, 0));
            // All six events are queued before a frame runs. Each tap must be matched with the
            // button under its own point, and the clicks must come in the order of the taps.
            Input.Feed(new(PointerPhase.Down, 0, 0, OnScreen(new(x, 0, 0)), touches));
            Input.Feed(new(PointerPhase.Up, 0, 0, OnScreen(new(x, 0, 0)), touches));
        }
        Run.Step(3);
        Assert.That(Heard.Where(h => h.EndsWith("click")), Is.EqualTo(oneFrameClicks ? new[] { "-4 click", "0 click", "4 click" } : []));
    }

    [Test]
    public void AClickThatOpensAViewCancelsTheRestOfTheSameRelease()
    {
        var list = Box<ScrollList>("List", Page);
        var button = Box<Button>("Button", Page, new(0, 0, -1), list.Object);
        // The transition starts inside the click, while the list is still waiting for its part of
        // the release. The list is therefore told of a cancel first and then of the release, so
        // that it can drop what the release would have done.
        button.Clicked = InputManager.OnTransitionStart;
        Run.Play(() => Player.Tap("Button"));
        Assert.That(TakeHeard(), Is.EqualTo("Button down, List grip, Button up, Button click, List cancel, List release"));
    }

    [Test]
    public void NoClickFollowsWhenTheWindowLosesItsFocusOrTheSystemTakesTheFinger([Values] bool focus)
    {
        var list = Box<ScrollList>("List", Page);
        Box<Button>("Button", Page, new(0, 0, -1), list.Object);
        Finger(PointerPhase.Down, 0, OnScreen(default));
        Run.Step();
        TakeHeard();
        // With the focus gone an ordinary up still arrives, and it must not click. In the other
        // case the finger itself reports the cancel. Both give the same record, with the cancel
        // ahead of the button's up.
        if (focus)
            Run.Game.Application.SetFocus(false);
        Finger(focus ? PointerPhase.Up : PointerPhase.Cancelled, 0, OnScreen(default));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("List cancel, Button up, List release"));

        // Nothing here gives the focus back before this tap, so a lost focus must end just the
        // press that was running.
        Run.Play(() => new Player { Touches = true }.Tap("Button"));
        Assert.That(TakeHeard(), Does.Contain("Button click"), "The next press is a new one");
    }

    [Test]
    public void OnlyMarkedParentsTakePartAndABlockerIsTheLast()
    {
        // The chain upwards is Handle, Bar, Plain, List. Bar is marked to hear its children and
        // also ends the search, so List stays silent although it is marked too. Plain has no mark
        // and would be passed over in any case.
        var list = Box<ScrollList>("List", Page);
        var plain = Box<Button>("Plain", Page, default, list.Object);
        var bar = Box<Bar>("Bar", Page, default, plain.Object);
        var handle = Box<Button>("Handle", Page, new(0, 0, -1), bar.Object);
        // Two controls on one object reach their parent only once.
        handle.Object.Add<Glass>();
        Run.Play(() => Player.Tap("Handle"));
        Assert.That(TakeHeard(), Is.EqualTo("Handle down, Bar grip, Handle up, Handle click, Bar release"));

        // Only the button is switched off. Its object, the Glass on it and the Bar above it stay,
        // so the tap still reaches Bar while Handle is silent.
        handle.Enabled = false;
        Run.Play(() => Player.Tap("Handle"));
        Assert.That(TakeHeard(), Is.EqualTo("Bar grip, Bar release"));
    }

    [Test]
    public void AControlDestroyedInItsPressIsForgotten()
    {
        var list = Box<ScrollList>("List", Page);
        var button = Box<Button>("Button", Page, new(0, 0, -1), list.Object);
        Mouse(PointerPhase.Down, OnScreen(default));
        Run.Step();
        TakeHeard();
        // The button goes while it is held. The release must not call it any more, yet the list
        // stays in the press and gets its release without a cancel.
        button.Object.Destroy();
        Run.Step();
        Mouse(PointerPhase.Up, OnScreen(default));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("List release"));
    }

    [Test]
    public void AnErrorInAClickEndsThePressForAll()
    {
        var list = Box<ScrollList>("List", Page);
        var button = Box<Button>("Button", Page, new(0, 0, -1), list.Object);
        button.Clicked = () => throw new InvalidOperationException("Out of sugar");
        // The error is logged, and End fails a test for any logged error that is not announced
        // here.
        ExpectedErrors.Add("Out of sugar");
        Run.Play(() => Player.Tap("Button"));
        Assert.That(TakeHeard(), Is.EqualTo("Button down, List grip, Button up, Button click, List cancel, List release"));
        // The same two controls are pressed again, to show that the error left no half-finished
        // press behind.
        button.Clicked = null;
        Run.Play(() => Player.Tap("Button"));
        Assert.That(TakeHeard(), Is.EqualTo("Button down, List grip, Button up, Button click, List release"));
    }

    [Test]
    public void WatchersHearWhatLiesUnderAPress()
    {
        // InputDetected comes before Down and Up, and it comes for any press. Down and Up need
        // something under the pointer: the wall is enough, even with 0 controls, while the empty
        // corner raises neither.
        InputManager.InputDetected += raw => Heard.Add($"any {raw.Controls.Length}");
        InputManager.Down += raw => Heard.Add($"down {raw.Controls.Length}");
        InputManager.Up += raw => Heard.Add($"up {raw.Controls.Length}");
        Box("Wall", Page);
        Run.Play(() => Player.Tap("Wall"));
        Assert.That(TakeHeard(), Is.EqualTo("any 0, down 0, any 0, up 0"));
        Run.Play(() => Player.Tap(Aside));
        Assert.That(TakeHeard(), Is.EqualTo("any 0, any 0"));
    }

    [Test]
    public void ThePointerHoversOneThingAfterTheOtherAndNothingInTheBars()
    {
        Screen.Resize(3000, 1000);
        Box<HoverTarget>("Left", Page, new(-7, 0, 0));
        Box<HoverTarget>("Right", Page, new(0, 0, 0));
        Mouse(PointerPhase.Moved, OnScreen(new(-7, 0, 0)));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Left enter, Left over -7"));
        Mouse(PointerPhase.Moved, OnScreen(default));
        // The wheel turns in the same frame in which the pointer moves on, so the scroll must go
        // to Right already. Right is entered before Left is told of its exit.
        Input.FeedWheel(new(0, 2));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Right scroll 2, Right enter, Right over 0, Left exit"));

        // This point lies in the bar to the left of the picture. The old target is left and no new
        // one is entered.
        Mouse(PointerPhase.Moved, new(-200, 500));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Right exit"));
    }

    [Test]
    public void APressBeginsInsideTheGamesPictureAndGoesOnAtItsEdge()
    {
        Screen.Resize(3000, 1000);
        Box<Button>("Edge", Page, new(-7, 0, 0));
        // A press that begins in the bar is ignored, although the nearest point of the picture
        // would lie on the button.
        Mouse(PointerPhase.Down, new(-200, 500));
        Mouse(PointerPhase.Up, new(-200, 500));
        Run.Step();
        Assert.That(TakeHeard(), Is.Empty);

        // A press that began inside goes on when the pointer leaves the picture, with its point
        // held at the edge, x = 1. The box spans -8 to -6 and so still lies under that point,
        // which is why no up is heard.
        Mouse(PointerPhase.Down, OnScreen(new(-7, 0, 0)));
        Mouse(PointerPhase.Moved, new(-200, 500));
        Run.Step(2);
        Assert.That(TakeHeard(), Is.EqualTo("Edge down"));
        Assert.That(InputManager.InputPoint.Position.X, Is.EqualTo(1));
    }

    [Test]
    public void OneFingerIsFollowedAtATime()
    {
        Box<Button>("A", Page, new(-4, 0, 0));
        Box<Button>("B", Page, new(4, 0, 0));
        Finger(PointerPhase.Down, 0, OnScreen(new(-4, 0, 0)));
        Run.Step();
        // Finger 0 still holds A, so a whole tap of finger 1 passes without a sound from B and
        // without disturbing the press of A.
        Finger(PointerPhase.Down, 1, OnScreen(new(4, 0, 0)));
        Finger(PointerPhase.Up, 1, OnScreen(new(4, 0, 0)));
        Run.Step();
        Finger(PointerPhase.Up, 0, OnScreen(new(-4, 0, 0)));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("A down, A up, A click"));
    }

    [Test]
    public void SwitchedOffNothingIsHeardAndNothingTakenUpAgain()
    {
        Box<Button>("Button", Page);
        Mouse(PointerPhase.Down, OnScreen(default));
        Run.Step();
        // The frame that runs while input is off drops the press for good. The button gets no up
        // and no cancel, and the later release finds nothing to finish.
        InputManager.Enable = false;
        Run.Step();
        InputManager.Enable = true;
        Mouse(PointerPhase.Up, OnScreen(default));
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("Button down"));
    }

    [Test]
    public void TheBackKeyIsHeardUnlessItPutsAKeyboardAway()
    {
        InputManager.BackKeyPressed += () => Heard.Add("back");
        // While the keyboard is open the first Escape just closes it. The watcher hears the second
        // one.
        OnScreenKeyboard.Open("");
        Run.Step();
        Player.Press(Key.Escape);
        Run.Step();
        Assert.That(TakeHeard(), Is.Empty);
        Player.Press(Key.Escape);
        Run.Step();
        Assert.That(TakeHeard(), Is.EqualTo("back"));
    }
}
