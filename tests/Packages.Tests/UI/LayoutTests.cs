/*
 * Checks how the page's contents adapt to the window: camera size, anchored objects, scaled boxes
 * and backgrounds, and the text form of a resolution. The layout is 16 units wide, so a window of
 * 800 by 1600 pixels gives a view of 16 by 32 units at 50 pixels a unit, and the expected places
 * follow from that. Tests resize the screen, let a frame run where existing objects must react,
 * and compare positions. Anchored builds the object under test and AssertPlace compares it.
 */
using System.Numerics;
using Engine;
using Velmoran.UI;

namespace Velmoran.Tests;

public class LayoutTests : UiTest
{
    [Test]
    public void EveryWindowShowsTheSameWidthAtOnce()
    {
        var heard = new List<ScreenResolution>();
        ScreenUtility.ResolutionChanged += heard.Add;
        Run.Step(3);
        Assert.That(heard, Is.Empty);

        var page = CameraManager.GetFlatCamera(Page, true)!;
        foreach (var (width, height) in new[] { (720, 1280), (1, 1), (500, 2000), (4000, 1000) })
        {
            Screen.Resize(width, height);
            // Checked before a frame has run, so the camera must follow the resize immediately;
            // the change event may wait for the steps below.
            Assert.That(page.Rect.Width, Is.EqualTo(16).Within(1e-3));
            Assert.That(page.Rect.Height, Is.EqualTo(16f * Screen.Height / Screen.Width).Within(1e-3));
            Run.Step(2);
        }
        // A window of 4000 by 1000 is reported as 750x1000: its width is held to three quarters of
        // its height.
        Assert.That(heard.Select(r => r.ToString()), Is.EqualTo(new[] { "720x1280", "1x1", "500x2000", "750x1000" }));
    }

    // A view of 16 x 32 with 2 units covered below and 4 above; the anchor stays 1 unit below the safe area's top.
    [TestCase(Anchor.LowerLeft, false, -8, -14)]
    [TestCase(Anchor.LowerRight, true, 8, -16)]
    [TestCase(Anchor.MiddleCenter, false, 0, -1)]
    [TestCase(Anchor.MiddleLeft, true, -8, 0)]
    [TestCase(Anchor.UpperCenter, false, 0, 11)]
    [TestCase(Anchor.UpperRight, true, 8, 16)]
    public void AnchorsKeepToTheirEdgeOfTheSafeArea(Anchor anchor, bool ignoreSafeZone, float x, float y)
    {
        var placed = Anchored(anchor, ignoreSafeZone, safeZoneOffset: 1);
        // At 50 pixels a unit, 100 and 200 pixels cover 2 units below and 4 above, so the safe
        // area runs from -14 to 12 with its middle at -1. The offset lowers the upper anchor from
        // 12 to 11; the lower and middle ones show no shift.
        Screen.DeveloperInset = new(0, 100, 0, 200);
        Screen.Resize(800, 1600);
        Run.Step();
        AssertPlace(placed, x, y);

        // Forty offset units make one world unit, so 10 and -20 move it by 0.25 and -0.5, without
        // waiting for a frame.
        placed.OffsetXY = new(10, -20);
        AssertPlace(placed, x + 0.25f, y - 0.5f);
    }

    [Test]
    public void OnAScreenWithoutANotchNothingIsKeptFree()
    {
        Screen.Resize(800, 1600);
        Run.Step();
        // With no inset at the top, the safe zone offset of 1 is not applied, and the anchor sits
        // at the view's edge, 32 / 2.
        AssertPlace(Anchored(Anchor.UpperCenter, false, safeZoneOffset: 1), 0, 16);
    }

    [Test]
    public void WhatIsWiderThanTheWidestLayoutKeepsItInTheMiddle()
    {
        var (side, box) = (Anchored(Anchor.UpperLeft, false, 0), Box<BoxCollider2DScaler>("Blocker", Page));
        Screen.DeveloperInset = new(0, 0, 0, 200);
        // Half the zoom shows 32 by 64 units. The layout stays 16 wide and centred, so its left
        // edge is at -8, while 200 of 1600 pixels now cover 8 units and put the safe top at 32 - 8
        // = 24. The blocker keeps the 16 but takes the full height of 64.
        CameraManager.GetFlatCamera(Page, true)!.ZoomFactor = 0.5f;
        Screen.Resize(800, 1600);
        Run.Step(2);

        AssertPlace(side, -8, 24);
        Assert.That(Vector2.Distance(box.Get<BoxCollider2D>()!.Size, new(16, 64)), Is.LessThan(1e-3));
    }

    /// <summary>
    /// In a view of 16 by 32 a scale of 8 spans the width and 16 the height. Keeping the aspect
    /// takes the smaller to fit inside or the larger to cover; otherwise each axis gets its own.
    /// With axes 0 the x and y scales stay 5 and 6, yet z still becomes 1.
    /// </summary>
    [TestCase(true, true, 3, 8, 8)]
    [TestCase(true, false, 3, 16, 16)]
    [TestCase(false, false, 3, 8, 16)]
    [TestCase(false, false, 0, 5, 6)]
    public void ABackgroundCoversTheViewOrFitsInside(bool keepAspect, bool inside, int axes, float x, float y)
    {
        Screen.Resize(800, 1600);
        var o = new SceneObject("Background", active: false) { Layer = Page };
        o.Transform.LocalScale = new(5, 6, 7);
        o.Add<SpriteRenderer>().Sprite = new(new Texture(200, 200));
        Json.Overwrite(o.Add<SpriteRendererResizer>(), $$"""{ "_axes": {{axes}}, "_keepAspect": {{Text(keepAspect)}}, "_minAspect": {{Text(inside)}} }""");
        o.SetActive(true);
        Assert.That(Vector3.Distance(o.Transform.LocalScale, new(x, y, 1)), Is.LessThan(1e-3), $"{o.Transform.LocalScale}");
    }

    /// <summary>
    /// The width serves as a switch between valid and refused text. Spaces and a plus sign around
    /// the numbers are accepted; a capital X or a third part is not.
    /// </summary>
    [TestCase("1080x1920", 1080)]
    [TestCase(" 1080 x+1920", 1080)]
    [TestCase("1080", null)]
    [TestCase("1080X1920", null)]
    [TestCase("1080x1920x1", null)]
    public void AResolutionReadsWhatItWrites(string text, int? width)
    {
        if (width is null)
            Assert.That(() => ScreenResolution.Parse(text), Throws.TypeOf<FormatException>());
        else
            Assert.That(ScreenResolution.Parse(text), Is.EqualTo(new ScreenResolution(1080, 1920)));
    }

    /// <summary>
    /// The object stays inactive until its fields are written, so the anchor already has its
    /// settings when it wakes and places itself.
    /// </summary>
    private static CameraAnchor Anchored(Anchor anchor, bool ignoreSafeZone, float safeZoneOffset)
    {
        var o = new SceneObject("Anchored", active: false) { Layer = Page };
        var placed = o.Add<CameraAnchor>();
        Json.Overwrite(placed, $$"""{ "_anchorPoint": "{{anchor}}", "_ignoreSafeZone": {{Text(ignoreSafeZone)}}, "_safeZoneOffset": [0, {{safeZoneOffset}}] }""");
        o.SetActive(true);
        return placed;
    }

    /// <summary>
    /// C# would write a bool as "True", which JSON does not accept.
    /// </summary>
    private static string Text(bool value) => value ? "true" : "false";

    private static void AssertPlace(CameraAnchor anchor, float x, float y) =>
        Assert.That(Vector3.Distance(anchor.Transform.Position, new(x, y, 0)), Is.LessThan(1e-3), $"{anchor.Transform.Position}");
}
