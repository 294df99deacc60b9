/*
 * Swipes through a snapping list and checks where it stops, what it announces, and how the page
 * dots and the items' colliders follow. Build sets up the list before each test and writes its
 * events into a shared log. Fill adds the items, and Hold feeds one pointer event and runs one
 * frame. TakeHeard returns the log and empties it, so a test calls it before an action to discard
 * what the setup announced.
 */
namespace Lumora.Tests;

public class CarouselTests : GameTest
{
    /// <summary>
    /// The list's layer and the screen conversion in Hold both use this number; they must agree for
    /// the finger to land on the list.
    /// </summary>
    private const int Page = 9;

    private readonly List<string> _heard = [];
    private HorizontalSnappedListView _list = null!;
    private PageIndicator _dots = null!;

    [SetUp]
    public void Build()
    {
        _heard.Clear();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        // The object stays inactive until its fields and references are set, so that the
        // components do not start without them.
        var o = new SceneObject("Carousel", active: false) { Layer = Page };
        o.Add<BoxCollider2D>().Size = new(10);
        _list = o.Add<HorizontalSnappedListView>();
        _list.Container = new SceneObject("Container", o).Transform;
        _list.Space = 0.5f;
        _list.Added += i => _heard.Add($"added {i}");
        _list.Initialized += i => _heard.Add($"ready {i}");
        _list.Selected += i => _heard.Add($"selected {i}");
        _list.Cleared += () => _heard.Add("cleared");

        _dots = o.Add<PageIndicator>();
        Json.Overwrite(_dots, """{ "_space": 0.2 }""");
        // These references are private fields and point to live objects, so they are set by
        // reflection instead of JSON.
        Set(_dots, "_list", _list);
        Set(_dots, "_container", new SceneObject("Dots", o).Transform);
        Set(o.Add<ListInactiveButtonsDisabler>(), "_list", _list);
        o.SetActive(true);
    }

    [Test]
    public void ItemsStandSideBySideAndOneIsInTheMiddle()
    {
        Fill(3);
        // Items are 2 wide with a gap of 0.5, so their centres lie 2.5 apart. To centre an item
        // the container moves to the negative of its position, which is -4 for the last.
        Assert.That(_list.Items.Select(i => i.LocalPosition.X), Is.EqualTo(new[] { -1, 1.5f, 4 }));
        _list.Show(2);
        Assert.That((_list.Container.LocalPosition.X, _list.CurrentIndex), Is.EqualTo((-4, 2)));
        // Both indexes lie outside the three items and must be ignored: the index stays 2 and no
        // event is added.
        _list.CurrentIndex = 9;
        _list.Show(7);
        Assert.That((_list.CurrentIndex, TakeHeard()), Is.EqualTo((2, "added 0, added 1, added 2, ready 0, selected 2")));
    }

    // The arguments are the finger's places, frame by frame, and the item that moves to the middle.
    [TestCase(new[] { 0, -0.1f, -0.11f }, 2)]
    [TestCase(new[] { 0, 3, 2.9f }, 2)]
    [TestCase(new[] { 0, 0.2f, 0.4f }, 0)]
    [TestCase(new[] { 0, -0.5f, -0.5f, -0.5f }, 1)]
    [TestCase(new[] { 0, -2.4f, -2.4f, -2.4f }, 2)]
    [TestCase(new[] { 0, 0f }, 1)]
    public void TheLastStepOfTheFingerTurnsThePage(float[] finger, int selected)
    {
        Fill(3, 1);
        TakeHeard();
        // The direction of the last step decides, not the whole way: going to 3 and back to 2.9 is
        // a step left and selects item 2. A finger that rests before letting go selects the
        // nearest item, so -0.5 of the 2.5 between items stays at 1 and -2.4 reaches 2.
        Swipe(finger);
        Run.Step(30);
        Assert.That((TakeHeard(), _list.Container.LocalPosition.X), Is.EqualTo(($"selected {selected}", -_list.Items[selected].LocalPosition.X)));
    }

    [Test]
    public void ASwipeTurnsThePageAlsoOnAScreenThatIsFasterThanTheFinger()
    {
        Fill(3, 1);
        Hold(PointerPhase.Down, 0);
        Hold(PointerPhase.Moved, -0.2f);
        // This short frame carries no pointer event. It must not count as a finger at rest, or the
        // swipe would snap back to item 1.
        Run.Step(1, 1 / 144.0);
        Hold(PointerPhase.Up, -0.2f);
        Run.Step(30);
        Assert.That(_list.CurrentIndex, Is.EqualTo(2));
    }

    [Test]
    public void ItFollowsTheFingerOneFrameLateAndGlidesAtItsSpeed()
    {
        Fill(3);
        Hold(PointerPhase.Down, 0);
        Hold(PointerPhase.Moved, 2);
        // The first move does not show yet, so the container is still at 1, where item 0 is
        // centred. One frame later it has followed by the full 2.
        Assert.That(_list.Container.LocalPosition.X, Is.EqualTo(1).Within(1e-3));
        Hold(PointerPhase.Moved, 2);
        Assert.That(_list.Container.LocalPosition.X, Is.EqualTo(3).Within(1e-3));
        Hold(PointerPhase.Moved, 4);
        Hold(PointerPhase.Moved, 4);
        // The container is already beyond the first item, so the next 2 units of the finger move
        // it by only 1, from 3 to 4.
        Assert.That(_list.Container.LocalPosition.X, Is.EqualTo(4).Within(1e-3), "Half as far beyond the first item");
        Hold(PointerPhase.Moved, 4);
        Hold(PointerPhase.Up, 4);
        var from = _list.Container.LocalPosition.X;
        Run.Step();
        // The glide covers 30 units a second, half a unit in one frame.
        Assert.That(from - _list.Container.LocalPosition.X, Is.EqualTo(30 / 60f).Within(1e-3));

        // The list is caught while it moves, so no item is selected.
        TakeHeard();
        Hold(PointerPhase.Down, 0);
        from = _list.Container.LocalPosition.X;
        Run.Step(20);
        Assert.That((_list.Container.LocalPosition.X, TakeHeard()), Is.EqualTo((from, "")));
    }

    [Test]
    public void ARemovedItemIsToldAsANewList()
    {
        Fill(3, 2);
        TakeHeard();
        var removed = _list.Items[1];
        // The swipe leaves a glide running when the item is removed. That glide must be dropped,
        // since its target has moved.
        Swipe(0, 0.3f, 0.6f);
        _list.Remove(removed);
        Run.Step(30);
        Assert.That(TakeHeard(), Is.EqualTo("cleared, added 0, added 1, ready 1"));
        Assert.That(_list.Container.LocalPosition.X, Is.EqualTo(-1.5f), "It does not glide to where an item was");
        // Item 1 was not in the middle, so its collider had been switched off and has to be on
        // again once it leaves the list.
        Assert.That(removed.Collider!.Enabled, "Whoever borrows it next can be tapped");
        Assert.That((Dots.Count, Dots[0].Object.Active), Is.EqualTo((2, true)));

        _list.Remove(_list.Items[0]);
        Assert.That((Dots.Count, Dots[0].Object.Active), Is.EqualTo((1, false)), "One page needs no dot");
        _list.Clear();
        Assert.That(Dots, Is.Empty);
    }

    [Test]
    public void DotsAndTheTappableItemFollow()
    {
        Fill(4);
        // Four dots 0.8 apart are centred around zero.
        Assert.That(Dots.Select(d => MathF.Round(d.LocalPosition.X, 2)), Is.EqualTo(new[] { -1.2f, -0.4f, 0.4f, 1.2f }));
        // The colours are taken from the live dots while item 0 is selected, and must differ for
        // the comparison below to mean anything.
        var (active, plain) = (Dots[0].Image.Color, Dots[1].Image.Color);
        Assert.That(active, Is.Not.EqualTo(plain));
        Swipe(0, -0.3f, -0.6f);
        Run.Step(60);
        Assert.That(Dots.Select(d => d.Image.Color == active), Is.EqualTo(new[] { false, true, false, false }));
        Assert.That(_list.Items.Select(i => i.Collider!.Enabled), Is.EqualTo(new[] { false, true, false, false }));
    }

    [TestCase(0.1f, 1)]
    [TestCase(-0.5f, 0.5f)]
    [TestCase(-1, 0)]
    public void APictureFadesOnItsWayOut(float place, float alpha)
    {
        var picture = new SceneObject("Picture").Add<MaskedListImage>();
        // Opacity falls only on the negative side: a place of -0.5 leaves half and -1 leaves
        // nothing, while 0.1 is still full.
        picture.UpdateMaskValue(place);
        Assert.That(picture.Image.Color.A, Is.EqualTo(alpha).Within(0.01));
    }

    private List<PageIndicatorDot> Dots => _dots.AllBelow<PageIndicatorDot>();

    /// <summary>
    /// Each item gets its collider and size before it is added, and Init comes last because it
    /// selects the first item to show and announces the list as ready.
    /// </summary>
    private void Fill(int count, int first = 0)
    {
        for (var i = 0; i < count; i++)
        {
            var item = new SceneObject($"{i}").Add<ListElement>();
            item.Object.Add<BoxCollider2D>();
            item.Size = new(2, 2);
            _list.Add(item);
        }
        _list.Init(first);
    }

    /// <summary>
    /// The finger lifts at its last place, so letting go adds no movement. At least one place is
    /// needed.
    /// </summary>
    private void Swipe(params float[] finger)
    {
        for (var i = 0; i < finger.Length; i++)
            Hold(i == 0 ? PointerPhase.Down : PointerPhase.Moved, finger[i]);
        Hold(PointerPhase.Up, finger[^1]);
    }

    private void Hold(PointerPhase phase, float x)
    {
        var place = CameraManager.GetScreenPosition(Page, new(x, 3, 0));
        Input.Feed(new(phase, 0, 0, new(place.X, place.Y), false));
        Run.Step();
    }

    private string TakeHeard()
    {
        var heard = string.Join(", ", _heard);
        _heard.Clear();
        return heard;
    }

    /// <summary>
    /// Finds only private fields that the component's own class declares. A misspelled name gives
    /// null and throws here.
    /// </summary>
    private static void Set(Component on, string field, object value) =>
        on.GetType().GetField(field, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(on, value);
}
