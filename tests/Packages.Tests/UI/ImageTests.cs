/*
 * Checks the meshes that Image builds for its types, as well as its resizing and its memory use.
 * Make creates an image from a fragment of JSON settings, and MeshOf or QuadsOf reads back the
 * geometry. Tests that depend on the view or on the size of a pixel call AddCamera before Make. A
 * game is started before and disposed after each test.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

/// <summary>
/// Images of 10 × 10 units with a sprite of 100 × 100 pixels. Quads are written as left, bottom, right and top from the
/// image's middle, as the picture sees them: on a mirrored axis they run backwards.
/// </summary>
public class ImageTests
{
    /// <summary>
    /// In pixels, left first and right third: at 10 pixels per unit the left border is 2 units wide
    /// and the right one 4.
    /// </summary>
    private const string Borders = "'_useCustomBorder': true, '_customBorder': [20, 20, 40, 20]";

    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End() => _game.Dispose();

    /// <summary>
    /// With '_preserveAspect' a size of 20 by 10 shrinks to the square of the sprite, and filling
    /// then cuts that square. A vertical fill of 0.25 on a flipped y axis starts at the top, so it
    /// covers 5 down to 2.5 and is written backwards. A fill of 0 still gives a quad without width,
    /// while a radial fill of 0.0005 gives none. A multiplier of 2 halves the tile to 5 units, so
    /// four tiles fill the image.
    /// </summary>
    [TestCase("", "-5 -5 5 5")]
    [TestCase("'_flipX': true", "5 -5 -5 5")]
    [TestCase("'_useSpriteMesh': true", "-5 -5 5 5")]
    [TestCase("'_size': [20, 10], '_preserveAspect': true", "-5 -5 5 5")]
    [TestCase("'_size': [10, 20], '_preserveAspect': true, '_type': 'Filled', '_fillAmount': 0.5", "-5 -5 0 5")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0.25, '_fillOrigin': 1", "2.5 -5 5 5")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0.25, '_fillMethod': 'Vertical', '_flipY': true", "-5 5 5 2.5")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0", "-5 -5 -5 5")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0.0005, '_fillMethod': 'Radial90'", "")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0.25, '_fillMethod': 'Radial360'", "-5 -5 0 0")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0.5, '_fillMethod': 'Radial360', '_fillClockwise': false", "0 0 5 5, 0 -5 5 0", Description = "Up the other side")]
    [TestCase("'_type': 'Filled', '_fillAmount': 0.5, '_fillMethod': 'Radial180'", "-5 -5 0 5")]
    [TestCase("'_type': 'Sliced'", "-5 -5 5 5", Description = "Without a border there is nothing to slice")]
    [TestCase("'_type': 'Tiled', '_pixelsPerUnitMultiplier': 2", "-5 -5 0 0, 0 -5 5 0, -5 0 0 5, 0 0 5 5")]
    [TestCase("'_type': 'Tiled', '_size': [0, 10]", "")]
    [TestCase("'_type': 'Tiled', '_fillCenter': false", "")]
    public void EachTypeCoversItsPartOfTheImage(string settings, string quads) => Assert.That(QuadsOf(Make(settings)), Is.EqualTo(quads));

    [Test]
    public void TheHandHasASoftEdgeBesideWhatItCovers(
        [Values("Radial90", "Radial180", "Radial360")] string method, [Range(0, 3)] int origin, [Values("true", "false")] string clockwise)
    {
        AddCamera();
        var image = Make($"'_type': 'Filled', '_fillMethod': '{method}', '_fillOrigin': {origin}, '_fillClockwise': {clockwise}, '_size': [10, 6]");
        for (var fill = 0.05f; fill < 1; fill += 0.13f)
        {
            image.FillAmount = fill;
            // The alpha equals the fill and is above zero in each round, so vertices with alpha 0
            // can only belong to the soft edge.
            image.Color = new(1, 0, 0, fill);
            var mesh = MeshOf(image);
            var edge = mesh.Colors.ToArray().Select((c, i) => (c, i)).Where(v => v.c.A == 0).Select(v => v.i).ToArray();
            Assert.That(edge, Has.Length.EqualTo(2));
            // The two vertices before the edge are the ends of the hand, at the middle of the turn
            // and at the rim. The edge repeats them, moved sideways and transparent.
            var (middle, end, outer, inner) = (mesh.Vertices[edge[0] - 2], mesh.Vertices[edge[0] - 1], mesh.Vertices[edge[0]], mesh.Vertices[edge[1]]);
            // The centre of an edge triangle lies in that triangle alone. A second hit would mean
            // that the edge overlaps the filled part and is blended twice.
            Assert.That(CountTrianglesAt(mesh, (middle + end + outer) / 3), Is.EqualTo(1), "It lies beside what is there already");
            // The cross product with a direction of length 1 is the distance from the hand. The
            // view is 16 units wide, so 16 / Screen.Width is one pixel.
            Assert.That(Vector3.Cross(inner - middle, Vector3.Normalize(end - middle)).Length(), Is.EqualTo(16f / Screen.Width).Within(1e-4), "One pixel");
            Assert.That(Vector3.LessThanOrEqualAll(Vector3.Max(Vector3.Abs(outer), Vector3.Abs(inner)), new(5.0001f, 3.0001f, 0)), "Inside the image");
        }
    }

    /// <summary>
    /// At a width of 3 the borders of 2 and 4 shrink in proportion to 1 and 2. At 6.06 a middle of
    /// 0.06 would remain, so the borders grow to 2.02 and 4.04 and close it.
    /// </summary>
    [TestCase("", -5, -3, 1, 5)]
    [TestCase("'_size': [3, 10]", -1.5f, -0.5f, -0.5f, 1.5f, Description = "Borders of 2 and 4 share what there is")]
    [TestCase("'_size': [6.06, 10]", -3.03f, -1.01f, -1.01f, 3.03f, Description = "A hair of a middle would show as a seam")]
    [TestCase("'_flipX': true", 5, 3, -1, -5, Description = "In the mirror the wide border stands on the left")]
    [TestCase("'_pixelsPerUnitMultiplier': 2", -5, -4, 3, 5)]
    public void BordersKeepTheirWidthAsLongAsThereIsRoom(string settings, params float[] edges)
    {
        var columns = MeshOf(Make($"'_type': 'Sliced', {Borders}, {settings}")).Vertices;
        // The mesh holds three quads of four vertices for each column, so a column starts at each
        // twelfth vertex. Vertex 26 is on the right side of the last one.
        Assert.That(new[] { columns[0].X, columns[12].X, columns[24].X, columns[26].X }, Is.EqualTo(edges).Within(1e-4));
    }

    [TestCase("Right", "-5 -3, -3 0")]
    [TestCase("Left", "0 1, 1 5")]
    public void AFilledNineSliceIsCutInItsMiddle(string direction, string columns)
    {
        var mesh = MeshOf(Make($"'_type': 'SlicedFilled', '_fillAmount': 0.5, '_fillDirection': '{direction}', {Borders}"));
        var found = new List<string>();
        // Columns that are cut away entirely have no vertices, so the loop finds just those that
        // are left.
        for (var i = 0; i < mesh.VertexCount; i += 12)
            found.Add(Write(mesh.Vertices[i].X, mesh.Vertices[i + 2].X));
        Assert.That(string.Join(", ", found), Is.EqualTo(columns));
        // The middle column runs from -3 to 1 and from 0.2 to 0.6 in the texture. The cut at 0 is
        // three quarters along it, which is 0.2 + 0.75 * 0.4 = 0.5.
        Assert.That(mesh.Uvs().ToArray().Select(uv => MathF.Round(uv.X, 4)), Does.Contain(0.5f));
    }

    [Test]
    public void TheLastTilesEndAtTheEdge()
    {
        // Tiles of 3 units need four to a side for 10 units, the last being 1 unit wide and
        // showing a third of the sprite. The second vertex from the end is its upper right corner.
        var mesh = MeshOf(Make("'_type': 'Tiled', '_pixelsPerUnitMultiplier': 3.3333333"));
        Assert.That(mesh.VertexCount, Is.EqualTo(4 * 4 * 4));
        Assert.That(Vector3.Distance(mesh.Vertices[^2], new(5, 5, 0)), Is.LessThan(1e-4));
        Assert.That(Vector2.Distance(mesh.Uvs()[^2], new(1 / 3f)), Is.LessThan(1e-4));
    }

    [TestCase("", 1)]
    [TestCase(Borders, 1)]
    [TestCase(Borders + ", '_fillCenter': false", 1)]
    [TestCase(Borders, 3e-5f, Description = "A thin line of very many")]
    public void TooManyTilesBecomeLarger(string settings, float height)
    {
        // A tile would be 0.0001 units, so 100000 of them along the width. In the thin case only
        // about 3 fit the height, so the limit must hold for the product and not for each side.
        // Invariant formatting keeps the decimal point valid in JSON.
        var mesh = MeshOf(Make(FormattableString.Invariant($"'_type': 'Tiled', '_pixelsPerUnitMultiplier': 100000, '_size': [10, {10 * height}], {settings}")));
        Assert.That(mesh.VertexCount, Is.InRange(30000, 65000));
        Assert.That(_game.Errors.Single(), Does.StartWith("Too many sprite tiles on Image \"Picture\"."));
    }

    [Test]
    public void AnImageThatIsOffIsBuiltWhenItComesBack()
    {
        var image = Make("");
        image.Object.SetActive(false);
        (image.Color, image.Size, image.FillAmount) = (new Color32(1, 2, 3), new(4, 4), 1.5f);
        // Switching off drops the mesh, and the changes above must not build a new one until the
        // image is active again.
        Assert.That(image.Get<MeshFilter>()!.Mesh == null);

        image.Object.SetActive(true);
        Assert.That(QuadsOf(image), Is.EqualTo("-2 -2 2 2"));
        Assert.That((MeshOf(image).Colors[0], image.FillAmount), Is.EqualTo((new Color32(1, 2, 3), 1f)));

        // Without a sprite the image fills its full size with the white texture.
        image.Sprite = null;
        image.Size = new(6, 2);
        Assert.That((QuadsOf(image), image.Texture), Is.EqualTo(("-3 -1 3 1", Texture.White)));
    }

    /// <summary>
    /// The view is 16 units wide and 28.444 high, and the offset adds 1 and 2 to give 17 by 30.444.
    /// On the new screen the height is 16 * 1440 / 1080 = 21.333. With '_keepAspect' the square
    /// sprite gives 16 by 16, and an axis that is not resized keeps its 10.
    /// </summary>
    [TestCase("'_resizeType': 'Width, Height', '_offset': [1, 2]", 17, 30.444f, 17, 23.333f)]
    [TestCase("'_resizeType': 'Width', '_keepAspect': true", 16, 16, 16, 16)]
    [TestCase("'_resizeType': 'Height'", 10, 28.444f, 10, 21.333f)]
    public void BackgroundsFollowTheScreen(string settings, float width, float height, float widthAfter, float heightAfter)
    {
        AddCamera();
        var image = Make(settings);
        Assert.That(Vector2.Distance(image.Size, new(width, height)), Is.LessThan(0.01f));

        Screen.Resize(1080, 1440);
        Assert.That(Vector2.Distance(image.Size, new(widthAfter, heightAfter)), Is.LessThan(0.01f));
    }

    [TestCase("'_type': 'Sliced', " + Borders)]
    [TestCase("'_type': 'Filled', '_fillMethod': 'Radial360', '_fillAmount': 0.6")]
    public void ARebuildAllocatesNothing(string settings)
    {
        AddCamera();
        var image = Make(settings);
        // The first rebuilds may allocate their buffers. Only later ones are measured, and they
        // need no more vertices because the type and settings stay the same.
        for (var i = 0; i < 10; i++)
            image.Size = new(i, i);
        Assert.That(Memory.Taken(() =>
        {
            for (var i = 0; i < 100; i++)
                image.Size = new(i, i);
        }), Is.Zero);
    }

    private static void AddCamera()
    {
        var camera = new SceneObject("Camera");
        camera.Add<FlatCamera>();
        camera.Add<UICamera>();
    }

    private static Image Make(string settings)
    {
        // Inactive until sprite, size and settings are in place, so the mesh is built from the
        // final state. The sprite of 100 pixels at 10 per unit measures 10 units.
        var image = new SceneObject("Picture", active: false).Add<Image>();
        image.Sprite = new(new Texture(100, 100), 10);
        image.Size = new(10, 10);
        Json.Overwrite(image, $"{{{settings}}}");
        image.Object.SetActive(true);
        return image;
    }

    private static Mesh MeshOf(Image image) => image.Get<MeshFilter>()!.Mesh!;

    private static string QuadsOf(Image image)
    {
        var (mesh, quads) = (MeshOf(image), new List<string>());
        // Takes the first and third vertex of each quad, which are opposite corners. Meshes not
        // made of separate quads cannot be read this way.
        for (var i = 0; i < mesh.VertexCount; i += 4)
            quads.Add(Write(mesh.Vertices[i].X, mesh.Vertices[i].Y, mesh.Vertices[i + 2].X, mesh.Vertices[i + 2].Y));
        return string.Join(", ", quads);
    }

    private static int CountTrianglesAt(Mesh mesh, Vector3 point)
    {
        var count = 0;
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Triangles[i]] - point, mesh.Vertices[mesh.Triangles[i + 1]] - point, mesh.Vertices[mesh.Triangles[i + 2]] - point);
            var (ab, bc, ca) = (Vector3.Cross(a, b).Z, Vector3.Cross(b, c).Z, Vector3.Cross(c, a).Z);
            // The point is inside if the three cross products have the same sign, whichever way
            // the triangle winds. A point exactly on an edge gives a zero and is not counted.
            count += (ab > 0 && bc > 0 && ca > 0) || (ab < 0 && bc < 0 && ca < 0) ? 1 : 0;
        }
        return count;
    }

    // Adding 0 takes the sign from a rounded "-0".
    private static string Write(params float[] numbers) =>
        string.Join(' ', numbers.Select(n => (MathF.Round(n, 2) + 0f).ToString(CultureInfo.InvariantCulture)));
}
