/*
 * Tests the scrolling lists: where elements are placed, how far and how fast the container moves
 * under code, finger and wheel, and how elements return to the recycler. Lend registers templates
 * by type before a test, and List then builds a view of 10 by 10 units around the origin and fills
 * it with cards 4 units wide and high, so most expected numbers follow from edges at -5 and 5.
 * Drag and Release imitate a finger a frame at a time. Elements stand still inside the container;
 * scrolling moves the container, to negative X in a row and positive Y in a column.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;
using static Velmoran.UI.ListView.AnchorPosition;

namespace Velmoran.Tests;

public class ListTests : UiTest
{
    private const float Frame = 1 / 60f;

    /// <summary>
    /// A list gets its elements from the recycler by type, so the templates must be registered
    /// before List adds a card. The adapter's template has no size because it takes the size of
    /// what it wraps.
    /// </summary>
    [SetUp]
    public void Lend()
    {
        Lend<Card>(new(4, 4));
        Lend<Line>(new(4, 4));
        Lend<RecyclableListElementAdapter>(default);
    }

    [Test]
    public void ElementsStandSideBySideOrOneBelowTheOther()
    {
        var row = List<HorizontalListView>(cards: 5);
        // The first card's edge touches the view's edge at -5, so its middle is at -3, and the
        // rest follow every 4 units. Content of 20 in a view of 10 leaves 10 units to scroll, so
        // -5 is halfway.
        Assert.That(row.Items.Select(i => i.LocalPosition.X), Is.EqualTo(new[] { -3, 1, 5, 9, 13 }));
        Assert.That((row.ContentLength, row.ContainerMaxPosition, row.ContainerMinPosition), Is.EqualTo((20, 0, -10)));
        row.Container.LocalPosition = new(-5, 0, 0);
        Assert.That(row.ContainerNormalizedPosition, Is.EqualTo(0.5f));

        var column = List<VerticalListView>(cards: 5);
        Assert.That(column.Items.Select(i => i.LocalPosition.Y), Is.EqualTo(new[] { 3, -1, -5, -9, -13 }));
        Assert.That((column.ContentLength, column.ContainerMinPosition, column.ContainerMaxPosition), Is.EqualTo((20, 0, 10)));
        column.SetContainerNormalizedPosition(1);
        Assert.That(column.Container.LocalPosition.Y, Is.EqualTo(10));
    }

    // A view of 10 with indents of 1 and 2; the elements stand at -2, 2.5, 7, 11.5 and 16.
    [TestCase(0, StartListArea, 0)]
    [TestCase(2, StartListArea, -9)]
    [TestCase(2, Center, -7.5f)]
    [TestCase(2, EndListArea, -6)]
    [TestCase(0, Center, 0)]
    [TestCase(4, StartListArea, -15)]
    [TestCase(5, Center, -3)]
    [TestCase(-1, Center, -3)]
    public void AnElementComesToItsAnchorAsFarAsTheListGoes(int index, ListView.AnchorPosition anchor, float x)
    {
        // The indents leave an area from -4 to 3 with its middle at -0.5. Element 2 at 7 has its
        // left edge at 5, so it needs -9 to start the area, -7.5 to be centred and -6 to end it.
        // Content of 25 limits the way to -15, which stops element 4 short of -18. An index
        // outside the list leaves the container at -3.
        var row = List<HorizontalListView>(cards: 5, """{ "Space": 0.5, "_leftIndent": 1, "_rightIndent": 2 }""");
        var column = List<VerticalListView>(cards: 5, """{ "Space": 0.5, "_topIndent": 1, "_bottomIndent": 2 }""");
        row.Container.LocalPosition = new(-3, 0, 0);
        column.Container.LocalPosition = new(0, 3, 0);
        row.Show(index, anchor);
        column.Show(index, anchor);
        Assert.That((row.Container.LocalPosition.X, column.Container.LocalPosition.Y), Is.EqualTo((x, -x)));
    }

    [Test]
    public void AListScrollsByItselfWhileNothingCanBeTouched()
    {
        var row = List<ScrollableHorizontalListView>(cards: 5);
        Box<Button>("Button", Page, new(0, 6, 0));
        var scroll = row.DoShow(2, StartListArea, 0.5f, Eases.OutQuad);
        Run.Step(15);
        // Fifteen frames are half of the 0.5 s, where OutQuad has covered three quarters of the
        // way to -8.
        Assert.That(row.Container.LocalPosition.X, Is.EqualTo(-6).Within(0.1));
        Run.Play(() => Player.Tap("Button"));
        Run.Step(20);
        // The empty string shows that the tap made during the scroll was swallowed, not delayed
        // until the list had arrived.
        Assert.That((scroll.IsCompletedSuccessfully, row.Container.LocalPosition.X, TakeHeard()), Is.EqualTo((true, -8, "")));
        Run.Play(() => Player.Tap("Button"));
        Assert.That(TakeHeard(), Does.Contain("Button click"));

        // A call that cannot scroll must not leave input blocked. An unknown index completes at
        // once; an unknown anchor fails through the returned task, so the call itself does not
        // throw.
        Assert.That(row.DoShow(-1, Center, 1, Eases.Linear).IsCompleted);
        var wrong = row.DoShow(1, (ListView.AnchorPosition)7, 1, Eases.Linear);
        Assert.That((wrong.Exception?.InnerException as ArgumentOutOfRangeException)?.ParamName, Is.EqualTo("anchorPosition"));
        Run.Play(() => Player.Tap("Button"));
        Assert.That(TakeHeard(), Does.Contain("Button click"));

        // The list is destroyed while it scrolls: whoever awaits the scroll goes on, and the screen can be touched again.
        scroll = row.DoShow(4, EndListArea, 1, Eases.Linear);
        row.Object.Destroy();
        Assert.That(scroll.IsCompletedSuccessfully);
        Run.Play(() => Player.Tap("Button"));
        Assert.That(TakeHeard(), Does.Contain("Button click"));
    }

    // Half a unit of way would take 0.22 s, and ten units a whole second.
    [TestCase(1, 0.5f, 0.25f)]
    [TestCase(1, 1.4f, 0.374f)]
    [TestCase(4, 0, 0.6f)]
    public void AColumnTakesLongerForALongWay(int index, float from, float seconds)
    {
        var column = List<ScrollableListView>(cards: 5);
        // Element 1 belongs at 4, so the container starts the given distance before that. Element
        // 4 starts from 0 and is stopped by the list's end at 10.
        column.Container.LocalPosition = new(0, index == 1 ? column.GetNewPosition(1, StartListArea).Y - from : 0, 0);
        var arrived = 0;
        var scroll = column.DoCalculatedShow(index, StartListArea, 0.6f, Eases.Linear, () => arrived++);
        // Stops shortly before the expected end to show that the callback has not run yet; three
        // more frames must then be enough.
        Run.Step((int)(seconds / Frame) - 1);
        Assert.That(arrived, Is.Zero);
        Run.Step(3);
        Assert.That((arrived, scroll.IsCompleted, column.Container.LocalPosition.Y), Is.EqualTo((1, true, index == 1 ? 4 : 10)));
    }

    [Test]
    public void AColumnThatIsThereAlreadyHasNoWayToGo()
    {
        var column = List<ScrollableListView>(cards: 5);
        var arrived = 0;
        // A target already reached, or just 0.05 away, completes at once and still runs its
        // callback. A missing index completes without it; the 10 would show up in the sum.
        Assert.That(column.DoShow(0, EndListArea, 1, Eases.Linear, () => arrived++).IsCompleted);
        Assert.That(column.Scroll(new(0, 0.05f, 0), 1, Eases.Linear, () => arrived++).IsCompleted);
        Assert.That(column.DoShow(5, Center, 1, Eases.Linear, () => arrived += 10).IsCompleted);
        Assert.That(arrived, Is.EqualTo(2));

        // A jump elsewhere and an emptied list both end the scroll that was running.
        column.DoShow(4, StartListArea, 1, Eases.Linear, () => arrived++).Forget();
        Run.Step(10);
        column.Show(1, StartListArea);
        // Longer than the 60 frames the interrupted scroll had asked for: its callback must stay
        // silent and the container must stay where the jump put it.
        Run.Step(90);
        Assert.That((arrived, column.Container.LocalPosition.Y), Is.EqualTo((2, 4)));
    }

    [Test]
    public void ElementsThatHaveGrownPushTheOthersDown()
    {
        var column = List<ScrollableListView>(cards: 4, """{ "Space": 1, "_topIndent": 0.5 }""");
        // With an indent of 0.5 the first card ends at 0.5. After the gap of 1 the grown one spans
        // -0.5 to -8.5, so its middle is -4.5, and the two below follow from its new edge.
        column.Items[1].Size = new(4, 8);
        column.RecalculatePositions();
        Assert.That(column.Items.Select(i => i.LocalPosition.Y), Is.EqualTo(new[] { 2.5f, -4.5f, -11.5f, -16.5f }));
    }

    [TestCase(0)]
    [TestCase(1000)]
    public void TheFirstElementInABandOfTheScreenIsFoundBeforeItsPopupIsShown(float parked)
    {
        var column = List<ScrollableListView>(cards: 5);
        column.Position = new(parked, parked, 0);
        // The band is a fraction of the screen's height counted from the bottom: the lower half
        // first meets the card at -1, the upper half the one at 3, and a band above the screen
        // gives -1. The answers must not depend on where the list itself is parked.
        Assert.That((column.GetNearestItemIndex(0, 0.5f), column.GetNearestItemIndex(0.5f, 1), column.GetNearestItemIndex(1, 2)), Is.EqualTo((1, 0, -1)));
    }

    [Test]
    public void TheListFollowsTheFingerOneFrameLateAndHalfAsFarAtAnEnd()
    {
        var row = List<HorizontalListView>(cards: 5);
        // A place shows the finger of the frame before. The first step of -1 counts as -0.5; the
        // next two count in full, giving -2.5 and -5.5.
        var places = Drag(row, 0, -1, -3, -6, -6, -6);
        // The list rested at its start, where only half of a drag counts.
        Assert.That(places, Is.EqualTo(new[] { 0, 0, -0.5f, -2.5f, -5.5f, -5.5f }).Within(1e-3));
        // Holding still lets the speed die away, so the release must not start a coast.
        Run.Step(20);
        Release();
        Run.Step(5);
        Assert.That(row.Container.LocalPosition.X, Is.EqualTo(-5.5f).Within(1e-2), "It was held still before it was let go");
    }

    [TestCase(60)]
    [TestCase(125)]
    [TestCase(144)]
    public void EqualFlicksEndAtTheSamePlaceHoweverOftenTheScreenIsDrawn(int framesPerSecond)
    {
        // The finger moves by 30 units a second and is sampled 60 times a second.
        var row = List<HorizontalListView>(cards: 50);
        Drag(row, 0);
        var frames = 0.1 * framesPerSecond;
        for (var i = 1; i <= frames; i++)
        {
            // The integer division repeats a finger position across several frames when drawing is
            // faster than sampling. At 144 frames a second the finger first moves in frame 3.
            Mouse(PointerPhase.Moved, OnScreen(new(-0.5f * (i * 60 / framesPerSecond), 0, 0)));
            Run.Step(1, 1.0 / framesPerSecond);
        }
        Release();
        Run.Step(300);
        Assert.That(row.Container.LocalPosition.X, Is.EqualTo(-16).Within(3));
    }

    [Test]
    public void ALiftedFingerLetsItCoastAndACancelStopsIt([Values] bool cancel)
    {
        var row = List<HorizontalListView>(cards: 50);
        Drag(row, 0, -0.5f, -1, -1.5f, -2);
        // Half a unit in a sixtieth of a second is 30 a second. The speed is positive although X
        // falls: it counts towards the end of the list.
        Assert.That(row.Velocity, Is.EqualTo(30).Within(2));
        var from = row.Container.LocalPosition.X;
        if (cancel)
            InputManager.OnTransitionStart();
        Release();

        // Whatever the length of the frames, the list never goes back, never gets faster and comes to rest before long.
        var (last, speed) = (from, row.Velocity);
        // Mixes long, very short and normal frames, so a coast that depended on the frame length
        // would break one of the two conditions below.
        foreach (var frame in Enumerable.Range(0, 400).Select(i => (i % 5) switch { 0 => 0.05, 1 => 0.004, _ => Frame }))
        {
            Run.Step(1, frame);
            Assert.That((row.Container.LocalPosition.X <= last, row.Velocity <= speed), Is.EqualTo((true, true)));
            (last, speed) = (row.Container.LocalPosition.X, row.Velocity);
        }
        Assert.That(speed, Is.Zero);
        // This is the way of a speed that loses twice itself every second.
        Assert.That(from - last, Is.EqualTo(cancel ? 0 : 15).Within(cancel ? 1e-4 : 1.5));
    }

    /// <summary>
    /// The first case pulls a full list down past its top. The second pushes up a single card,
    /// which is shorter than the view and so has nowhere to scroll.
    /// </summary>
    [TestCase(6, 5)]
    [TestCase(-6, 1)]
    public void PulledBeyondAnEndItSpringsBackAndStays(float way, int cards)
    {
        var column = List<VerticalListView>(cards);
        var start = column.Container.LocalPosition.Y;
        // The last place is given twice because the list lags one frame behind the finger. Beyond
        // an end half of the way counts, so 6 units become 3.
        Drag(column, 0, -way / 3, -way / 1.5f, -way, -way);
        Release();
        var beyond = column.Container.LocalPosition.Y - start;
        Assert.That(beyond, Is.EqualTo(-way / 2).Within(0.01));
        Run.Step();
        // The spring takes back ten times the distance per second, a sixth of it in this frame: 3
        // units become 2.5.
        Assert.That(column.Container.LocalPosition.Y - start, Is.EqualTo(beyond * (1 - 10 * Frame)).Within(0.01));
        Run.Step(60);
        Assert.That(column.Container.LocalPosition.Y, Is.EqualTo(start).Within(0.01));
    }

    [Test]
    public void InAWindowThatHasBecomeMuchLowerTheElementsComeBackIntoView()
    {
        var column = List<VerticalListView>(cards: 0);
        // In a view 50 high the card's place is 25 - 2 = 23, far above the later view. After the
        // shrink it must come to 5 - 2 = 3 without being touched.
        column.BoxCollider!.Size = new(10, 50);
        column.Add<Card>();
        column.BoxCollider.Size = new(10);
        Run.Step(120);
        Assert.That(column.Items[0].Position.Y, Is.EqualTo(3).Within(0.01));
    }

    [Test]
    public void AFlickOfTwoSlowFramesIsNotLost()
    {
        var column = List<VerticalListView>(cards: 50);
        Mouse(PointerPhase.Down, OnScreen(default));
        Run.Step(1, 0.06);
        // No move event comes between press and release, so the way of 2 units is known from the
        // release alone. Half of it counts at the start of the list, hence about 1, and the speed
        // gained must carry it past 8.
        Mouse(PointerPhase.Up, OnScreen(new(0, 2, 0)));
        Run.Step(2, 0.06);
        Assert.That(column.Container.LocalPosition.Y, Is.GreaterThan(0.9f));
        Run.Step(200);
        Assert.That(column.Container.LocalPosition.Y, Is.GreaterThan(8));
    }

    [Test]
    public void TheMouseWheelPushesTheListAlsoOverItsButtons()
    {
        var column = List<VerticalListView>(cards: 50);
        Box<Button>("Button", Page, default, column.Object);
        // The button is a child of the list and lies under the pointer, yet the wheel must reach
        // the list. One notch back undoes half of two, and twenty more are stopped at the top.
        Run.Play(() => Player.Scroll("Button", -2));
        Run.Step(300);
        var down = column.Container.LocalPosition.Y;
        Assert.That(down, Is.InRange(4, 8));
        Run.Play(() => Player.Scroll("List", 1));
        Run.Step(300);
        Assert.That(column.Container.LocalPosition.Y, Is.EqualTo(down / 2).Within(0.5));
        Run.Play(() => Player.Scroll("List", 20));
        Run.Step(300);
        Assert.That(column.Container.LocalPosition.Y, Is.Zero.Within(0.01), "It ends at its top");
    }

    /// <summary>
    /// Speeds are held within 150 either way, and very small ones count as rest, so a coast really
    /// ends. NaN becomes zero and cannot spread into the container's position.
    /// </summary>
    [TestCase(200, 150)]
    [TestCase(-200, -150)]
    [TestCase(0.1f, 0)]
    [TestCase(-0.05f, 0)]
    [TestCase(float.NaN, 0)]
    public void TheSpeedHasItsLimits(float set, float kept)
    {
        var list = List<VerticalListView>(cards: 0);
        list.Velocity = set;
        Assert.That(list.Velocity, Is.EqualTo(kept));
    }

    [Test]
    public void InsertedAndRemovedElementsMoveTheOthers()
    {
        var row = List<HorizontalListView>(cards: 3, """{ "Space": 1 }""");
        var changes = 0;
        row.Items.Changed += () => changes++;
        // The line is 6 wide: after the first card and a gap it spans 0 to 6, so its middle is 3
        // and the next card moves to 9. Inserting does not raise Changed; removing does.
        row.Insert<Line, string>(1, "wide");
        Assert.That((Places(row), changes), Is.EqualTo(("-3, 3, 9, 14", 0)));
        row.Items.Changed += () => Assert.That(row.ContentLength, Is.EqualTo(14), "The gap is closed before anybody hears of it");
        row.Remove(1);
        Assert.That((Places(row), changes), Is.EqualTo(("-3, 2, 7", 1)));
        // Three elements are left, so index 3 does not exist, and removing it must pass without an
        // exception.
        row.Remove(3);

        // Index 4 lies beyond the end of three elements. The refused card must be returned to the
        // recycler, or it would be lost to later use.
        var spare = Recycler.Get<Card>();
        Assert.That(() => row.Insert(4, spare), Throws.TypeOf<IndexOutOfRangeException>());
        Assert.That(Recycler.Get<Card>(), Is.SameAs(spare), "It went back");
    }

    [Test]
    public void TheFloatingElementStaysInViewAndKeepsItsPlaceAmongTheOthers()
    {
        var column = List<VerticalListView>(cards: 4, """{ "_bottomIndent": 0.5 }""");
        column.Add<Line, string>("me", isFloating: true);
        column.Add<Card>();
        var me = (Line)column.Items[4];
        Run.Step();
        // The floating element's own place is at -13, and the next element stands below that.
        Assert.That((me.AsFloating, me.Position.Y, column.Items[5].LocalPosition.Y), Is.EqualTo((true, -2.5f, -17)));
        Assert.That(me.Position.Z, Is.LessThan(column.Items.Where(i => i != me).Min(i => i.Position.Z)));
        column.Scale = new(0.5f, 0.5f, 1);
        Run.Step();
        Assert.That(me.Position.Y, Is.EqualTo(-1.25f), "the popup is still growing");
        column.Scale = Vector3.One;

        // One insertion and two removals before it bring it from index 4 to 3, so its own place is
        // now -9. Showing it puts that place in view, where it moves with the container.
        column.Insert<Card>(0);
        column.Remove(1);
        column.Remove(1);
        column.Show(3, StartListArea);
        Run.Step();
        Assert.That(me.Position.Y, Is.EqualTo(column.Container.Position.Y - 9));
        Run.Step();
        // Its own place would now be 13 - 9 = 4, past the top, so it is held at 5 - 2 = 3.
        column.Container.LocalPosition = new(0, 13, 0);
        Run.Step();
        Assert.That(me.Position.Y, Is.EqualTo(3), "Above the view");

        // While one element floats, another added through Add becomes an ordinary one. AddFloating
        // ends the first one's floating, which also puts its Z back.
        column.Add<Line, string>("another", isFloating: true);
        Assert.That(((Line)column.LastElement!).AsFloating, Is.False);
        column.AddFloating(Recycler.Get<Card>());
        Assert.That(me.LocalPosition, Is.EqualTo(new Vector3(0, -9, 0)), "Like the others again");
    }

    [Test]
    public void ElementsGoBackToWhereTheyCameFrom()
    {
        var column = List<VerticalListView>(cards: 2);
        var first = column.FirstElement;
        var guest = new Guest();
        var adapter = Recycler.Get<RecyclableListElementAdapter>()!;
        adapter.Setup(guest);
        column.Add(adapter);
        // Two cards end at -3, and the guest is 2 high, so the adapter's middle is at -4: the size
        // comes from the guest.
        Assert.That(adapter.LocalPosition.Y, Is.EqualTo(-4));

        column.Container.LocalPosition = new(3, 4, 5);
        column.Clear();
        // Clearing resets X and Y but keeps the container's depth of 5.
        Assert.That((column.Count, column.Container.LocalPosition, guest.Released), Is.EqualTo((0, new Vector3(0, 0, 5), 1)));
        Assert.That(Recycler.Get<Card>(), Is.SameAs(first));
        Assert.That(Recycler.Get<RecyclableListElementAdapter>(), Is.SameAs(adapter));
        // The adapter is added again without a new Setup. The count stays at 1 because it let go
        // of its guest when it was first released.
        column.Add(adapter);
        column.Clear();
        Assert.That(guest.Released, Is.EqualTo(1));
    }

    [Test]
    public void AThousandElementsScrollAsCheaplyAsTen()
    {
        Assert.That(Looks(List<VerticalListView>(cards: 1000)), Is.EqualTo(Looks(List<VerticalListView>(cards: 10))).And.LessThan(10));

        // Returns how many elements the list asks for their size in one frame of a drag.
        int Looks(ListView list)
        {
            // The counter is shared by all cards, so it is set to zero after the drag, leaving out
            // the reads made while filling the list. Destroying the list keeps it from reacting
            // while the next one is measured.
            Drag(list, 0, 1, 2);
            Card.Looks = 0;
            Run.Step();
            Release();
            Run.Step();
            list.Object.Destroy();
            return Card.Looks / 2;
        }
    }

    private static void Lend<T>(Vector2 size) where T : ListElement
    {
        var template = SceneObject.Template(typeof(T).Name);
        template.Layer = Page;
        template.Add<T>().Size = size;
        Recycler.Instance.Table.Add(typeof(T), template);
    }

    /// <summary>Creates a list of ten by ten units in the middle of the page.</summary>
    private static T List<T>(int cards, string fields = "{}") where T : ListView
    {
        // The object is inactive while the container and fields are set, so the list wakes up
        // complete. The cards are added after that, into a running list.
        var o = new SceneObject("List", active: false) { Layer = Page };
        o.Add<BoxCollider2D>().Size = new(10);
        var list = o.Add<T>();
        list.Container = new SceneObject("Container", o).Transform;
        Json.Overwrite(list, fields);
        o.SetActive(true);
        for (var i = 0; i < cards; i++)
            list.Add<Card>();
        return list;
    }

    /// <summary>Drags along the list, one place in each frame, and returns where the container stood after each.</summary>
    private float[] Drag(ListView list, params float[] way)
    {
        var isVertical = list is VerticalListView;
        var places = new float[way.Length];
        for (var i = 0; i < way.Length; i++)
        {
            // The button stays down at the end, so a test that wants the finger lifted must call
            // Release.
            Mouse(i == 0 ? PointerPhase.Down : PointerPhase.Moved, OnScreen(isVertical ? new(0, way[i], 0) : new(way[i], 0, 0)));
            Run.Step();
            places[i] = isVertical ? list.Container.LocalPosition.Y : list.Container.LocalPosition.X;
        }
        return places;
    }

    /// <summary>
    /// Lifts the finger where it last was, so the release adds no way of its own.
    /// </summary>
    private void Release() => Mouse(PointerPhase.Up, Input.MousePosition);

    private static string Places(ListView list) => string.Join(", ", list.Items.Select(i => i.LocalPosition.X));

    private sealed class Card : ListElement
    {
        public static int Looks;

        /// <summary>
        /// Counts reads of the size, which is how the test of a thousand elements measures the
        /// list's work in a frame.
        /// </summary>
        public override Vector2 Size
        {
            get
            {
                Looks++;
                return base.Size;
            }
        }
    }

    private sealed class Line : ListElement<string>, IReleasable
    {
        public bool AsFloating;

        /// <summary>
        /// Leaves a size that no test expects, so a reused line placed before it got its new data
        /// would show in the positions.
        /// </summary>
        public void OnReleased() => Size = new(1, 1);

        protected override void OnSetData(string data, bool asFloating)
        {
            AsFloating = asFloating;
            Size = new(data == "wide" ? 6 : 4, 4);
        }
    }

    private sealed class Guest : IRecyclableListElementAdapter
    {
        public int Released;

        public Vector2 Size => new(4, 2);
        public void ReleaseSelf() => Released++;
    }
}
