/*
 * Gives UI tests a fresh game each, helpers that place and press things, and small controls that
 * record their calls. Begin starts the game, loads the cameras, initialises the managers and lets
 * one frame pass before the test body runs. The test then adds boxes, feeds input and steps the
 * game, and the controls write to Heard in the order in which they are called. End collects the
 * errors, disposes the game and fails the test if an unannounced error was logged.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

/// <summary>A headless game with the shipped cameras, and objects on its layers that record what they are told.</summary>
public abstract class UiTest
{
    /// <summary>
    /// Layer numbers, not masks: a mask needs 1 &lt;&lt; Page. Popup is hit before Page, and Page
    /// before Interactive.
    /// </summary>
    protected const int Interactive = 15, Page = 9, Popup = 11;

    /// <summary>
    /// Static, so that the controls can write to it without knowing their test. Tests that ran side
    /// by side would mix their records.
    /// </summary>
    protected static readonly List<string> Heard = [];

    protected TestGame Run { get; private set; } = null!;
    /// <summary>Parts of the errors that the test wants in the log.</summary>
    protected List<string> ExpectedErrors { get; } = [];
    protected Player Player { get; } = new();

    /// <summary>The options of the game. Null plays the shipped content.</summary>
    protected virtual GameOptions? Options => null;

    [SetUp]
    public void Begin()
    {
        // Read anew for each test, so a derived class changes the game by overriding Options.
        Run = new(Options);
        Heard.Clear();
        ExpectedErrors.Clear();
        CameraAnchor.Init();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Recycler.AfterSceneLoad();
        InputManager.Init();
        BackManager.Init();
        ScreenUtility.Init();
        Run.Step();
    }

    [TearDown]
    public void End()
    {
        // An error is forgiven if it contains one of the expected parts, so "Out of sugar" also
        // covers a longer message. The array is made before the game is disposed, and the check
        // comes last so that a failure does not skip the disposal.
        var errors = Run.Errors.Where(e => !ExpectedErrors.Exists(e.Contains)).ToArray();
        Run.Dispose();
        Assert.That(errors, Is.Empty);
    }

    /// <summary>Creates a touchable object of two by two units on a layer.</summary>
    protected static SceneObject Box(string name, int layer, Vector3 place = default, SceneObject? parent = null)
    {
        var o = new SceneObject(name, parent) { Layer = layer };
        // Set after the parent, as a world position, so a child's place does not depend on where
        // its parent stands.
        o.Transform.Position = place;
        // Two units wide around the middle, so a box at x = 4 reaches from 3 to 5.
        o.Add<BoxCollider2D>().Size = new(2);
        return o;
    }

    protected static T Box<T>(string name, int layer, Vector3 place = default, SceneObject? parent = null) where T : Component =>
        Box(name, layer, place, parent).Add<T>();

    protected static string TakeHeard()
    {
        var heard = string.Join(", ", Heard);
        Heard.Clear();
        return heard;
    }

    /// <summary>
    /// The layer chooses the camera that converts the place, since cameras can differ in zoom and
    /// position. The depth is dropped.
    /// </summary>
    protected static Vector2 OnScreen(Vector3 place, int layer = Page)
    {
        var point = CameraManager.GetScreenPosition(layer, place);
        return new(point.X, point.Y);
    }

    /// <summary>
    /// Uses pointer 0 and is not a touch. Several events may be fed before a frame, and they are
    /// handled in that order.
    /// </summary>
    protected static void Mouse(PointerPhase phase, Vector2 place) => Input.Feed(new(phase, 0, 0, place, false));
    protected static void Finger(PointerPhase phase, int finger, Vector2 place) => Input.Feed(new(phase, finger, 0, place, true));

    protected sealed class Button : Component, IClickable, IPressable
    {
        public Action? Clicked;

        public void OnClick()
        {
            // Recorded before the handler runs, so the click is in the record even if the handler
            // throws.
            Heard.Add($"{Name} click");
            Clicked?.Invoke();
        }

        public void OnDown(InputPoint point) => Heard.Add($"{Name} down");
        public void OnUp(InputPoint point) => Heard.Add($"{Name} up");
    }

    protected sealed class ScrollList : Component, IHoldable, ICancelable, IChildControlDetectable
    {
        /// <summary>
        /// Units added on each hold, which imitates a list dragged along by the pointer. At zero
        /// the list stays where it is.
        /// </summary>
        public Vector3 Step;

        public void OnDown(InputPoint point) => Heard.Add($"{Name} grip");
        public void OnHold(InputPoint point) => Transform.Position += Step;
        public void OnRelease(InputPoint point) => Heard.Add($"{Name} release");
        public void OnCancel() => Heard.Add($"{Name} cancel");
    }

    protected sealed class HoverTarget : Component, IHoverable, IScrollable
    {
        public void OnHoverEnter(Vector2 position) => Heard.Add($"{Name} enter");
        public void OnHoverOver(Vector2 position) => Heard.Add($"{Name} over {MathF.Round(position.X)}");
        public void OnHoverExit() => Heard.Add($"{Name} exit");

        public void OnScroll(Vector2 scrollDelta)
        {
            // A scroll without movement is left out, so that frames in which the wheel rests add
            // nothing to the record.
            if (scrollDelta != default)
                Heard.Add($"{Name} scroll {scrollDelta.Y}");
        }
    }

    protected sealed class Glass : Component, IThrough;

    /// <summary>
    /// Hears presses on its children and keeps them from the parents above it, which is how it
    /// differs from ScrollList.
    /// </summary>
    protected sealed class Bar : Component, IChildControlDetectable, IParentControlDetectionBlocker, IHoldable
    {
        public void OnDown(InputPoint point) => Heard.Add($"{Name} grip");
        public void OnHold(InputPoint point) { }
        public void OnRelease(InputPoint point) => Heard.Add($"{Name} release");
    }
}
