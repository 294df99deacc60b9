/*
 * Checks which pictures stay in GPU memory, at what density they are drawn, and how the atlas
 * places them on its pages. Begin starts a game with a RecordingGpu and a folder of equally large
 * pictures. The tests about the budget show them with Show or Glance, let them idle with Rest and
 * read from OnGpu what is left. Others use VectorPicture and Atlas directly.
 */
using System.Text;
using Trying;

namespace Engine.Tests;

public class PictureMemoryTests
{
    /// <summary>A picture that takes 44 MB in this window, which is allowed 94 MB.</summary>
    private const string Wall = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2848 2848"><circle r="9"/></svg>""";
    /// <summary>
    /// Two of these fit the budget with 88 MB, and a third makes 132 MB and goes beyond it. The
    /// last one lies in the folder that Begin has packed apart.
    /// </summary>
    private static readonly string[] Walls = ["Home", "Shop", "Phone", "Aside", "Rooms/Hall/Wall"];

    private ContentFolder _content = null!;
    private TestGame _game = null!;

    [SetUp]
    public void Begin()
    {
        _content = new([.. Walls.Select(static name => ($"{name}.svg", Wall))]);
        _game = new(_content.Options with { Gpu = new RecordingGpu() });
        // The sizes noted at Wall hold for this window, and the densities tested below depend on
        // it too.
        Screen.Resize(540, 960);
        Sprite.PackApartUntilFreed("Rooms");
        new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>();
    }

    [TearDown]
    public void End()
    {
        // The game goes first, as it reads its pictures from the folder.
        _game.Dispose();
        _content.Dispose();
    }

    /// <summary>
    /// Worked out anew each time it is read. Loading a sprite does not put it on the GPU: it counts
    /// only with a page that has a handle.
    /// </summary>
    private static IEnumerable<string> OnGpu => Walls.Where(static name => Resources.Load<Sprite>(name)!.Page is { Handle: not 0 });

    [Test]
    public void OnlyAsManyGoAsTheBudgetAsksForTheLongestIdleFirst()
    {
        Glance("Shop");
        Glance("Phone");
        Rest();
        // Both are long idle but stay, because 88 MB is within the budget.
        Assert.That(OnGpu, Is.EquivalentTo(["Shop", "Phone"]));
        Glance("Home");
        Rest();
        // Home brings it to 132 MB, so one has to go: Shop, which was last seen before Phone.
        Assert.That(OnGpu, Is.EquivalentTo(["Phone", "Home"]));
    }

    [Test]
    public void WhatCanComeIntoViewWithoutWarningStaysBeyondTheBudget()
    {
        var home = new PictureKeeper();
        Open(home);
        Glance("Home");
        Glance("Rooms/Hall/Wall");
        var aside = Show("Aside");
        _game.Step();
        // Moved far to the side but still enabled, so it could come back in any frame.
        aside.Transform.LocalPosition = new(900, 0, 0);
        Rest();
        // All three stay at 132 MB: Home belongs to a screen that is open, Aside to an enabled
        // renderer, and the wall was packed apart.
        Assert.That(OnGpu, Is.EquivalentTo(["Home", "Aside", "Rooms/Hall/Wall"]));
    }

    [Test]
    public void AClosedScreensPicturesGoAndAreBackBeforeItShowsThem()
    {
        var (home, shop) = (new PictureKeeper(), new PictureKeeper());
        Open(home);
        var below = Show("Home");
        Glance("Rooms/Hall/Wall");
        Open(shop);
        Glance("Shop");
        shop.Close();
        Rest();
        // Shop went because its screen is closed. Home is still shown, and the wall packed apart
        // stays as well.
        Assert.That(OnGpu, Is.EquivalentTo(["Home", "Rooms/Hall/Wall"]));

        below.Enabled = false;
        home.Close();
        Show("Phone");
        Rest();
        // The function names no pictures, so Shop can come back only from what the keeper noted
        // while it was open.
        shop.Recall(static () => []);
        // Drawing goes on in the background. If it takes over a minute, SpinUntil returns false
        // and the test fails instead of hanging.
        Assert.That(SpinWait.SpinUntil(() => !shop.IsDrawingAgain, 60_000));
        _game.Step();
        // Home was on view while the shop was open, but belongs to the screen below and must not
        // be drawn again with it.
        Assert.That(OnGpu, Is.EquivalentTo(["Shop", "Phone", "Rooms/Hall/Wall"]), "and not what once lay below it");
    }

    [Test]
    public void PixelsThatWaitArePackedAndComeOutAsTheyWere()
    {
        var svg = Encoding.UTF8.GetBytes("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 90 70"><circle r="60" fill="#c57" opacity="0.6"/></svg>""");
        var picture = VectorPicture.Read("waits", svg, this);
        // Taken before the atlas prepares the picture, as the measure for the pixels that have
        // been packed.
        using var fresh = picture.Take(1);
        Atlas.Current.Prepare(picture);
        Assert.That(SpinWait.SpinUntil(() => !picture.IsBeingDrawn, 60_000));
        Rest();
        // The pixels are still waiting for their use, and after the long rest they must have been
        // packed.
        Assert.That(SpinWait.SpinUntil(() => picture.WaitingSince(Clock.RealTime)!.IsPacked, 60_000));
        using var unpacked = picture.Take(1);
        for (var level = 0; level < VectorPicture.Levels; level++)
            Assert.That(unpacked[level].SequenceEqual(fresh[level]), $"level {level}");
    }

    /// <summary>
    /// The same drawing of 800 at 45 per unit is drawn at 0.75 in "Rooms" but in full in "Sets",
    /// where close-ups are expected.
    /// </summary>
    [TestCase("Rooms/Hall/Wall", 800, 45, 0.75f)]
    [TestCase("Sets/Park/Sky", 800, 45, 1)]
    [TestCase("People/Head", 200, 104, 0.5f)]
    [TestCase("People/Arm", 200, 83, 1)]
    [TestCase("Tokens/Cup", 256, 128, 0.75f)]
    public void ASmallWindowDrawsNoMoreThanItShowsAndWholePixelsInEachCopy(string name, int side, int perUnit, float density)
    {
        Sprite.ExpectCloseUps("Sets");
        Sprite.ExpectSmallHeads("People");
        var picture = VectorPicture.Read(name, Encoding.UTF8.GetBytes($"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {side} {side}" data-pixels-per-unit="{perUnit}"><circle r="9"/></svg>"""), this);
        picture.LeastDensity = Atlas.Current.LeastDensityOf(picture);
        Assert.That(Atlas.Density(picture), Is.EqualTo(density));
        // Each level halves the one before, so the cell's width in pixels must divide by 2 to the
        // power of Levels - 1. The minus binds before the shift.
        Assert.That(picture.CellWidth * density % (1 << VectorPicture.Levels - 1), Is.Zero);
        Screen.Resize(1080, 1920);
        Assert.That(Atlas.Density(picture), Is.GreaterThanOrEqualTo(1));
    }

    [Test]
    public void WhatABlurHasLeftBehindLeavesTheGpu()
    {
        var picture = RenderTexture.GetTemporary(300, 200);
        RenderTexture.ReleaseTemporary(picture);
        // Released and asked for again in the same size, the texture is used again. It is then
        // released a second time, as only an idle one is destroyed.
        Assert.That(RenderTexture.GetTemporary(300, 200), Is.SameAs(picture));
        RenderTexture.ReleaseTemporary(picture);
        _game.Step(150);
        Assert.That(picture.IsDestroyed);
    }

    [Test]
    public void PicturesOfAnyShapeFillTheirPagesAndNeverOverlap()
    {
        var (random, atlas) = (new Random(1), new Atlas());
        // ToList places each picture once. Left lazy, the query would place them all again at each
        // check below. Picture 7 is a tall strip, the rest are of mixed sizes from a fixed seed.
        var cells = Enumerable.Range(0, 400).Select(i =>
        {
            var (width, height) = i == 7 ? (24, 1500) : (random.Next(8, 220), random.Next(8, 220));
            var picture = VectorPicture.Painted("any", this, new(width, height), 100, static _ => { });
            var (page, uv) = atlas.Place(picture);
            // The UV begins inside the margin, so the margin is taken off to get the corner of the
            // whole cell.
            var (x, y) = ((int)MathF.Round(uv.X * page.Width) - VectorPicture.Margin, (int)MathF.Round(uv.Y * page.Height) - VectorPicture.Margin);
            return (Page: page, Left: x, Bottom: y, Right: x + picture.CellWidth, Top: y + picture.CellHeight);
        }).ToList();

        // The two numbers joined by | divide by 8 only if both do, so this checks both corners at
        // once.
        Assert.That(cells.Where(static cell => cell.Right > cell.Page.Width || cell.Top > cell.Page.Height || (cell.Left | cell.Bottom) % 8 != 0), Is.Empty);
        // Each cell overlaps itself, so a count above 1 means that another one lies in its place.
        Assert.That(cells.Where(a => cells.Count(b => ReferenceEquals(a.Page, b.Page) && a.Left < b.Right && b.Left < a.Right && a.Bottom < b.Top && b.Bottom < a.Top) > 1), Is.Empty);
        var pages = cells.Select(static cell => cell.Page).Distinct().Sum(static page => page.Width * page.Height);
        Assert.That(cells.Sum(static cell => (cell.Right - cell.Left) * (cell.Top - cell.Bottom)), Is.GreaterThan(0.7 * pages));
    }

    [Test]
    public void APageTakesOnlyWhatItsPicturesFillAndDrawsNoneAgainWhenItGrows()
    {
        var drawn = 0;
        var (gpu, atlas) = (Painter.Current.Gpu!, Atlas.Current);
        // Places a new picture and uploads its page. The counter goes up safely even if pictures
        // are painted on several threads.
        AtlasPage Show()
        {
            var page = atlas.Place(VectorPicture.Painted("any", this, new(100, 100), 100, _ => Interlocked.Increment(ref drawn))).Page;
            page.Use(Painter.Current, gpu);
            return page;
        }

        var first = Show();
        // The page may take only a small part of its full size at first. For 1024 by 1024 the
        // limit is 16 × 1048576 / 3 / 10, about 559,000 bytes.
        Assert.That(first.Bytes, Is.LessThan(16 * first.Width * first.Height / 3 / 10));
        var before = first.Bytes;
        Assert.That(Show(), Is.SameAs(first));
        // The page grew for the second picture, yet each was painted once: growing must not draw
        // the first again.
        Assert.That((first.Bytes > before, drawn), Is.EqualTo((true, 2)));
    }

    /// <summary>
    /// Recalls nothing and then begins to learn, so the screen notes what is shown from here on.
    /// </summary>
    private static void Open(PictureKeeper screen)
    {
        screen.Recall(static () => []);
        screen.Learn();
    }

    private static SpriteRenderer Show(string name)
    {
        var shown = new SceneObject().Add<SpriteRenderer>();
        shown.Sprite = Resources.Load<Sprite>(name);
        return shown;
    }

    /// <summary>
    /// Shows a picture for two frames and turns its renderer off, from where its idle time counts.
    /// The order of glances is thus the order in which pictures grow old.
    /// </summary>
    private void Glance(string name)
    {
        var shown = Show(name);
        _game.Step(2);
        shown.Enabled = false;
    }

    /// <summary>
    /// Runs about three seconds longer than a picture may idle, at 60 frames a second. The cast
    /// drops a fraction of the sum before it is multiplied.
    /// </summary>
    private void Rest() => _game.Step((int)(PictureBudget.IdleSeconds + 3) * 60);
}
