/*
 * Checks dragging, gliding, zooming and focusing of a scroll view in a small trial scene. Pointer
 * events are given in world places, which OnScreen turns into screen places and Feed passes to the
 * input; a step then lets the view act on them. The content may move as far as 10 to the right,
 * the edge that several tests measure from.
 */
namespace Lumora.Tests;

public class ScrollViewTests : GameTest
{
    private ScrollView _view = null!;

    private float Zoom => _view.Container.Scale.X;

    [SetUp]
    public void ShowTheStreet()
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Scene.Load("Trials/Widgets/Scrolling");
        _view = Scene.FindFirst<ScrollView>()!;
        Run.Step();
    }

    [TestCase(-2, 1)]
    [TestCase(0.5f, 1)]
    [TestCase(3, 1 / 3f)]
    public void BeyondTheEdgeTheContentFollowsLess(float beyond, float share)
    {
        // The finger goes down before the content is moved, so that only the later move of 0.3
        // counts as dragging. At 3 beyond the edge it moves the content by a third of that, from
        // 13 to 13.1.
        Feed(PointerPhase.Down, default);
        Run.Step();
        _view.ContainerPosition = new(10 + beyond, 0);
        Feed(PointerPhase.Moved, new(0.3f, 0));
        Run.Step();
        Assert.That(_view.ContainerPosition.X, Is.EqualTo(10 + beyond + 0.3f * share).Within(1e-3));
    }

    [Test]
    public void ItGlidesOnSpringsBackAndThenRests()
    {
        Run.Play(() => new Player().Drag(0.2, OnScreen(new(-4, 0)), OnScreen(new(2, 0))));
        // At release the content is still inside the edge, so whatever carries it beyond 10 is its
        // own speed.
        var (released, furthest) = (_view.ContainerPosition.X, 0f);
        for (var i = 0; i < 400; i++)
        {
            Run.Step();
            furthest = Math.Max(furthest, _view.ContainerPosition.X);
        }
        Assert.That((released < 8, furthest > 10), Is.EqualTo((true, true)));
        var rest = _view.ContainerPosition;
        Assert.That(rest.X, Is.EqualTo(10).Within(0.002));
        // A resting view must not allocate memory in its steps, nor creep on.
        Assert.That(Memory.Taken(() => Run.Step(10)), Is.Zero);
        Assert.That(_view.ContainerPosition, Is.EqualTo(rest));
    }

    [TestCase(0.5f, 1.1f)]
    [TestCase(20, 2.5f)]
    public void TheWheelZoomsAboutThePointer(float notches, float zoom)
    {
        // Automatic zoom is off so that only the wheel changes the scale. Half a notch adds 0.1,
        // and twenty notches stop at the limit of 2.5.
        _view.AutoZoom = false;
        Feed(PointerPhase.Moved, new(3, -2));
        Input.FeedWheel(new(0, notches));
        Run.Step();
        Assert.That(Zoom, Is.EqualTo(zoom).Within(1e-5));
        // The point of the content that lay under the pointer at zoom 1 must still lie there.
        Assert.That(Vector3.Distance(_view.Container.Transform.ToWorld(new(3, -2, 0)), new(3, -2, 0)), Is.LessThan(1e-3));
    }

    [Test]
    public void APinchStopsAtTheLimitAndTheZoomComesBack()
    {
        // The fingers close from 10 apart to 2, which would be a zoom of 0.2, but the pinch stops
        // at 0.7. After release the zoom returns to 0.8.
        foreach (var (phase, apart) in ((PointerPhase, float)[])[(PointerPhase.Down, 5), (PointerPhase.Moved, 1), (PointerPhase.Up, 1)])
        {
            Feed(phase, new(-apart, 0), finger: 0);
            Feed(phase, new(apart, 0), finger: 1);
            Run.Step();
            Assert.That(Zoom, Is.EqualTo(apart == 5 ? 1 : 0.7f).Within(0.005));
        }
        Run.Step(400);
        Assert.That(Zoom, Is.EqualTo(0.8f));
    }

    [Test]
    public void TheLastFocusWinsAndNoTouchDisturbsIt()
    {
        var first = _view.Focus(new(5, 5), 1, 1);
        Run.Step(10);
        var second = _view.Focus(new(1, -3), 0.5f, 2);
        // A second focus completes the first one's task, so its caller does not wait forever. The
        // collider is off meanwhile, which keeps touches away.
        Assert.That((first.IsCompleted, _view.IsFocusing, _view.Collider!.Enabled), Is.EqualTo((true, true, false)));
        Run.Play(() => second);
        // The content moves against the focus, multiplied by the zoom: -1 * 2 = -2. The instant
        // focus below gives 3 * 2 = 6 for the height, the animated one ends 1 higher.
        Assert.That((_view.ContainerPosition, Zoom, _view.IsFocusing, _view.Collider.Enabled), Is.EqualTo((new Vector2(-2, 7), 2f, false, true)));
        _view.FocusInstantly(new(1, -3), 2);
        Assert.That(_view.ContainerPosition, Is.EqualTo(new Vector2(-2, 6)));
    }

    [Test]
    public void TheHouseMovesItsBoundsByItsOffset()
    {
        var plain = _view.ScrollBounds;
        // Replaces the container after the plain bounds were read; an offset of 5 up moves both
        // limits down by 5.
        _view.Container = new SceneObject("House", _view.Object).Add<HouseScrollContainer>();
        Json.Overwrite(_view.Container, """{ "_size": [36, 64], "_offset": [0, 5] }""");
        Assert.That((_view.ScrollBounds.Y, _view.ScrollBounds.MaxY), Is.EqualTo((plain.Y - 5, plain.MaxY - 5)).Within(1e-4));
    }

    [Test]
    public void WithoutACameraItKeepsItsSize()
    {
        var size = _view.ScaledSize;
        // The view must report the missing camera once and keep its last size.
        Scene.FindFirst<FlatCamera>()!.Object.Root.Destroy();
        _view.UpdateSize();
        Assert.That(Run.Errors, Is.EqualTo(["UICamera is missing"]));
        Assert.That(_view.ScaledSize, Is.EqualTo(size));
    }

    private static Vector2 OnScreen(Vector2 place) => CameraManager.GetScreenPosition(LayerHelper.Interactive, new(place, 0)).AsVector2();

    /// <summary>
    /// Without a finger the event has the id 0 and is not marked as a touch; a pinch needs two
    /// named fingers.
    /// </summary>
    private static void Feed(PointerPhase phase, Vector2 place, int? finger = null) => Input.Feed(new(phase, finger ?? 0, 0, OnScreen(place), finger is not null));
}
