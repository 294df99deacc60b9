/*
 * Each test lines up squares with Square, and Picture adds a camera that sees the whole row, steps
 * the game once and returns one pixel for each square. Blue is the background, so blue in a result
 * means that nothing was drawn there or that it was hidden. The field _squares gives both the
 * place of the next square and the width of the picture, and tests lower it to put two squares in
 * one place.
 */
namespace Lumora.Tests;

/// <summary>Draws a row of squares on the GPU, and reads them back from a texture of one pixel for each.</summary>
public class PictureTests
{
    private static readonly Color Blue = new(0, 0, 1), Red = new(1, 0, 0), Green = new(0, 1, 0);

    private WindowGame _game = null!;
    private int _squares;

    [SetUp]
    public void Begin()
    {
        _game = new();
        // NUnit uses one instance for all tests of a class by default, so the count would
        // otherwise carry over.
        _squares = 0;
    }

    /// <summary>
    /// Tests that need their own content call this early and assign a new game, which is then the
    /// one disposed of here.
    /// </summary>
    [TearDown]
    public void End() => _game?.Dispose();

    [Test]
    public void ColoursAndPicturesMixAsTheirBlendingSays()
    {
        var straight = new Texture(1, 1);
        // Red at half alpha, with the colour itself not darkened: it must mix just like the half
        // red square before it.
        straight.SetPixels([new(255, 0, 0, 128)]);

        Square(Red with { A = 0.5f });
        Square(Color.White).Sprite = new(straight, 1);
        Square(Green with { A = 0.5f }).Material!.Blend = Blend.Additive;
        Square(new(1, 0, 0.5f)).Material!.Blend = Blend.Multiply;
        Square(new(0.5f, 0, 0.5f)).Material!.Blend = Blend.Screen;

        // Over blue, half red gives 128, 0, 127. Additive puts 128 green on top and keeps blue at
        // 255. Multiply leaves only blue, 255 * 0.5 = 128. Screen gives red 1 - 0.5 * 1, so 128,
        // and blue stays full.
        Assert.That(Picture(), Is.EqualTo<Color32>([new(128, 0, 127), new(128, 0, 127), new(0, 128, 255), new(0, 0, 128), new(128, 0, 255)]));
    }

    [Test]
    public void MasksHideWhatLiesBehindThemAndCutWhatAsksForIt()
    {
        // The masks lie at height 0, and a greater Z is farther from the camera. Only the first
        // square is hidden: the next two are level with the mask or before it, and the last is
        // behind it but has the background material.
        var (mask, background) = (Resources.Load<Material>("Materials/DepthMask"), Resources.Load<Material>("Materials/ImageBackground"));
        (float Height, Material? Material)[] behind = [(0.0001f, null), (0, null), (-0.0001f, null), (5, background)];
        foreach (var (height, material) in behind)
        {
            var square = Square(Green);
            square.SharedMaterial = material;
            // The square reaches the same height in another way, and differs in its last digits.
            var parent = new SceneObject("Parent") { Transform = { LocalPosition = new(0, 0, 0.3f) } };
            square.Object.SetParent(parent);
            // The parent adds 0.3 again, so the sum is the wanted height apart from rounding.
            square.Transform.LocalPosition = square.Transform.LocalPosition with { Z = height - 0.3f };
            // Sorted above the mask, so that only the depth can hide it.
            square.SortingOrder = 100;
            // Steps back, so that the mask lands on the same place as the green square.
            _squares--;
            Square(Red).SharedMaterial = mask;
        }
        foreach (var masking in Enum.GetValues<SpriteMasking>())
        {
            Square(Green).Masking = masking;
            _squares--;
            var cut = Square(Red).Object;
            // The red square only lends its place: its renderer gives way to a sprite mask of the
            // same size.
            cut.Get<SpriteRenderer>()!.Destroy();
            cut.Add<SpriteMask>().Sprite = new(Texture.White, 1);
        }
        // It asks for a mask and has none at its place, so it must not show.
        Square(Green).Masking = SpriteMasking.InsideMask;

        // Four squares from the depth masks, three from the masking modes, and the one without a
        // mask.
        Assert.That(Picture(), Is.EqualTo<Color32>([Blue, Green, Green, Green, Green, Green, Blue, Blue]));
    }

    [Test]
    public void TheSmallestStepOfHeightCountsAnywhereBehindAMask()
    {
        var mask = Resources.Load<Material>("Materials/DepthMask");
        for (var i = 0; i < 200; i++)
        {
            // Heights run from -40 to about 42, so the small step is tried at values where a float
            // has fewer digits left for it.
            var height = i * 0.4137f - 40;
            var square = Square(Green).Transform;
            square.LocalPosition = square.LocalPosition with { Z = height + (i % 2 == 0 ? 0.0001f : 0) };
            _squares--;
            var cover = Square(Red);
            cover.SharedMaterial = mask;
            cover.Transform.LocalPosition = cover.Transform.LocalPosition with { Z = height };
        }
        // Even squares lie 0.0001 behind their mask and vanish. Odd ones are level with it and
        // stay.
        Assert.That(Picture(), Is.EqualTo(Enumerable.Range(0, 200).Select(i => (Color32)(i % 2 == 0 ? Blue : Green))));
    }

    [Test]
    public void OpacityFadesWhatLiesBelowAtTheTimeOnTopOfItsColours()
    {
        var group = new SceneObject("Group") { Transform = { Opacity = 0.4f } };
        var inner = new SceneObject("Inner", group).Transform;
        foreach (var alpha in new[] { 1, 0.5f, 0 })
            Square(Red with { A = alpha }).Transform.Parent = inner;
        // Cut by a mask that covers it fully, so it must fade just like the first, uncut square.
        var cut = Square(Red);
        (cut.Transform.Parent, cut.Masking) = (inner, SpriteMasking.InsideMask);
        var mask = new SceneObject("Mask", cut.Object).Add<SpriteMask>();
        (mask.Transform.LocalPosition, mask.Sprite) = (default, new(Texture.White, 1));
        var guest = Square(Green).Transform;
        guest.Parent = inner;
        // Having left the group, it must lose the group's opacity as well.
        guest.Parent = null;
        // Opacity and alpha multiply: 0.4 gives red 102 over blue 153, and 0.4 * 0.5 = 0.2 gives
        // 51 over 204.
        Assert.That(Picture(), Is.EqualTo<Color32>([new(102, 0, 153), new(51, 0, 204), Blue, new(102, 0, 153), Green]));

        group.Transform.Opacity = 1;
        guest.Parent = inner;
        // The camera from Picture is still there, so a step is enough to draw its target again.
        _game.Host.Step();
        Assert.That(Scene.FindFirst<Camera>()!.Target!.GetPixels(), Is.EqualTo<Color32>([Red, new(128, 0, 127), Blue, Red, Green]));
    }

    [Test]
    public void AFaultyShaderNamesItsLineAndShowsThePlainPicture()
    {
        // The shader has to be in the content from the start, so the empty game is replaced by one
        // that has it.
        End();
        using var content = new ContentFolder(("Shaders/Faulty.glsl", "// A comment\n#fragment\nvoid main()\n{\n    result = nothing;\n}\n"));
        _game = new(content.Options);
        var errors = new List<string>();
        // Listens before the shader is first used, so that the message of its compilation is
        // caught.
        Log.Written += e => errors.AddRange(e.Level >= LogLevel.Error ? [e.Text] : []);
        Square(Green).SharedMaterial = new(Shader.Find("Faulty"));

        Assert.That(Picture(), Is.EqualTo<Color32>([Green]));
        Assert.That(string.Join('\n', errors), Does.Match("^Shaders/Faulty.glsl does not compile: .*5.*nothing.*$"));
    }

    [Test]
    public void PropertiesOfOneRendererStayWithItAndPassesAndStampsPaintTextures()
    {
        var color = new MaterialProperties();
        color.SetColor(Shader.PropertyId("_Color"), Red);
        Square(Color.White);
        // Only this renderer gets the red, and its white neighbours show that it does not spread.
        Square(Color.White).SetProperties(color);
        Square(Color.White);
        Assert.That(Picture(), Is.EqualTo<Color32>([Color.White, Red, Color.White]));

        var (canvas, copy) = (new RenderTexture(4, 1), new RenderTexture(4, 1));
        Graphics.Clear(canvas, Green);
        // Centred on 1.5 and one wide, this fills pixel 1. The erasing stamp below is centred on 3
        // and two wide, so it clears pixels 2 and 3.
        Graphics.Paint(canvas, new(Texture.White), new(1.5f, 0.5f), new(1, 1), 90, Red);
        Graphics.Paint(canvas, new(Texture.White), new(3, 0.5f), new(2, 1), blend: Blend.Erase);
        Graphics.Blit(canvas, copy);
        Assert.That(copy.GetPixels(), Is.EqualTo<Color32>([Green, Red, Color.Clear, Color.Clear]));

        var tint = new Material(Shader.Find("Velmoran/GaussianBlur"));
        tint.Properties.SetColor(Shader.PropertyId("_Color"), new(1, 0.5f, 1));
        Graphics.Blit(copy, canvas, tint, 0);
        // The tint halves green to 128 and leaves red as it is. The cleared pixels come out as
        // opaque black.
        Assert.That(canvas.GetPixels(), Is.EqualTo<Color32>([new(0, 128, 0), Red, Color.Black, Color.Black]));
    }

    [Test]
    public void APageThatGrowsKeepsThePicturesThatItHad()
    {
        End();
        string[] colors = ["#F00", "#0F0", "#FFF", "#F00"];
        // A picture of 100 by 100 at 100 pixels per unit fills exactly one square of the row.
        using var content = new ContentFolder([.. colors.Select(static (color, i) => (
            $"Cups/{i}.svg", $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" data-pixels-per-unit="100"><path fill="{color}" d="M0 0H100V100H0Z"/></svg>"""))]);
        _game = new(content.Options);
        for (var i = 0; i < colors.Length; i++)
        {
            // Loaded one by one, with a drawing after each, so that every new picture arrives when
            // the earlier ones are already in use.
            Square(Color.White).Sprite = Resources.Load<Sprite>($"Cups/{i}");
            // The whole row is checked again each time: with i = 1 it must be red and green.
            Assert.That(Picture(), Is.EqualTo(((Color32[])[Red, Green, Color.White, Red])[..(i + 1)]));
            // The first camera has a target one pixel wide and draws again with each step, so it
            // must keep showing the first square.
            Assert.That(Scene.FindFirst<Camera>()!.Target!.GetPixels(), Is.EqualTo<Color32>([Red]), "a camera that had drawn before the page grew");
        }
    }

    /// <summary>Adds the next square of the row, which is one unit wide.</summary>
    private SpriteRenderer Square(Color color)
    {
        // The centre is half a unit in, so the third square covers 2 to 3.
        var square = new SceneObject("Square") { Transform = { LocalPosition = new(_squares++ + 0.5f, 0.5f, 0) } }.Add<SpriteRenderer>();
        (square.Sprite, square.Color) = (new(Texture.White, 1), color);
        return square;
    }

    private Color32[] Picture()
    {
        // Centred on the row and as wide as it, with one pixel for each unit: five squares put the
        // camera at 2.5 with a view from 0 to 5. Each call adds another camera, and the earlier
        // ones stay.
        var camera = new SceneObject("Camera") { Transform = { LocalPosition = new(_squares / 2f, 0.5f, -50) } }.Add<Camera>();
        (camera.Target, camera.WorldWidth, camera.Background) = (new(_squares, 1), _squares, Blue);
        _game.Host.Step();
        return camera.Target.GetPixels();
    }
}
