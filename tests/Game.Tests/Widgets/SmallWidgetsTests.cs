/*
 * Checks small widgets of the shell one by one: floating messages, the input blocker, touch
 * sparkles, the cleaning cloud, a switch, a name plate, a pressable area and a visibility helper.
 * Taps and drags go through Player and play out in full under Run.Play. Where the order of events
 * matters, the handlers append words to a string that is compared at the end.
 */
using Lumora.Scenes;
using Lumora.Story;
using Cloud = Lumora.RoomCleaningAnimation.RoomCleaningAnimationType;

namespace Lumora.Tests;

public class SmallWidgetsTests : ShellTest
{
    [Test]
    public void TheSharedMessageIsTakenOverAndDiesWithAPopup()
    {
        FloatingMessage.Show<FloatingMessageElement>("one", default, LayerHelper.MessageBox, false, 1, 1, fade: true);
        var shared = Scene.FindFirst<FloatingMessageElement>()!;
        // Two steps leave the first message in the midst of appearing, so taking it over has to
        // reset its colour and scale.
        Run.Step(2);
        FloatingMessage.Show("two", LayerHelper.Page);
        Assert.That((shared.Text.Value, shared.Text.Color.A, shared.Scale), Is.EqualTo(("two", 1f, Vector3.Zero)));
        // The message moved to another layer, so it must give back the camera it had asked for on
        // the old one.
        Assert.That(CameraManager.CameraRenderRequest[LayerHelper.MessageBox], Is.Empty);

        FloatingMessage.Show<EnergyFloatingMessageElement>("-1<q=Energy>", new(0, 3, -5), LayerHelper.MessageBox, true, 1, 1.2f, fade: true);
        Open<GiftPopup>();
        // The popup has removed the shared message; Single also finds derived types, so the energy
        // message is the only one left. It has risen by 0.5 from its 3.
        var own = Scene.FindAll<FloatingMessageElement>().Single();
        Assert.That((own is EnergyFloatingMessageElement, own.Position.Y), Is.EqualTo((true, 3.5f)).Within(1e-3));
        Rest(0.9);
        Assert.That((own.Object.Active, CameraManager.CameraRenderRequest[LayerHelper.MessageBox].Count), Is.EqualTo((false, 0)));
    }

    [Test]
    public void OneHideFreesTheInputWhoeverBlockedIt()
    {
        var (taps, told) = (0, "");
        MainTopBar.StarsBar.Clicked += () => taps++;
        BlockerManager.Shown += () => told += "shown ";
        BlockerManager.Hidden += () => told += "hidden ";
        BlockerManager.Show(LayerHelper.Popup);
        BlockerManager.Show();
        // Two calls share a single blocker, and Shown is raised only once.
        Assert.That(Scene.FindAll<Blocker>().Single().Object.Layer, Is.EqualTo(13));
        Run.Play(() => Player.Tap("StarsBar"));
        BlockerManager.Hide();
        // The second Hide has nothing left to do and raises nothing. Only the tap after it reaches
        // the bar, hence one tap in all.
        BlockerManager.Hide();
        Run.Play(() => Player.Tap("StarsBar"));
        Assert.That((taps, told), Is.EqualTo((1, "shown hidden hidden ")));
    }

    [Test]
    public void OnlyATouchOnAControlSparklesAndOnItsLayer()
    {
        // This is a plain text, not a control, so touching it makes no effect.
        Run.Play(() => Player.Tap("Tap a thing to learn more"));
        Assert.That(FxManager.UsedEffects, Is.Empty);
        Open<GiftPopup>();
        Run.Play(() => Player.Tap("BucksBar"));
        Assert.That(FxManager.UsedEffects.Single().ParticleSystems.Select(p => p.Object.Layer), Is.All.EqualTo(11));
        // Lets the first effect end, so that the empty list below speaks for the second tap alone.
        Rest(0.6);
        GlobalEventHandlers.IsEnabled = false;
        Run.Play(() => Player.Tap("BucksBar"));
        Assert.That(FxManager.UsedEffects, Is.Empty);
    }

    [TestCase(1, 1, 1, Cloud.Small)]
    [TestCase(4.6f, 6, 1.575f, Cloud.Big)]
    [TestCase(9.2f, 12, 2, Cloud.Big)]
    public void TheCloudCoversItsThingAndStaysOnScreen(float width, float height, float scale, Cloud type)
    {
        var cloud = Recycler.Get<RoomCleaningAnimation>()!;
        var done = cloud.PlayAndRelease(new(7.9f, 1, 2), new(default, new(width, height, 0)), type);
        // The cloud reaches 1.3 times its scale to each side, so it is pulled in until it ends at
        // 8: a scale of 2 puts it at 5.4. The third thing is twice as large as the second, but the
        // scale stops at 2. The depth is 5 nearer than the place asked for.
        Assert.That((cloud.Scale.X, cloud.Position.X, cloud.Position.Y, cloud.Position.Z), Is.EqualTo((scale, 8 - 1.3f * scale, 1f, -3f)).Within(1e-3));
        Run.Play(() => done);
        Assert.That(cloud.Object.Active, Is.False);
    }

    [Test]
    public void ASwitchTellsOnlyOfChangesOfItsValue()
    {
        var toggle = Resources.Load<SceneObject>("Toolkit/AnimatedToggle")!.Copy().Get<AnimatedToggle>()!;
        var (knob, told) = (toggle.Object.Find("Knob")!.Transform, new List<bool>());
        toggle.ValueChanged += told.Add;
        toggle.Value = false;
        // Forcing the value moves the knob without any step and tells nobody; a true in the list
        // would show it.
        toggle.ForceSetValue(true);
        Assert.That(knob.LocalPosition.X, Is.EqualTo(0.5f));
        toggle.Get<BaseButton>()!.OnClick();
        // A click slides the knob, so its place is only right after a rest.
        Rest();
        Assert.That((knob.LocalPosition.X, told), Is.EqualTo((-0.5f, new List<bool> { false })));
    }

    [Test]
    public void ANamePlateGrowsWithItsName()
    {
        var label = Resources.Load<SceneObject>("Toolkit/NameLabel")!.Copy().Get<PersonNameLabel>()!;
        var plate = label.GetBelow<Image>()!;
        label.SetValue("Special Agent", Color.White);
        // The plate begins at the label's origin, so its centre is at half its width.
        Assert.That(plate.Size.X, Is.GreaterThan(5).And.EqualTo(2 * plate.Transform.LocalPosition.X));
        label.SetValue("Al", Color.White);
        // A short name shrinks the plate again, but not below 3.2.
        Assert.That(plate.Size.X, Is.EqualTo(3.2f));
    }

    [Test]
    public void AnAreaIsPressedUntilTheFingerLiftsOrLeavesIt()
    {
        var thing = new SceneObject("Area") { Layer = LayerHelper.Page };
        // Far in front of everything else on the page, so that the touches reach the area.
        thing.Transform.Position = new(0, 0, -20);
        thing.Add<BoxCollider2D>().Size = new(2);
        var (area, place, told) = (thing.Add<PressableArea>(), Player.PlaceOf(thing), "");
        area.Pressed += () => told += $"down {area.IsPressed}, ";
        area.Released += () => told += $"up {area.IsPressed}. ";
        Run.Play(() => Player.Hold(place, 0.5));
        // Dragging 200 pixels aside leaves the area, which releases it with the finger still down.
        // IsPressed has its new value before either event is raised.
        Run.Play(() => Player.Drag(0.3, place, place + new Vector2(200, 0)));
        Assert.That(told, Is.EqualTo("down True, up False. down True, up False. "));
    }

    [Test]
    public void APictureTellsWhenItLeavesTheScreenAndComesBack()
    {
        var picture = new SceneObject("Picture") { Layer = LayerHelper.Page };
        picture.Add<SpriteRenderer>().Sprite = Resources.Load<Sprite>("UI/bar_fill");
        var (helper, told) = (picture.Add<VisibilityHelper>(), "");
        helper.BecameVisible += () => told += "in ";
        helper.BecameInvisible += () => told += "out ";
        // Moving from 0 to 1 stays on screen and tells nothing; 100 is outside.
        foreach (var x in (int[])[0, 1, 100, 0])
        {
            picture.Transform.Position = new(x, 0, 0);
            Run.Step(2);
        }
        Assert.That(told, Is.EqualTo("in out in "));
    }
}
