/*
 * Checks how the row, grid and column layouts place, scale and frame their elements, and how a
 * centred pair and a stretching list find their places. Most tests build a layout with Make, which
 * fills its stored fields from JSON, then add elements from Element and compare local places with
 * sums worked out by hand. The elements are 100 high, which matches the row height given to the
 * grid and the column. Container gives the transform whose scale shows whether a layout has shrunk
 * its content.
 */
namespace Lumora.Tests;

public class LayoutsTests : GameTest
{
    // The arguments are the widths of the elements, the greatest width of a row, and the expected places, scale and background width.
    [TestCase(new float[] { 100, 100, 80 }, 0, new float[] { -100, 10, 110 }, 1, 310)]
    [TestCase(new float[] { 100, 100, 80 }, 200, new float[] { -100, 10, 110 }, 2 / 3f, 205)]
    [TestCase(new float[] { 60 }, 200, new float[] { 0 }, 1, 160)]
    public void ARowIsCentredAndScaledDownWhenItIsTooWide(float[] widths, float widest, float[] places, float scale, float background)
    {
        // In the first case the row is 100 + 10 + 100 + 10 + 80 = 300 wide, so it starts at -150
        // and its first element is centred at -100. A greatest width of 0 means no limit. The
        // background adds 10 to the 300; a row scaled down to 200 adds 5 instead, and the lone 60
        // is first raised to the least width of 150.
        var row = Make<HorizontalLayout>($$"""{ "_space": 10, "_widthMin": 150, "_widthMax": {{widest}}, "_backgroundOffset": 10, "_scaledBackgroundOffet": 5 }""");
        foreach (var width in widths)
            row.Add(Element(width));
        // The places are the same for the scaled row, because they are local to the container and
        // only the container's scale changes.
        Assert.That(row.Elements.Select(e => e.LocalPosition.X), Is.EqualTo(places).Within(0.001));
        Assert.That(Container(row).LocalScale.X, Is.EqualTo(scale).Within(0.001));
        Assert.That(row.BackgroundWidth, Is.EqualTo(background).Within(0.001));
    }

    [Test]
    public void AGridStacksItsRowsAndItsBackgroundOnlyWidens()
    {
        var grid = Make<GridLayout>("""{ "_space": [10, 20], "_columns": 3, "_height": 100, "_widthMax": 250, "_backgroundOffset": [30, 40], "_scaledBackgroundOffset": [3, 4] }""");
        var elements = Enumerable.Range(0, 4).Select(_ => Element(100)).ToArray();
        foreach (var element in elements[..3])
            grid.Add(element);
        // Three elements of 100 with two spaces of 10 make 320, which is scaled into 250. The size
        // then uses the smaller offsets: 250 + 3 wide, and 4 plus the scaled row height of 78.125.
        Assert.That(Container(grid).LocalScale.X, Is.EqualTo(250 / 320f).Within(0.001));
        Assert.That(grid.Size, Is.EqualTo(new Vector2(253, 4 + 100 * 250 / 320f)));

        grid.Add(elements[3]);
        // The fourth element opens a second row, centred by itself. The row centres lie 100 + 20
        // apart, so at 60 and -60.
        Assert.That(elements.Select(e => e.LocalPosition2D), Is.EqualTo(new Vector2[] { new(-110, 60), new(0, 60), new(110, 60), new(0, -60) }));
        Assert.That(Container(grid).LocalScale.X, Is.EqualTo(1), "the newest row is narrow");
        // The new row alone would need only 100 + 30 = 130, so the earlier width of 253 stays. The
        // height is two rows of 100 plus the offset of 40; the space of 20 between the rows is not
        // in it.
        Assert.That(grid.Size, Is.EqualTo(new Vector2(253, 240)));

        // Clearing also forgets the widest row so far: a single element of 50 gives 50 + 30 = 80.
        grid.Clear();
        grid.Add(Element(50));
        Assert.That(grid.Size, Is.EqualTo(new Vector2(80, 140)));
    }

    [TestCase(AlignmentVertical.Top, new float[] { 0, -110, -220 }, -100)]
    [TestCase(AlignmentVertical.Center, new float[] { 110, 0, -110 }, 0)]
    [TestCase(AlignmentVertical.Bottom, new float[] { 50, 160, 270 }, 100)]
    public void AColumnGrowsFromItsAlignment(AlignmentVertical alignment, float[] places, float background)
    {
        var column = Make<VerticalLayout>($$"""{ "_alignment": "{{alignment}}", "_space": 10, "_height": 100, "_indent": 10 }""");
        var (first, last) = (Element(100), Element(100));
        // The elements come in out of order, so the places checked below also prove that Insert
        // moves those behind it along.
        column.Add(last);
        column.Insert(first, 0);
        column.Insert(Element(100), 1);
        Assert.That(column.Elements.Select(e => e.LocalPosition.Y), Is.EqualTo(places));
        var image = column.Object.Find("Background")!.Get<Image>()!;
        // The height of 320 is three elements of 100 and two spaces of 10, whatever the alignment.
        Assert.That((image.Transform.LocalPosition.Y, image.Size.Y), Is.EqualTo((background, 320)));

        column.Remove(first, release: false);
        // The last element is now second of two. From the top or the bottom that is simply the
        // second place, but a centred column is spread anew, at 55 and -55.
        Assert.That(last.LocalPosition.Y, Is.EqualTo(alignment == AlignmentVertical.Center ? -55 : places[1]), "the others close up");
        // The background does not shrink when an element is removed.
        Assert.That(image.Size.Y, Is.EqualTo(320));
        column.Clear(release: false);
        Assert.That((column.Elements.Count, last.Object.Active), Is.EqualTo((0, true)), "the caller keeps them");
        // An unknown alignment is accepted while the column is empty and is only rejected once an
        // element has to be placed.
        column.SetAlignment((AlignmentVertical)7);
        Assert.That(() => column.Add(last), Throws.InstanceOf<ArgumentOutOfRangeException>().With.Property("ParamName").EqualTo("alignment"));
    }

    [Test]
    public void WhatIsLentFitsIntoAScreenThatStillGrows()
    {
        // Puts a dot into the pool first, so that the layouts are also given an element that has
        // been used before.
        Recycler.Release(Recycler.Get<PageIndicatorDot>());
        var row = Make<HorizontalLayout>("""{ "_space": 0.7 }""");
        // The places are 1.3 apart, the space of 0.7 and a dot of 0.6. The layout's scale of one
        // half must not show in them.
        Assert.That(Fill(row, row.Add).Select(d => d.LocalPosition.X), Is.EqualTo([-0.65f, 0.65f]).Within(0.001));
        var column = Make<VerticalLayout>("""{ "_alignment": "Center", "_space": 0.7 }""");
        var dots = Fill(column, column.Add);
        Assert.That(dots.Select(d => d.LocalPosition.Y), Is.EqualTo([0.65f, -0.65f]).Within(0.001));
        Assert.That(dots.Select(d => (d.LocalPosition.X, d.Object.Layer)), Is.All.EqualTo((0, 11)));

        static ListElement[] Fill(Element layout, Action<ListElement> add)
        {
            // Layer and scale are set before the dots arrive, so the dots have to take the layer
            // over and keep their local measures under a scaled parent.
            layout.Object.SetLayer(11, true);
            layout.Scale = new(0.5f);
            ListElement[] dots = [Recycler.Get<PageIndicatorDot>()!, Recycler.Get<PageIndicatorDot>()!];
            Array.ForEach(dots, add);
            return dots;
        }
    }

    [Test]
    public void WordsAndTheirImageStayInTheMiddleTogether()
    {
        // The object stays inactive until the pair has its words and image, so nothing in it
        // starts with empty fields.
        var o = new SceneObject("Pair", active: false);
        var (words, image) = (new SceneObject("Words", o).Add<Text>(), new SceneObject("Image", o).Add<Image>());
        words.With("_textAnchor", TextAnchor.MiddleRight).Boundary = new(20, 1);
        image.Size = new(2, 1);
        o.Add<CentredPair>().With("_words", words).With("_image", image);
        o.SetActive(true);
        foreach (var value in new[] { "In", "In a long while" })
        {
            words.Value = value;
            // The image is 2 wide, so its right edge is 1 beyond its centre.
            var (left, right) = (words.Renderer.Bounds, image.Transform.Position.X + 1);
            // The first number is 0 when both outer edges are equally far from the middle; the
            // second is the gap between words and image, 0.4 for short and long words alike.
            Assert.That((left.Min.X + right, right - 2 - left.Max.X), Is.EqualTo((0f, 0.4f)).Using<float>(static (a, b) => MathF.Abs(a - b) < 0.15f), value);
        }
    }

    [Test]
    public void AListStretchesBetweenTwoPoints()
    {
        var list = new SceneObject("List").Add<HorizontalListView>();
        list.Object.Add<BoxCollider2D>().Size = new(4, 3);
        var resizer = new HorizontalListResizerByTransformPoints { LeftPoint = new SceneObject("Left").Transform };
        resizer.LeftPoint.Position = new(-5, 1, 0);
        // With one point missing the list keeps its size.
        resizer.UpdateSize(list);
        Assert.That(list.BoxCollider!.Size, Is.EqualTo(new Vector2(4, 3)));

        resizer.RightPoint = new SceneObject("Right").Transform;
        resizer.RightPoint.Position = new(7, 0, 0);
        resizer.UpdateSize(list);
        // From -5 to 7 is 12 wide with its middle at 1. The height stays 3, although the points
        // differ in height.
        Assert.That((list.BoxCollider.Size, list.Position.X), Is.EqualTo((new Vector2(12, 3), 1f)));
    }

    private static Transform Container(Element layout) => layout.Object.Find("Container")!.Transform;

    /// <summary>Creates a layout with a container and a background, as a template does.</summary>
    private static T Make<T>(string settings) where T : Element
    {
        var o = new SceneObject("Layout");
        var (container, background) = (new SceneObject("Container", o), new SceneObject("Background", o));
        var layout = o.Add<T>();
        Json.Overwrite(layout, settings);
        // The container and background are objects of the scene, so they are set by field name
        // after the JSON has filled in the plain values.
        StoredFields.Of(typeof(T)).Find("_container")!.Info.SetValue(layout, container.Transform);
        StoredFields.Of(typeof(T)).Find("_background")!.Info.SetValue(layout, background.Add<Image>());
        return layout;
    }

    private static ListElement Element(float width)
    {
        var element = new SceneObject("Element").Add<ListElement>();
        element.Size = new(width, 100);
        return element;
    }
}
