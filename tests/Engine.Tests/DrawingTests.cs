/*
 * Runs whole games against a recording GPU and checks what reaches it: frames, calls with their
 * textures and indices, and the pages it still holds. Begin puts a camera at z -50 that looks
 * toward positive z, so a larger z is farther away and drawn earlier. Scene changes reach the
 * recorder through Step, so a test changes something, steps, and then reads the recorder or the
 * camera's picture. Tests that need content of their own dispose the first game and put another
 * into _game, which End then disposes; _camera belongs to the first game and is not used after
 * such a swap.
 */
using Trying;

namespace Engine.Tests;

public class DrawingTests
{
    /// <summary>
    /// Calls describes the latest drawn frame, while Frames keeps counting, so tests read Calls
    /// directly and take Frames as a difference.
    /// </summary>
    private readonly RecordingGpu _gpu = new();
    private TestGame _game = null!;
    private Camera _camera = null!;

    [SetUp]
    public void Begin()
    {
        _game = new(new GameOptions { Gpu = _gpu });
        _camera = new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>();
        _camera.WorldWidth = 16;
    }

    [TearDown]
    public void End() => _game.Dispose();

    /// <summary>
    /// The first three steps let the picture settle, so that later counts come from the change
    /// alone. The move made during the pause draws nothing at that time; the one frame after
    /// resuming covers it.
    /// </summary>
    [Test]
    public void OnlyFramesThatChangeAreDrawnAndNoneWhileMinimised()
    {
        var (square, texture) = (Square("square"), new Texture(1, 1));
        square.Material!.Properties.SetTexture(Shader.PropertyId("_MainTex"), texture);
        _game.Step(3);
        Assert.That(FramesAfter(() => { }), Is.Zero);
        Assert.That(FramesAfter(() => square.Transform.LocalPosition = new(1, 0, 0)), Is.EqualTo(1));
        Assert.That(FramesAfter(() => texture.SetPixels([Color32.White])), Is.InRange(1, 2));
        Assert.That(FramesAfter(() => _camera.Background = Color.Black), Is.EqualTo(1));
        Assert.That(FramesAfter(() => _game.Game.Application.SetPaused(true)), Is.Zero);
        Assert.That(FramesAfter(() => square.Transform.LocalPosition = new(2, 0, 0)), Is.Zero);
        Assert.That(FramesAfter(() => _game.Game.Application.SetPaused(false)), Is.EqualTo(1));
        Assert.That(FramesAfter(() => _camera.Enabled = false), Is.EqualTo(1));

        // Steps five frames after the change, so a result of 1 also shows that the other four
        // frames drew nothing.
        int FramesAfter(Action change)
        {
            var before = _gpu.Frames;
            change();
            _game.Step(5);
            return _gpu.Frames - before;
        }
    }

    /// <summary>
    /// Single() checks that there is one call and the count of 4 checks its pages. The game is
    /// replaced because the hundred pictures must be among its content before they can be loaded.
    /// </summary>
    [Test]
    public void AHundredDifferentThingsInAnyOrderNeedFourPagesAndOneCall()
    {
        const string Thing = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" data-pixels-per-unit="128"><circle r="9"/></svg>""";
        using var content = new ContentFolder([.. Enumerable.Range(0, 100).Select(i => ($"Things/{i}.svg", Thing))]);
        _game.Dispose();
        _game = new(content.Options with { Gpu = _gpu });
        new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>();
        // 37 and 100 share no factor, so each run of 100 sprites visits all 100 pictures once in
        // scattered order (0, 37, 74, 11 and so on). Each picture is thus used 30 times, and
        // neighbours in the tree show different pictures.
        for (var i = 0; i < 3000; i++)
            new SceneObject().Add<SpriteRenderer>().Sprite = Resources.Load<Sprite>($"Things/{i * 37 % 100}");
        _game.Step();
        Assert.That(_gpu.Calls.Single().Textures, Is.EqualTo(4));
    }

    /// <summary>
    /// Freeing a folder takes away only what is both inside it and hidden. The four pictures tell
    /// the cases apart: A/Wall and A/Vase are freed and hidden, A/Sky is freed but shown, and
    /// B/Vase is hidden but not freed.
    /// </summary>
    [Test]
    public void AFreedFolderLeavesTheGpuUnlessItIsShownAndComesBackWhenPrepared()
    {
        const string Wall = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400"><circle r="9"/></svg>""";
        const string Vase = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><circle r="9"/></svg>""";
        using var content = new ContentFolder(("Rooms/A/Wall.svg", Wall), ("Rooms/A/Vase.svg", Vase), ("Rooms/A/Sky.svg", Wall), ("Rooms/B/Vase.svg", Vase));
        _game.Dispose();
        var gpu = new RecordingGpu();
        _game = new(content.Options with { Gpu = gpu });
        Sprite.PackApart("Rooms");
        new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>();
        var (wall, vase, sky, otherVase) = (Show("A/Wall"), Show("A/Vase"), Show("A/Sky"), Show("B/Vase"));
        _game.Step();
        // Four textures for four pictures: the two small vases do not share a page, since they
        // come from different folders that are packed apart.
        Assert.That(gpu.Textures, Has.Count.EqualTo(4));

        wall.Enabled = vase.Enabled = otherVase.Enabled = false;
        Sprite.Free("Rooms/A");
        _game.Step(5);
        // Sky stays because it is on screen, and the vase of B because its folder was not freed,
        // although its renderer is off.
        Assert.That(gpu.Textures, Is.EquivalentTo([sky.Sprite!.Texture.Handle, otherVase.Sprite!.Texture.Handle]));

        wall.Sprite!.Prepare();
        // No step runs during this wait, so the drawing has to finish without the game loop.
        // SpinUntil returns false after 30 seconds, which fails the test instead of hanging it.
        Assert.That(SpinWait.SpinUntil(() => !wall.Sprite.IsBeingDrawn, 30_000));
        _game.Step();
        // The third texture is the wall's. Its renderer is still disabled, so only Prepare can
        // have brought it back.
        Assert.That(gpu.Textures, Has.Count.EqualTo(3), "a large picture is there before it is shown");

        static SpriteRenderer Show(string name)
        {
            var shown = new SceneObject().Add<SpriteRenderer>();
            shown.Sprite = Resources.Load<Sprite>("Rooms/" + name);
            return shown;
        }
    }

    /// <summary>
    /// A page may be used before a picture on it is finished, but not beyond the picture's
    /// DueFrame. The wide blur over a large circle makes the drawing slow enough to be still
    /// unfinished at the first Use. The recorder is local, so its pixel count covers this page
    /// alone.
    /// </summary>
    [Test]
    public void APictureThatNobodyWaitsForIsThereEightFramesLater()
    {
        const string Blurred = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 999 999"><filter id="f"><feGaussianBlur stdDeviation="40"/></filter><circle r="900" filter="url(#f)"/></svg>""";
        var picture = VectorPicture.Read("slow", System.Text.Encoding.UTF8.GetBytes(Blurred), this);
        var (page, painter) = (new Atlas().Place(picture).Page, Painter.Current);
        var gpu = new RecordingGpu();
        picture.DueFrame = Clock.Frame + 8;
        page.Use(painter, gpu);
        var cleared = gpu.WrittenPixels;
        // The first Use must not wait: it writes the picture's place without the picture.
        Assert.That((picture.WasDrawn, cleared > 0), Is.EqualTo((false, true)), "its place is cleared");
        _game.Step(8);
        page.Use(painter, gpu);
        // After eight steps the clock has reached DueFrame, so this Use has to deliver the
        // finished picture. It writes the same area a second time, hence twice the pixels.
        Assert.That((picture.WasDrawn, gpu.WrittenPixels), Is.EqualTo((true, 2 * cleared)));
    }

    /// <summary>
    /// Writes a scene as still pieces, reads a cut-out of that still back as a picture, and
    /// compares three pixels. The flag is white with a red upper left quarter, which makes tint,
    /// mirroring and covering all visible in the result.
    /// </summary>
    [Test]
    public void AStillShowsWhatItsSceneShowed()
    {
        const string Flag = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="#fff"/><rect width="40" height="40" fill="#f00"/></svg>""";
        using var content = new ContentFolder(("flag.svg", Flag));
        _game.Dispose();
        _game = new(content.Options);
        var scene = new SceneObject();
        // The blue, mirrored flag at x 1 has z 0 and so lies in front of the untinted one at x 0
        // with z 1. It comes first in the tree, so the covering must come from z and not from the
        // tree.
        foreach (var (x, z, color) in new[] { (1, 0, new Color(0, 0, 1, 1)), (0, 1, Color.White) })
        {
            var flag = new SceneObject("Flag", scene) { Transform = { LocalPosition = new(x, 0, z) } }.Add<SpriteRenderer>();
            (flag.Sprite, flag.Color, flag.FlipX) = (Resources.Load<Sprite>("flag"), color, x == 1);
        }

        var pieces = string.Join(',', StillWriter.PiecesOf(scene, new(-1, -1, 3, 2)));
        // The second still takes its pieces from the first and shows only the upper half of the
        // view, 3 by 1 units at 8 pixels each, which makes 24 by 8 pixels.
        using var stills = new ContentFolder(
            ("all.still.json", $$"""{ "view": [-1, -1, 3, 2], "pieces": [{{pieces}}] }"""),
            ("top.still.json", """{ "from": "all", "view": [-1, 0, 3, 1], "pixelsPerUnit": 8 }"""));
        var top = new AssetStore([new AssetFolder(Path.Combine(stills.Path, "Resources"))], Resources.Store).Load<Sprite>("top")!;
        // Skips four rows of 24 and four pixels, then takes each eighth pixel: columns 4, 12 and
        // 20, the middles of the three units. The first is the red of the rear flag. The second is
        // white tinted blue on the front flag, which covers the rear one. The third is the front
        // flag's mirrored red quarter, and red times blue is black.
        Assert.That(top.Vector!.ToTexture().GetPixels().ToArray().Skip(4 * 24 + 4).Chunk(8).Take(3).Select(p => p[0]),
            Is.EqualTo(new Color32[] { new(255, 0, 0, 255), new(0, 0, 255, 255), new(0, 0, 0, 255) }));
    }

    /// <summary>
    /// Tries a file address and a served address, each through an image and a use element. Both
    /// addresses lead to a picture that exists and is entirely red, so any red pixel means that
    /// something was loaded. The black square gives the picture content of its own.
    /// </summary>
    [Test]
    public void APictureLoadsNothingFromOutsideItself()
    {
        const string Svg = """<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 8 8">""";
        using var outside = new ContentFolder(("secret.svg", $"""{Svg}<rect id="all" width="8" height="8" fill="red"/></svg>"""));
        using var server = new TrialServer(Path.Combine(outside.Path, "Resources"), continues: false);
        foreach (var address in new[] { new Uri(Path.Combine(outside.Path, "Resources", "secret.svg")).AbsoluteUri, $"{server.Address}secret.svg" })
        {
            var text = $"""{Svg}<rect width="1" height="1"/><image width="8" height="8" xlink:href="{address}"/><use xlink:href="{address}#all"/></svg>""";
            var pixels = VectorPicture.Read("spy", System.Text.Encoding.UTF8.GetBytes(text), this).ToTexture().GetPixels();
            Assert.That(pixels.Count(p => p is { R: 255, G: 0 }), Is.Zero, address);
        }
    }

    /// <summary>
    /// Each square with a stronger key has a z that would place it wrongly if height alone decided:
    /// the background is nearest yet drawn first, and the front layer is farthest yet drawn last.
    /// </summary>
    [Test]
    public void QueueThenLayerThenOrderThenHeightThenTreeDecideWhoCoversWhom()
    {
        Square("tree 1");
        Square("tree 2");
        // This square reaches the same height in another way, which rounds differently.
        var parent = new SceneObject("Parent") { Transform = { LocalPosition = new(0, 0, 0.3f) } };
        // Parent and child add up to about 1e-7 instead of 0. A strict comparison would take that
        // as farther away and draw tree 3 before tree 1, so such a difference must count as equal
        // and leave the tree to decide. The 0.0001 of the next square must still count as nearer.
        Square("tree 3", -0.3f + 1e-7f, parent: parent);
        Square("a hair nearer", -0.0001f);
        Square("far", 5);
        Square("order 1", 9).SortingOrder = 1;
        Square("front layer", 20).SortingLayerName = "Front";
        Square("background", -20).SharedMaterial = Resources.Load<Material>("Materials/ImageBackground");
        Square("mask", 1).SharedMaterial = Resources.Load<Material>("Materials/DepthMask");
        _game.Step();

        Assert.That(Drawn(), Is.EqualTo(["background", "mask", "far", "tree 1", "tree 2", "tree 3", "a hair nearer", "order 1", "front layer"]));
        Assert.That(_gpu.Calls.Select(c => c.Step), Is.EqualTo([DrawStep.Background, DrawStep.DepthMasks, DrawStep.Content]));
    }

    [Test]
    public void PicturesShareACallUntilItIsFullAndOnlyOtherPropertiesPartThem()
    {
        var amount = Shader.PropertyId("_Amount");
        // Each square is one unit nearer than the one before, so they are drawn in index order and
        // the last square, changed below, is the last in the call.
        var squares = Enumerable.Range(0, 40).Select(i => Square($"{i}", -i)).ToArray();
        var textures = Enumerable.Range(0, 12).Select(_ => new Texture(2, 2)).ToArray();
        for (var i = 0; i < squares.Length; i++)
        {
            // Each square has a material of its own. Since their values are equal, they share a batch.
            squares[i].Material!.Properties.SetFloat(amount, 1);
            squares[i].Material!.Properties.SetTexture(Shader.PropertyId("_MainTex"), textures[i % 8]);
        }
        _game.Step();
        // Forty squares of six indices make 240, and i % 8 uses eight of the twelve textures, just
        // as many as one call takes.
        Assert.That(_gpu.Calls, Is.EqualTo([new RecordingGpu.Call(DrawStep.Content, Blend.Normal, default, 8, 240)]));

        var own = new MaterialProperties();
        own.SetTexture(Shader.PropertyId("_MainTex"), textures[9]);
        squares[^1].SetProperties(own);
        _game.Step();
        Assert.That(_gpu.Calls.Select(c => c.Textures), Is.EqualTo([8, 1]), "The ninth picture begins a new call");

        own.SetFloat(amount, 2);
        // SetProperties takes the values as they are at that moment. Changing own afterwards must
        // not reach the renderer until it is handed over again.
        Assert.That(squares[^1].Properties!.Has(amount), Is.False, "Changes show after the next call");
        squares[^1].SetProperties(own);
        _game.Step();
        // The different amount parts the last square from the other 39: 39 times 6 is 234, and 6
        // remain.
        Assert.That(_gpu.Calls.Select(c => c.Indices), Is.EqualTo([234, 6]));
        Assert.That(squares[0].Properties, Is.Null);
    }

    /// <summary>
    /// Three triangles of one mesh differ in blend. The additive one joins the normal one's call,
    /// which gives 3 + 3 indices, while the multiplying one needs a call of its own with 3.
    /// </summary>
    [Test]
    public void BrighteningStaysInTheCallAndMultiplyingBreaksIt()
    {
        var square = Square("parts");
        var mesh = square.Get<MeshFilter>()!.Mesh!;
        mesh.SetVertices([.. mesh.Vertices, .. mesh.Vertices, .. mesh.Vertices]);
        mesh.SetTriangles([0, 1, 2, 4, 5, 6, 8, 9, 10]);
        mesh.SetParts([new(0, 3, Texture.White, Blend.Normal), new(3, 3, new(1, 1), Blend.Additive), new(6, 3, Texture.White, Blend.Multiply)]);
        _game.Step();

        Assert.That(_gpu.Calls.Select(c => (c.Blend, c.Indices)), Is.EqualTo([(Blend.Normal, 6), (Blend.Multiply, 3)]));
        // The mesh has twelve vertices, but the list holds the nine that the triangles name. White
        // has slot 0 in both calls, because slots are counted anew for each call.
        Assert.That(_camera.Picture.List.Vertices.ToArray().Select(v => v.Slot), Is.EqualTo([0, 0, 0, 9, 9, 9, 0, 0, 0]));
    }

    [Test]
    public void AStandingPictureIsFilledOnceAndEveryVisibleChangeFillsItAgain()
    {
        var square = Square("one");
        var sprite = new SceneObject("sprite").Add<SpriteRenderer>();
        sprite.Sprite = Resources.Load<Sprite>("Icons/star");
        _game.Step(3);

        // The order matters. The sprite is switched off only after its own changes, which would
        // otherwise not be visible. The square gets its empty mesh after the colour change, and
        // the later changes to it must fill the list even so.
        Action[] changes =
        [
            () => square.Transform.LocalPosition = new(1, 0, 0),
            () => square.Get<MeshFilter>()!.Mesh!.SetColors([new(1, 2, 3)]),
            () => square.Get<MeshFilter>()!.Mesh = new(),
            () => square.SortingOrder = 4,
            () => square.Material!.Properties.SetColor(Shader.PropertyId("_Color"), Color.Black),
            () => sprite.Color = Color.Black,
            () => sprite.Size = new(9),
            () => sprite.FlipX = true,
            () => sprite.Object.SetActive(false),
            () => square.Object.Layer = 3,
            () => _camera.WorldWidth = 20,
        ];
        for (var i = 0; i < changes.Length; i++)
        {
            var before = _camera.Picture.List.Version;
            // Two quiet steps before each change prove that the previous one did not leave the
            // list filling in each frame.
            _game.Step(2);
            Assert.That(_camera.Picture.List.Version, Is.EqualTo(before), $"Nothing changed before change {i}");
            changes[i]();
            _game.Step(2);
            Assert.That(_camera.Picture.List.Version, Is.GreaterThan(before), $"Change {i} shows");
        }
    }

    /// <summary>
    /// Moves all, few, many and one of the squares in turn, so the order has to come out right from
    /// heavy and from slight disorder. The fixed seed makes each run the same.
    /// </summary>
    [Test]
    public void ManyInDisorderAndFewInDisorderComeIntoTheSameOrder()
    {
        var random = new Random(5);
        var squares = Enumerable.Range(0, 200).Select(i => Square($"{i}", random.Next(50))).ToArray();
        foreach (var moved in (ReadOnlySpan<int>)[200, 3, 90, 1])
        {
            foreach (var square in squares.Take(moved))
                square.Transform.LocalPosition = new(0, 0, random.Next(50));
            _game.Step();
            // With 200 squares on 50 depths many are equal. OrderByDescending is stable, so equal
            // ones are expected in the order of their creation, which is the order of the tree.
            Assert.That(Drawn(), Is.EqualTo(squares.OrderByDescending(s => s.Transform.Position.Z).Select(s => s.Name)));
        }
    }

    [Test]
    public void ThousandsOfMovingSpritesTakeThreeCallsAndNoMemory()
    {
        var pictures = Enumerable.Range(0, 20).Select(_ => new Sprite(new Texture(32, 32))).ToArray();
        var sprites = Enumerable.Range(0, 3000).Select(i => new SceneObject().Add<SpriteRenderer>()).ToArray();
        // Runs of 150 sprites share a picture, which gives 20 textures in drawing order. At eight
        // a call they need 8, 8 and 4, so three calls.
        for (var i = 0; i < sprites.Length; i++)
            sprites[i].Sprite = pictures[i / 150];
        var x = 0;
        // Two frames go first so that buffers which grow on first use are not counted as memory
        // taken by a frame.
        Frame();
        Frame();
        Assert.That(Memory.Taken(Frame), Is.LessThan(1000), "Less than one byte a sprite");
        Assert.That(_gpu.Calls, Has.Count.EqualTo(3));

        void Frame()
        {
            x++;
            foreach (var sprite in sprites)
                sprite.Transform.LocalPosition = new(x, 0, 0);
            _game.Step();
        }
    }

    /// <summary>
    /// Both sprites lie on one page, so both are destroyed; a living one would be a reason of its
    /// own to keep the page. The handle is read before that and identifies the page afterwards.
    /// </summary>
    [Test]
    public void APageLeavesTheGpuOnlyAfterItsSpritesWereReleasedAndLeftTheScreen()
    {
        var (star, gem) = (Resources.Load<Sprite>("Icons/star")!, Resources.Load<Sprite>("Icons/gem")!);
        var renderer = new SceneObject("star").Add<SpriteRenderer>();
        renderer.Sprite = star;
        Assert.That(gem.Texture, Is.SameAs(star.Texture));
        _game.Step();
        var page = star.Texture.Handle;

        star.Destroy();
        gem.Destroy();
        _game.Step(5);
        // The renderer reports no sprite at once, yet the page must outlast it for as long as the
        // renderer is on screen.
        Assert.That(renderer.Sprite, Is.Null);
        Assert.That(_gpu.Textures, Does.Contain(page), "Still on screen");

        renderer.Object.SetActive(false);
        _game.Step(5);
        Assert.That(_gpu.Textures, Does.Not.Contain(page));
        renderer.Object.SetActive(true);
        _game.Step();
        // Showing the renderer again after its page has gone must still produce a call and log no
        // error.
        Assert.That(_gpu.Calls, Has.Count.EqualTo(1));
        Assert.That(_game.Errors, Is.Empty);
    }

    /// <summary>
    /// Names in the order in which the camera's picture holds them, farthest first where nothing
    /// else decides.
    /// </summary>
    private IEnumerable<string> Drawn() => _camera.Picture.Seen.Select(r => r.Name);

    /// <summary>
    /// Makes a unit square with its lower left corner at the given place. Its two triangles share
    /// the diagonal from corner 0 to 2, giving the six indices on which the counts in the tests
    /// rest. Adding a MeshRenderer also provides the MeshFilter that is fetched here.
    /// </summary>
    private static MeshRenderer Square(string name, float z = 0, SceneObject? parent = null)
    {
        var renderer = new SceneObject(name, parent) { Transform = { LocalPosition = new(0, 0, z) } }.Add<MeshRenderer>();
        var mesh = new Mesh();
        mesh.SetVertices([new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        renderer.Get<MeshFilter>()!.Mesh = mesh;
        return renderer;
    }
}
