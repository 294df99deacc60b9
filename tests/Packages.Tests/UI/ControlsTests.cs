/*
 * Plays taps and drags on toggles, sliders, scroll bars, progress bars and masks and checks their
 * values, shapes and events. Place builds a control from a toolkit template, Drag sends it a mouse
 * gesture, and Run advances the game so that the input is handled. Handlers write into the shared
 * Heard list, and TakeHeard returns its entries as one text and empties it, so each check covers
 * what was heard since the last one.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class ControlsTests : UiTest
{
    [Test]
    public void AClickGoesToThoseWhoWantedOneThenToAllOthers()
    {
        var button = Box<BaseButton>("Play", Page);
        button.ClickOnce += () =>
        {
            Heard.Add("once");
            // Subscribing from inside the one-time handler is the edge case: "again" is missing
            // from the expected text, so such a handler runs neither in this tap nor in the next.
            button.ClickOnce += () => Heard.Add("again");
        };
        button.Click += () => Heard.Add("click");
        Action<BaseButton> any = b => Heard.Add($"any {b.Name}");
        BaseButton.StaticClick += any;

        Run.Play(() => Player.Tap("Play"));
        Run.Play(() => Player.Tap("Play"));
        // The third tap is aimed at a place, not at the name, and must add nothing to the expected
        // text because the button is hidden.
        button.Hide();
        Run.Play(() => Player.Tap(OnScreen(default)));
        Assert.That(TakeHeard(), Is.EqualTo("once, click, any Play, click, any Play"));
    }

    [Test]
    public void AToggleIsTappedOrDragged()
    {
        var toggle = Place<Toggle>("Toolkit/Toggle");
        toggle.Changed += v => Heard.Add($"{v}");
        // Where a drag begins and ends, and the value afterwards. A drag counts to the right only; everything else is a tap.
        foreach (var (from, to, value) in new[] { (0, 0, true), (0, 0, false), (-0.5f, 0.4f, true), (0.5f, 1.5f, true), (0.5f, 0.3f, false), (-0.5f, 3, true), (0.5f, -3, false) })
        {
            Drag(new(from, 0), new(to, 0));
            Assert.That(toggle.Value, Is.EqualTo(value), $"{from} to {to}");
            Assert.That(toggle.Indicator.LocalPosition.X, Is.EqualTo(value ? 0.5f : -0.5f).Within(1e-4));
            Assert.That(toggle.Object.Find("On")!.Active, Is.EqualTo(value));
        }
        Assert.That(TakeHeard(), Is.EqualTo("True, False, True, False, True, False"));

        toggle.Value = false;
        Assert.That(TakeHeard(), Is.EqualTo("False"), "Also told when nothing changes");
    }

    [Test]
    public void AToggleThatOpensAPopupStaysSwitched()
    {
        var toggle = Place<Toggle>("Toolkit/Toggle");
        // The transition starts inside the tap that caused the change. Cancelling the touch at
        // that moment must not take the new value back or switch a second time.
        toggle.Changed += _ => InputManager.OnTransitionStart();
        Run.Play(() => Player.Tap("Toggle"));
        Assert.That(toggle.Value);
    }

    [Test]
    public void APressThatIsCancelledSwitchesNothing()
    {
        var toggle = Place<Toggle>("Toolkit/Toggle");
        Run.Play(async () =>
        {
            // The hold lasts 0.5 seconds and the transition begins after 0.2, while the pointer is
            // still down. Awaiting the press afterwards lets its end pass before the value is
            // checked.
            var press = Player.Hold("Toggle", 0.5);
            await Wait.Seconds(0.2, Game.Running);
            InputManager.OnTransitionStart();
            await press;
        });
        Assert.That(toggle.Value, Is.False);
    }

    [Test]
    public void AToggleIsRightWhileItsPopupGrows()
    {
        var toggle = Place<Toggle>("Toolkit/Toggle");
        // At scale zero all world positions below the toggle coincide, so the indicator's place
        // can only come out right if it is set in local coordinates.
        toggle.Scale = Vector3.Zero;
        toggle.Value = true;
        Assert.That(toggle.Indicator.LocalPosition.X, Is.EqualTo(0.5f).Within(1e-4));
    }

    [TestCase(0, 0)]
    [TestCase(90, 0)]
    [TestCase(200, 1)]
    public void ASliderFollowsItsHandleAlongItsTrack(float turn, int direction)
    {
        var slider = Place<Slider>("Toolkit/Slider");
        slider.Type = (BaseSlider.Direction)direction;
        // The track is 6 long, on x for direction 0 and on y for 1, so the handle runs from -3 to
        // 3 and the value is (place + 3) / 6.
        slider.BoxCollider!.Size = direction == 0 ? new(6, 1) : new(1, 6);
        slider.Rotation = new(0, 0, turn);
        slider.Value = 0.5f;
        slider.Handle!.LocalPosition2D = default;

        // Held off its middle, the handle keeps its distance from the finger.
        Drag(Along(0.2f), Along(1.7f));
        Assert.That(slider.Value, Is.EqualTo(0.75f).Within(0.01f));
        Drag(Along(1.5f), Along(5));
        Assert.That(slider.Value, Is.EqualTo(1));
        Drag(Along(3), Along(-9));
        Assert.That(slider.Value, Is.EqualTo(0));

        // Turns a place on the track into a world position, so the drags follow the track when the
        // slider is rotated.
        Vector2 Along(float way)
        {
            var place = slider.Transform.ToWorld(direction == 0 ? new(way, 0, 0) : new(0, way, 0));
            return new(place.X, place.Y);
        }
    }

    /// <summary>
    /// The count divides the track into equal intervals: with 4, a value of 0.38 is 1.52 intervals,
    /// rounds to 2 and gives 0.5. With 0 the value moves freely, and values outside 0 to 1 are
    /// clamped in both modes.
    /// </summary>
    [TestCase(4, 0.3f, 0.25f)]
    [TestCase(4, 0.38f, 0.5f)]
    [TestCase(4, 1.2f, 1)]
    [TestCase(3, 1, 1)]
    [TestCase(9, 1, 1)]
    [TestCase(0, 0.3f, 0.3f)]
    [TestCase(0, -1, 0)]
    public void ASliderRestsOnItsSteps(int steps, float value, float result)
    {
        var slider = Place<Slider>("Toolkit/Slider", $$"""{ "_anchorsCount": {{steps}} }""");
        slider.Value = value;
        Assert.That(slider.Value, Is.EqualTo(result).Within(1e-6));
        // A result of 0.25 puts the handle at 6 * 0.25 - 3 = -1.5 and makes the progress sprite
        // 288 * 0.25 = 72 wide.
        Assert.That(slider.Handle!.LocalPosition.X, Is.EqualTo(6 * result - 3).Within(1e-4));
        Assert.That(slider.ProgressSprite!.dimensions.X, Is.EqualTo(288 * result).Within(1e-3));
    }

    [Test]
    public void AScrollBarFollowsItsListAndMovesIt()
    {
        // The list stays inactive until Place activates it as the bar's parent, so its collider
        // and container are set before it starts.
        var list = new SceneObject("List", active: false) { Layer = Page }.Add<VerticalListView>();
        list.Object.Add<BoxCollider2D>().Size = new(10, 8);
        list.Container = new SceneObject("Container", list.Object).Transform;
        var bar = Place<ScrollBar>("Toolkit/ScrollBar", parent: list.Object);
        Assert.That(bar.Object.Active, Is.False, "Everything fits");
        for (var i = 0; i < 8; i++)
        {
            var row = new SceneObject("Row").Add<ListElement>();
            row.Size = new(10, 2);
            list.Add(row);
        }
        // Eight rows of 2 are 16 high and the view shows 8, so the handle takes half of the 8
        // units of track. Its middle can then go from 2 at the top to -2 at the bottom.
        Assert.That((bar.Object.Active, bar.Handle!.Size.Y), Is.EqualTo((true, 4f)), "Half of the rows are in view");
        Run.Step(2);
        Assert.That(bar.Handle.Position.Y, Is.EqualTo(2).Within(1e-3), "and the list begins at its top");

        list.Show(7, ListView.AnchorPosition.EndListArea);
        Run.Step();
        Assert.That(bar.Handle.Position.Y, Is.EqualTo(-2).Within(1e-3));

        // The handle now spans -4 to 0, so the press at -1 hits it. Moving it by 2 brings its
        // middle from -2 to 0, which is half of its way.
        Drag(new(0, -1), new(0, 1));
        Assert.That(list.ContainerNormalizedPosition, Is.EqualTo(0.5f).Within(0.01f));
    }

    [Test]
    public void AProgressBarCutsItsPicture([Values] Axes axes)
    {
        var bar = new SceneObject("Bar").Add<ProgressBar>();
        Json.Overwrite(bar, $$"""{ "_axes": "{{axes}}" }""");
        bar.ProgressSprite = bar.Object.Add<FlatClippedSprite>();
        bar.Changed += v => Heard.Add($"{v}");
        // The second 0.5 is told again although nothing changes, and 7 and -1 are clamped to 1 and
        // 0 before they are told.
        foreach (var value in new[] { 0.5f, 0.5f, 7, -1 })
            bar.Value = value;
        Assert.That(TakeHeard(), Is.EqualTo("0.5, 0.5, 1, 0"));
        // The last value was 0, so the rectangle has no extent on the filled axis and keeps its
        // full extent on the other.
        Assert.That(bar.Rect, Is.EqualTo(axes == Axes.Horizontal ? new Rect(0, 0, 0, 1) : new(0, 0, 1, 0)));
    }

    [TestCase(Anchor.UpperRight, -4, -2, 0, 0)]
    [TestCase(Anchor.LowerCenter, -2, 0, 2, 2)]
    [TestCase(Anchor.MiddleLeft, 0, -1, 4, 1)]
    public void AMaskCoversItsRectangleInFrontOfItself(Anchor anchor, float left, float bottom, float right, float top)
    {
        var mask = new SceneObject("Mask", active: false).Add<Mask>();
        mask.Anchor = anchor;
        mask.Object.SetActive(true);
        mask.MeshSize = new(4, 2);

        var (mesh, collider) = (mask.MeshFilter.Mesh!, mask.BlockingCollider!);
        // The anchor is the point of the mask that lies at its origin: with UpperRight a mask of 4
        // by 2 reaches from -4 to 0 and from -2 to 0. Vertex 0 is the lower left corner and vertex
        // 3 the upper right one.
        Assert.That((mesh.Vertices[0], mesh.Vertices[3]), Is.EqualTo((new Vector3(left, bottom, -1), new Vector3(right, top, -1))));
        Assert.That((collider.Offset, collider.Size), Is.EqualTo((new Vector2(left + 2, bottom + 1), new Vector2(4, 2))));
        Assert.That((collider.Name, collider.Transform.LocalPosition), Is.EqualTo(("Collider", new Vector3(0, 0, -1))));

        Json.Overwrite(mask, """{ "_useBoxCollider": false }""");
        // Overwriting the field does not rebuild the mask, so Build is called to remove the
        // collider's child object.
        mask.Build();
        Assert.That(mask.Object.Children, Is.Empty);
    }

    [Test]
    public void WhatAMaskHidesHearsNoTouch()
    {
        var list = Box<ScrollList>("List", Page);
        Box<Button>("Row", Page, default, list.Object);
        var mask = new SceneObject("Mask", list.Object).Add<Mask>();
        Run.Play(() => Player.Tap(OnScreen(new(0.4f, 0.4f, 0))));
        Assert.That(TakeHeard(), Is.Empty);
        // The smaller mask no longer reaches (0.4, 0.4), so the same tap now gets through to the
        // row.
        mask.MeshSize = new(0.5f, 0.5f);
        Run.Play(() => Player.Tap(OnScreen(new(0.4f, 0.4f, 0))));
        Assert.That(TakeHeard(), Does.Contain("Row click"));
    }

    /// <summary>Creates a part of the toolkit from its template, in the middle of the page.</summary>
    private static T Place<T>(string template, string settings = "{}", SceneObject? parent = null) where T : Component
    {
        var o = parent ?? new SceneObject("Holder") { Layer = Page };
        // Inactive while the copy is made and its settings are read, so the control starts with
        // them in place. A given parent is switched off and on as well.
        o.SetActive(false);
        var copy = Resources.Load<SceneObject>(template)!.Copy(o);
        copy.SetLayer(Page, true);
        // The last part of the template's path becomes the name, which is how tests tap a control
        // as "Toggle".
        copy.Name = template.Split('/')[^1];
        var control = copy.Get<T>()!;
        Json.Overwrite(control, settings);
        o.SetActive(true);
        return control;
    }

    /// <summary>
    /// Moves in four equal parts with a step after each, so the control sees a path and not one
    /// jump. Both points are world positions.
    /// </summary>
    private void Drag(Vector2 from, Vector2 to)
    {
        Mouse(PointerPhase.Down, OnScreen(new(from, 0)));
        Run.Step();
        for (var i = 1; i <= 4; i++)
        {
            Mouse(PointerPhase.Moved, OnScreen(new(Vector2.Lerp(from, to, i / 4f), 0)));
            Run.Step();
        }
        Run.Step();
        Mouse(PointerPhase.Up, OnScreen(new(to, 0)));
        Run.Step();
    }
}
