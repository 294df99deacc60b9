/*
 * Checks that list elements slide aside for a new one, and that a footer keeps to the edge of the
 * screen or to the end of its list. Both tests build their list with List and read places after a
 * set number of steps. The cameras are loaded before each test, since the footer's edge is taken
 * from the camera of the layer Page.
 */
namespace Lumora.Tests;

public class ListWidgetsTests : GameTest
{
    private const int Page = 9;

    [SetUp]
    public void ShowCameras() => Resources.Load<SceneObject>("UI/Cameras")!.Copy();

    [Test]
    public void OthersSlideAsideForANewElementAlsoWhileTheyAreSliding()
    {
        var list = List<AnimatedHorizontalListView>(elements: 3);
        list.InsertAnimated(1, Element(), true, 0.5f);
        // The list is 10 wide and its elements 2, so the first centre is at -5 + 1 = -4. The new
        // element takes -2 at once, while those behind it still stand at -2 and 0.
        Assert.That(Places(list), Is.EqualTo(new[] { -4, -2, -2, 0 }));
        Run.Step(15);
        // Fifteen steps are half of the 0.5 seconds, so the two have gone half of their way of 2.
        Assert.That(Places(list), Is.EqualTo(new[] { -4, -2, -1, 1 }).Within(0.01));

        list.InsertAnimated(0, Element(), true, 0.5f);
        Assert.That(Places(list), Is.EqualTo(new[] { -4, -4, -2, -1, 1 }).Within(0.01), "Nobody jumps");
        Run.Step(5);
        // The removal leaves four elements, so index 4 below appends.
        list.Remove(1);
        list.InsertAnimated(4, Element(), false, 0.5f);
        Run.Step(40);
        Assert.That(Places(list), Is.EqualTo(new[] { -4, -2, 0, 2, 4 }));
        // There are five elements now: 5 would still append, 6 is out of range.
        Assert.That(() => list.InsertAnimated(6, Element(), true, 1), Throws.TypeOf<IndexOutOfRangeException>());
    }

    [TestCase("Bottom", -1, 0.5f)]
    [TestCase("Top", 1, -0.5f)]
    public void AFooterRestsAtTheEdgeOfTheScreenUntilTheListLeavesIt(string alignment, int way, float rest)
    {
        var list = List<VerticalListView>(elements: 1);
        var footer = new SceneObject("Footer") { Layer = Page }.Add<ListFooterElement>();
        Json.Overwrite(footer, $$"""{ "_alignment": "{{alignment}}", "_screenEdgeSpace": 0.5, "_targetElementSpace": 1 }""");
        footer.Init(list);
        var screen = CameraManager.GetFlatCamera(Page, false)!.Rect;
        var edge = way < 0 ? screen.Y : screen.MaxY;
        Assert.That(footer.Position.Y, Is.EqualTo(edge + rest));

        // Puts the centre of the first element 3 beyond the edge of the screen. The footer then
        // keeps its space of 1 from that centre, which makes 4.
        list.Transform.Position = new(0, edge - list.FirstElement!.LocalPosition.Y + 3 * way, 0);
        Run.Step();
        Assert.That(footer.Position.Y, Is.EqualTo(edge + 4 * way).Within(1e-4));
    }

    private static float[] Places(ListView list) => [.. list.Items.Select(i => i.LocalPosition.X)];

    private static ListElement Element()
    {
        var element = new SceneObject("Element").Add<ListElement>();
        element.Size = new(2, 2);
        return element;
    }

    private static T List<T>(int elements) where T : ListView
    {
        // Kept inactive until the container is set; elements are added only after the list has
        // become active.
        var o = new SceneObject("List", active: false) { Layer = Page };
        o.Add<BoxCollider2D>().Size = new(10);
        var list = o.Add<T>();
        list.Container = new SceneObject("Container", o).Transform;
        o.SetActive(true);
        for (var i = 0; i < elements; i++)
            list.Add(Element());
        return list;
    }
}
