/*
 * Checks the layout methods that place elements in rows, columns and blocks, along with moving an
 * object to a new parent and comparing bounds. Layouts pairs each arrangement with tile sizes and
 * expected places, and AllLayouts turns the pairs into cases for EachLayoutWritesItsOwnAxes. Tiles
 * creates the elements at 7 8 9, so a coordinate that keeps its old number shows that a layout
 * left this axis alone.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class ArrangingTests
{
    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End() => _game.Dispose();

    /// <summary>
    /// The centred row is 100 + 10 + 50 + 10 + 100 = 270 wide and starts at -135, so its centres
    /// are -85, 0 and 85. For blocks the last two numbers are the gap between rows and the tiles
    /// per row, where 0 means a single row. The centred block is 6 + 2 + 2 = 10 high, which puts
    /// its rows at 5 - 3 = 2 and 5 - 6 - 2 - 1 = -4. The second row of the growing block stands at
    /// 6 + 2 = 8, that of the hanging one at -(2 + 2) = -4.
    /// </summary>
    private static readonly (string Name, Action<List<Tile>> Arrange, Vector2[] Sizes, string Places)[] Layouts =
    [
        ("left", items => items.ArrangeHorizontalByLeft(10), [new(100, 1), new(50, 1)], "0 0 0, 110 0 0"),
        ("left from a place", items => items.ArrangeHorizontalByLeft(new(1, 2, 3), 10), [new(100, 1), new(50, 1)], "1 2 3, 111 2 3"),
        ("right", items => items.ArrangeHorizontalByRight(new(1, 2, 3), 10), [new(100, 1), new(50, 1)], "1 2 3, -109 2 3"),
        ("centre", items => items.ArrangeHorizontalByCenter(10), [new(100, 1), new(50, 1), new(100, 1)], "-85 0 9, 0 0 9, 85 0 9"),
        ("centre of one width", items => items.ArrangeHorizontalByCenter(10, 20), [new(100, 1), new(50, 1)], "-15 0 9, 15 0 9"),
        ("top", items => items.ArrangeVerticalByTop(20), [new(1, 40), new(1, 60)], "0 0 9, 0 -60 9"),
        ("top from a place", items => items.ArrangeVerticalByTop(new(1, 2, 3), 20), [new(1, 40), new(1, 60)], "1 2 3, 1 -58 3"),
        ("bottom edges", items => items.ArrangeVerticalByBottom(20), [new(1, 40), new(1, 60)], "0 0 9, 0 60 9"),
        ("bottom centres", items => items.AlignVertical(AlignmentVertical.Bottom, 20), [new(1, 40), new(1, 60)], "0 20 9, 0 90 9"),
        ("middle", items => items.AlignVertical(AlignmentVertical.Center, 20), [new(1, 40), new(1, 60)], "7 40 9, 7 -30 9"),
        ("centred block", items => items.ArrangeHorizontalByCenter(0, 2, 2), [new(4, 6), new(4, 2), new(4, 2)], "-2 2 9, 2 2 9, 0 -4 9"),
        ("block in one row", items => items.ArrangeHorizontalByCenter(0, 2, 0), [new(4, 6), new(4, 2), new(4, 2)], "-4 0 9, 0 0 9, 4 0 9"),
        ("growing block", items => items.ArrangeHorizontalByLeft(0, 2, 2), [new(4, 6), new(4, 2), new(4, 2)], "0 0 0, 4 0 0, 0 8 0"),
        ("hanging block", items => items.ArrangeHorizontalByLeft(0, 2, 2, isGrowUp: false), [new(4, 6), new(4, 2), new(4, 2)], "0 0 0, 4 0 0, 0 -4 0"),
    ];

    public static IEnumerable<TestCaseData> AllLayouts => Layouts.Select(l => new TestCaseData(l.Arrange, l.Sizes, l.Places).SetArgDisplayNames(l.Name));

    [TestCaseSource(nameof(AllLayouts))]
    public void EachLayoutWritesItsOwnAxes(Action<List<Tile>> arrange, Vector2[] sizes, string places)
    {
        var items = Tiles(sizes);
        arrange(items);
        Assert.That(string.Join(", ", items.Select(i => $"{i.LocalPosition.X} {i.LocalPosition.Y} {i.LocalPosition.Z}")), Is.EqualTo(places));
        // An empty list has to pass without an exception.
        arrange([]);
    }

    [Test]
    public void ARowTellsItsWidthAndAnUnknownAlignmentMovesNothing()
    {
        var items = Tiles(new(100, 1), new(50, 1), new(100, 1));
        Assert.That(items.ArrangeHorizontalByCenter(10), Is.EqualTo(270));
        // Copied before the failing call, to show that an unknown value is refused before a tile
        // is moved.
        var places = items.ConvertAll(i => i.LocalPosition);
        var error = Assert.Throws<ArgumentOutOfRangeException>(() => items.AlignVertical((AlignmentVertical)3, 1));
        Assert.That((error!.ParamName, error.ActualValue), Is.EqualTo(("alignment", (AlignmentVertical)3)));
        Assert.That(items.ConvertAll(i => i.LocalPosition), Is.EqualTo(places));
    }

    [Test]
    public void AnObjectComesToRestUnderItsParentAndFindsBack()
    {
        var (shelf, cup) = (new SceneObject("Shelf") { Layer = 11 }, new SceneObject("Cup"));
        shelf.Transform.LocalScale = new(2);
        var table = new SceneObject("Table");
        cup.SetParent(table);
        (cup.Transform.LocalPosition, cup.Transform.LocalScale, cup.Transform.LocalAngles) = (new(1, 2, 3), new(0.3f), new(0, 0, 30));
        var spoon = new SceneObject("Spoon", cup) { Layer = 9 };
        // Has to be read before SetupToParent, which overwrites place, scale, rotation and parent.
        var before = cup.Transform.GetLocalTransformData();

        cup.SetupToParent(shelf);
        // The local scale becomes 1 although the shelf itself is scaled by 2. The layer of the
        // shelf passes to the cup and on to the spoon, which had one of its own.
        Assert.That(cup.Transform.GetLocalTransformData(), Is.EqualTo(new TransformData(Vector3.Zero, Vector3.One, Quaternion.Identity, shelf.Transform)));
        Assert.That((cup.Layer, spoon.Layer), Is.EqualTo((11, 11)));

        // This also takes the cup back to the table, since the parent is part of the data.
        cup.Transform.SetLocalTransformData(before);
        Assert.That(cup.Transform.GetLocalTransformData(), Is.EqualTo(before));
    }

    /// <summary>
    /// Both boxes are 2 wide, so the first ends at 1 and the second begins at x - 1. At 2 they
    /// touch, which counts as meeting; at 2.1 a gap of 0.1 parts them. Depth is ignored.
    /// </summary>
    [TestCase(2, 0, ExpectedResult = true, Description = "They share an edge")]
    [TestCase(1, 50, ExpectedResult = true, Description = "One lies far behind")]
    [TestCase(2.1f, 0, ExpectedResult = false)]
    public bool BoxesMeetAsSeenFromTheFront(float x, float z) =>
        new Bounds(Vector3.Zero, new(2)).Intersects2D(new(new(x, 0, z), new(2)));

    private static List<Tile> Tiles(params Vector2[] sizes) => [.. sizes.Select(size =>
    {
        var tile = new SceneObject().Add<Tile>();
        (tile.Size, tile.LocalPosition) = (size, new(7, 8, 9));
        return tile;
    })];

    public sealed class Tile : Element
    {
        /// <summary>
        /// Settable, so that a test can dictate the size that the layouts read.
        /// </summary>
        public override Vector2 Size { get; set; }
    }
}
