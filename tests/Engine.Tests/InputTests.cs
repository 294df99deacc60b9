/*
 * Feeds raw pointer, key and text input and checks what a game sees of it frame by frame. Fed
 * input waits until Step, which turns it into this frame's events, touches and key states and
 * drops those of the frame before. Heard and Fingers write the two views of pointers as text: the
 * events in full order, and the touches with one phase for each frame. The helpers feed a mouse or
 * a finger and differ in the last argument.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class InputTests
{
    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End() => _game.Dispose();

    /// <summary>
    /// A hundred clicks between two frames give 200 events, none merged or lost. The last is a
    /// release, so the button is not held afterwards.
    /// </summary>
    [Test]
    public void EveryPressAndReleaseBetweenTwoFramesArrivesInOrder()
    {
        for (var i = 0; i < 100; i++)
        {
            Mouse(PointerPhase.Down, 10 + i, 5);
            Mouse(PointerPhase.Up, 10 + i, 5);
        }
        Assert.That(Input.Events, Is.Empty);
        _game.Step();

        Assert.That(Input.Events.Select(e => (e.Phase, e.Position.X)), Is.EqualTo(
            Enumerable.Range(10, 100).SelectMany(x => new[] { (PointerPhase.Down, (float)x), (PointerPhase.Up, x) })));
        Assert.That(Input.IsHeld(0), Is.False);
        _game.Step();
        Assert.That(Input.Events, Is.Empty);
    }

    /// <summary>
    /// A move replaces the move before it, but not across a press: 1 gives way to 2, the press
    /// stands between, and 3 gives way to 4.
    /// </summary>
    [Test]
    public void OfManyMovesOnlyTheLastBeforeAPressCounts()
    {
        Mouse(PointerPhase.Moved, 1, 1);
        Mouse(PointerPhase.Moved, 2, 2);
        Mouse(PointerPhase.Down, 2, 2);
        Mouse(PointerPhase.Moved, 3, 3);
        Mouse(PointerPhase.Moved, 4, 4);
        _game.Step();

        Assert.That(Heard, Is.EqualTo("Moved 2, Down 2, Moved 4"));
        Assert.That((Input.IsHeld(0), Input.MousePosition), Is.EqualTo((true, new Vector2(4, 4))));
    }

    /// <summary>
    /// The press at -20 lies outside, so neither it nor its release is heard, only the move. A
    /// press that began inside goes on outside, with positions held to the edge: -300 becomes 0,
    /// and 100 beyond the width becomes the width.
    /// </summary>
    [Test]
    public void APressBeginsInsideTheScreenAndGoesOnAtItsEdge()
    {
        Mouse(PointerPhase.Down, -20, 50);
        Mouse(PointerPhase.Moved, 30, 50);
        Mouse(PointerPhase.Up, 40, 50);
        _game.Step();
        Assert.That(Heard, Is.EqualTo("Moved 30"));

        Mouse(PointerPhase.Down, 40, 50);
        Mouse(PointerPhase.Moved, -300, 50);
        _game.Step();
        Assert.That(Heard, Is.EqualTo("Down 40, Moved 0"));
        Assert.That(Input.IsMouseInside, Is.False);
        Mouse(PointerPhase.Up, Screen.Width + 100, 50);
        _game.Step();
        Assert.That(Heard, Is.EqualTo($"Up {Screen.Width}"));
    }

    [Test]
    public void LettingGoEndsEveryPressAndKeyOnce()
    {
        Mouse(PointerPhase.Down, 5, 5);
        Finger(PointerPhase.Down, 3, 9);
        Input.Feed(Key.A, true);
        _game.Step();
        Input.Feed(Key.B, true);
        Input.LetGo();
        // The real release arrives after LetGo has already ended the press, and must not be heard
        // as a second end.
        Mouse(PointerPhase.Up, 5, 5);
        _game.Step();

        Assert.That(Heard, Is.EqualTo("Cancelled 5, Cancelled 9"));
        Assert.That(Input.Touches.Single().Phase, Is.EqualTo(TouchPhase.Cancelled));
        Assert.That((Input.IsHeld(0), Input.IsDown(Key.A), Input.IsDown(Key.B)), Is.EqualTo((false, false, false)));
    }

    /// <summary>
    /// Code that looks at touches once a frame would miss a tap that began and ended in between.
    /// The touch therefore shows Began first, already at its last place 12, and Ended one frame
    /// later, after which it is gone.
    /// </summary>
    [Test]
    public void ATapShorterThanAFrameBeginsInOneFrameAndEndsInTheNext()
    {
        Finger(PointerPhase.Down, 0, 10);
        Finger(PointerPhase.Moved, 0, 12);
        Finger(PointerPhase.Up, 0, 12);
        Finger(PointerPhase.Down, 1, 50);
        _game.Step();
        Assert.That(Fingers, Is.EqualTo("0 Began 12, 1 Began 50"));
        Assert.That(Input.IsMousePresent, Is.False);

        Finger(PointerPhase.Moved, 1, 55);
        _game.Step();
        Assert.That(Fingers, Is.EqualTo("0 Ended 12, 1 Moved 55"));
        // From 50 to 55. Finger 1 is still second in the list, because the ended touch of finger 0
        // stays for this frame.
        Assert.That(Input.Touches[1].Delta.X, Is.EqualTo(5));
        _game.Step();
        Assert.That(Fingers, Is.EqualTo("1 Stationary 55"));

        Mouse(PointerPhase.Moved, 1, 1);
        // Needs no step, unlike events and touches.
        Assert.That(Input.IsMousePresent);
    }

    /// <summary>
    /// Both taps have finger number 0, so the number alone does not identify a touch. The first
    /// keeps its place 10 while the second moves on to 33.
    /// </summary>
    [Test]
    public void TwoTapsOfAFingerInOneFrameStayTwo()
    {
        Finger(PointerPhase.Down, 0, 10);
        Finger(PointerPhase.Up, 0, 10);
        Finger(PointerPhase.Down, 0, 30);
        Finger(PointerPhase.Moved, 0, 33);
        _game.Step();
        Assert.That(Fingers, Is.EqualTo("0 Began 10, 0 Began 33"));
        Finger(PointerPhase.Up, 0, 33);
        _game.Step();
        Assert.That(Fingers, Is.EqualTo("0 Ended 10, 0 Ended 33"));
    }

    /// <summary>
    /// The second Backspace without a release is a key repeat: it types another \b. The key counts
    /// as having gone down in this frame although it is already up again.
    /// </summary>
    [Test]
    public void KeysAreHeardOnceAndTypingKeepsItsOrder()
    {
        Input.FeedText("Ana");
        Input.Feed(Key.Backspace, true);
        Input.Feed(Key.Backspace, true);
        Input.Feed(Key.Backspace, false);
        Input.FeedText("é");
        _game.Step();
        Assert.That(Input.Typed, Is.EqualTo("Ana\b\bé"));
        Assert.That((Input.WentDown(Key.Backspace), Input.IsDown(Key.Backspace)), Is.EqualTo((true, false)));
        _game.Step();
        Assert.That((Input.Typed, Input.WentDown(Key.Backspace)), Is.EqualTo(("", false)));
    }

    private static string Heard => string.Join(", ", Input.Events.Select(e => $"{e.Phase} {e.Position.X}"));
    private static string Fingers => string.Join(", ", Input.Touches.Select(t => $"{t.Finger} {t.Phase} {t.Position.X}"));

    private static void Mouse(PointerPhase phase, float x, float y) => Input.Feed(new(phase, 0, 0, new(x, y), false));
    private static void Finger(PointerPhase phase, int finger, float x) => Input.Feed(new(phase, finger, 0, new(x, 5), true));
}
