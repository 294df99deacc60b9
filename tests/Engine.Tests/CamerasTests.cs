/*
 * Checks cameras, renderer bounds, visibility messages and sprites against a game without a real
 * window. Camera places each camera 50 units before the plane z = 0, where most objects stand, and
 * Near compares points with a small tolerance. Witness sits beside a renderer or a camera and
 * notes the messages it gets, which the visibility and drawing tests compare after stepping the
 * game. Begin and End give each test its own game, and the sprite test swaps in a second one with
 * its own content.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class CamerasTests
{
    /// <summary>Notes what a component beside a renderer or a camera is told.</summary>
    private sealed class Witness : Component
    {
        public List<string> Heard { get; } = [];
        /// <summary>
        /// When set, this camera is rendered from inside OnBeforeCamera, which nests one drawing in
        /// another.
        /// </summary>
        public Camera? AlsoDraws { get; set; }

        protected override void OnBecameVisible() => Heard.Add("visible");
        protected override void OnBecameInvisible() => Heard.Add("invisible");
        protected override void OnAfterCamera() => Heard.Add("after");

        protected override void OnBeforeCamera()
        {
            Heard.Add("before");
            if (AlsoDraws != null)
                AlsoDraws.Render();
        }
    }

    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End() => _game.Dispose();

    /// <summary>
    /// The tall window is used in full. In the wide one the game gets 900 of the 1600 pixels at a
    /// height of 1200, which leaves (1600 - 900) / 2 = 350 on either side.
    /// </summary>
    [TestCase(1080, 1920, 1080, 0)]
    [TestCase(1600, 1200, 900, 350)]
    public void TheWorldKeepsItsWidthAndAWideWindowShowsItInTheMiddle(int width, int height, int gameWidth, int bar)
    {
        var camera = Camera("Camera");
        camera.WorldWidth = 16;
        var changes = 0;
        Screen.Changed += () => changes++;
        // A slightly different size first makes the next call a real change, so exactly two
        // notices are due.
        Screen.Resize(width + 2, height);
        Screen.Resize(width, height, new(0, 0, 0, 100));

        Assert.That(changes, Is.EqualTo(2));
        Assert.That((Screen.Width, Screen.Height), Is.EqualTo((gameWidth, height)));
        // The inset of 100 lowers the height and leaves y at 0, because screen coordinates count
        // upwards from the bottom.
        Assert.That(Screen.SafeArea, Is.EqualTo(new Rect(0, 0, gameWidth, height - 100)));
        // Frame coordinates count down from the top left of the whole window, so the bar is taken
        // off x and y is turned over.
        Assert.That(Screen.FromFrame(new(bar, 10)), Is.EqualTo(new Vector2(0, height - 10)));
        // The third value is the distance from the camera: 50 from z = -50 lands on z = 0. Half of
        // the world width of 16 puts the right edge at 8.
        Near(camera.ScreenToWorld(new(gameWidth, height / 2f, 50)), new(8, 0, 0));
        Near(camera.ScreenToWorld(new(0, 0, 50)), new(-8, -8f * height / gameWidth, 0));
    }

    [TestCase(true, 0)]
    [TestCase(true, 30)]
    [TestCase(false, 0)]
    [TestCase(false, 30)]
    public void ConversionsFindTheWayBackAndAgreeWithWhatIsDrawn(bool orthographic, float angle)
    {
        var camera = Camera("Camera");
        (camera.Orthographic, camera.Viewport) = (orthographic, new(0.5f, 0, 0.5f, 0.5f));
        // Turning about two axes keeps a mistake in one of them from cancelling out.
        camera.Transform.LocalAngles = new(0, angle, angle);
        Vector3 point = new(1, 2, 3);

        var screen = camera.WorldToScreen(point);
        Near(camera.ScreenToWorld(screen), point);
        Near(camera.ViewportToWorld(camera.WorldToViewport(point)), point);
        var ray = camera.ScreenToRay(new(screen.X, screen.Y));
        // The dot product is the distance along the ray to the spot closest to the point, so the
        // result equals the point only if the ray passes through it.
        Near(ray.At(Vector3.Dot(point - ray.Origin, ray.Direction)), point);

        // Dividing by W gives -1 to 1 across the view, while viewport coordinates run from 0 to 1,
        // hence v * 2 - 1. Depth is left out by setting it to 0 on both sides.
        var drawn = Vector4.Transform(new Vector4(point, 1), camera.ViewProjection);
        var viewport = camera.WorldToViewport(point);
        Near(new Vector3(drawn.X / drawn.W, drawn.Y / drawn.W, 0), new(viewport.X * 2 - 1, viewport.Y * 2 - 1, 0));
    }

    [Test]
    public void BoundsAreRightAtOnceAlsoWhereNothingWasEverDrawn()
    {
        // The object is inactive, so no frame can have worked out its bounds beforehand.
        var o = new SceneObject("Mesh", active: false) { Transform = { LocalPosition = new(10, 0, 0), LocalScale = new(2, 2, 1), LocalAngles = new(0, 0, 90) } };
        var renderer = o.Add<MeshRenderer>();
        // Only the renderer was added, and the filter is expected to have come with it.
        var mesh = o.Get<MeshFilter>()!.Mesh = new();
        mesh.SetVertices([new(0, 0, 0), new(1, 3, 0)]);
        // The corner (1, 3) is scaled to (2, 6), turned by 90 degrees to (-6, 2) and moved to (4,
        // 2). With the other corner at (10, 0) the box runs from (4, 0) to (10, 2).
        Near(renderer.Bounds.Min, new(4, 0, 0));
        Near(renderer.Bounds.Max, new(10, 2, 0));
        // The same mesh gets new vertices, so bounds remembered from the first query would be
        // wrong here: (1, 1) ends at (8, 2).
        mesh.SetVertices([new(0, 0, 0), new(1, 1, 0)]);
        Near(renderer.Bounds.Min, new(8, 0, 0));

        var sprite = new SceneObject("Sprite", o).Add<SpriteRenderer>();
        sprite.Sprite = Resources.Load<Sprite>("UI/panel");
        var panel = sprite.Sprite!.Size / sprite.Sprite.PixelsPerUnit;
        // The sprite inherits the parent's quarter turn and its scale of 2, so width and height
        // change places and double.
        Near(sprite.Bounds.Size, new(2 * panel.Y, 2 * panel.X, 0));
        (sprite.DrawMode, sprite.Size) = (SpriteDrawMode.Sliced, new(3, 1));
        // A sliced sprite takes its own Size: 3 by 1 doubles to 6 by 2 and is turned to 2 by 6.
        Near(sprite.Bounds.Size, new(2, 6, 0));
        Near(sprite.Geometry!.Bounds.Transform(sprite.Transform.World).Size, sprite.Bounds.Size);
    }

    [Test]
    public void RenderersHearWhenTheyEnterTheFirstViewAndLeaveTheLast()
    {
        var (left, right) = (Camera("Left"), Camera("Right"));
        // The cameras stand 20 apart, so a sprite at x = 0 is seen by the left one alone.
        right.Transform.LocalPosition += new Vector3(20, 0, 0);
        var sprite = new SceneObject("Sprite").Add<SpriteRenderer>();
        sprite.Sprite = Resources.Load<Sprite>("Icons/star");
        var heard = sprite.Object.Add<Witness>().Heard;

        Step(() => { }, "visible");
        // Mask 2 has only the bit of layer 1, which the sprite is not on.
        Step(() => left.CullingMask = 2, "invisible");
        Step(() => sprite.Transform.LocalPosition = new(20, 0, 0), "visible");
        // The left camera draws all layers again, but the right one has the sprite in view
        // already, so nothing may be heard.
        Step(() => left.CullingMask = -1);
        Step(() => sprite.Transform.LocalPosition = new(100, 0, 0), "invisible");
        Step(() => sprite.Transform.LocalPosition = default, "visible");
        Step(() => left.Enabled = false, "invisible");
        Step(() => left.Enabled = true, "visible");
        Step(() => sprite.Object.SetActive(false), "invisible");

        void Step(Action change, params string[] expected)
        {
            heard.Clear();
            change();
            // Two frames are run, so a message repeated without a change would show up in the
            // list.
            _game.Step(2);
            Assert.That(heard, Is.EqualTo(expected));
            // Matches a list of exactly one entry, so a step that expects silence skips this
            // check.
            if (expected is [var last])
                Assert.That(sprite.IsVisible, Is.EqualTo(last == "visible"));
        }
    }

    [Test]
    public void CamerasDrawByDepthAndMayDrawOthersBeforeThemselves()
    {
        var (front, back, off) = (Camera("Front"), Camera("Back"), Camera("Off"));
        (front.Depth, off.Enabled) = (2, false);
        var heard = new List<string>();
        // Disabled cameras are missing from the list, and the lowest depth comes first. The class
        // needs its namespace here because the helper method below has the same name.
        Assert.That(Engine.Camera.All, Is.EqualTo([back, front]));
        back.Depth = 3;
        Assert.That(Engine.Camera.All, Is.EqualTo([front, back]));

        var (frontWitness, offWitness) = (front.Object.Add<Witness>(), off.Object.Add<Witness>());
        frontWitness.AlsoDraws = off;
        // The two cameras draw each other, which must not go on for ever.
        offWitness.AlsoDraws = front;
        _game.Step();
        // Front starts, Off is drawn inside it and asks for Front again, which is ignored because
        // Front is still being drawn. Each witness therefore hears one pair; the joined list does
        // not show how the pairs interleave.
        Assert.That(frontWitness.Heard.Concat(offWitness.Heard), Is.EqualTo(["before", "after", "before", "after"]));
    }

    [Test]
    public void SpritesKnowTheirMeasuresAndAFaultyOneShowsAPlaceholder()
    {
        using var content = new ContentFolder(
            ("Odd/ok.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="80px" height="40" viewBox="0 0 800 400" data-pixels-per-unit="20" data-pivot="0 10" data-border="8 4 16 4" data-padding="8 0 0 0"/>"""),
            ("Odd/torn.svg", "<svg viewBox='0 0 10"),
            ("Odd/huge.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1e9 4"/>"""));
        // Ends the game that Begin started before another takes its place; the new one is ended by
        // the usual teardown.
        End();
        _game = new(content.Options);

        var ok = Resources.Load<Sprite>("Odd/ok")!;
        // The size follows width and height, 80 by 40, and not the viewBox of 800 by 400.
        Assert.That((ok.Size, ok.PixelsPerUnit, ok.Pivot), Is.EqualTo((new Vector2(80, 40), 20, new Vector2(0, 10))));
        var (outer, inner) = (ok.OuterUv * ok.Texture.Width, ok.InnerUv * ok.Texture.Width);
        // The left padding of 8 is cut from the drawn part: 80 - 8 = 72.
        Near(new Vector3(outer.Z - outer.X, outer.W - outer.Y, 0), new(72, 40, 0));
        // The left border of 8 lies wholly in the padding of 8, so nothing remains there, while 16
        // on the right and 4 at the bottom stay.
        Near(new Vector3(inner.X - outer.X, outer.Z - inner.Z, inner.Y - outer.Y), new(0, 16, 4));

        foreach (var name in (ReadOnlySpan<string>)["torn", "huge"])
        {
            // One file breaks off and the other claims an enormous width; both load as a 128 pixel
            // placeholder with a single error naming the file.
            Assert.That(Resources.Load<Sprite>($"Odd/{name}")!.Size, Is.EqualTo(new Vector2(128)));
            Assert.That(_game.Errors.Count(e => e.Contains($"{name}.svg")), Is.EqualTo(1));
        }
    }

    private static Camera Camera(string name) => new SceneObject(name) { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>();
    private static void Near(Vector3 actual, Vector3 expected) => Assert.That(Vector3.Distance(actual, expected), Is.LessThan(1e-3), $"{actual} for {expected}");
}
