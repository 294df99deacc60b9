/*
 * Checks the measuring of elements, the parameters of a view and the blockers that keep touches
 * away. Blockers are lent by a BlockerScope and given back when it is disposed, so these tests
 * open several scopes in a row to see that a blocker used before fits its next layer and view.
 */
using System.Numerics;
using Engine;
using Velmoran.UI;

namespace Velmoran.Tests;

public class ElementTests : UiTest
{
    [Test]
    public void AnElementIsAsLargeAsWhatIsDrawnBelowIt()
    {
        var element = new SceneObject("Element") { Layer = Popup }.Add<Element>();
        element.Position = new(3, 4, 0);
        Assert.That((element.Bounds, element.Size), Is.EqualTo((new Bounds(new(3, 4, 0), default), Vector2.Zero)));

        var hidden = new SceneObject("Hidden", element.Object, active: false).Add<SpriteRenderer>();
        hidden.Sprite = Resources.Load<Sprite>("UI/badge");
        hidden.Transform.LocalPosition = new(2, 0, 0);
        // Placed far away at 50 so that the bounds would show it if particles were counted. The
        // inactive sprite, in contrast, does count.
        new SceneObject("Sparks", element.Object).Add<ParticleSystem>().Transform.LocalPosition = new(0, 50, 0);
        Assert.That(element.Width, Is.Zero, "kept until it is recalculated");
        element.RecalculateBounds();
        // The bounds start as a point at the element's own position and grow around the sprite, so
        // they contain that position too.
        Assert.That(element.Bounds, Is.EqualTo(new Bounds(new(3, 4, 0), default).Enclose(hidden.Bounds)));
        // MaxX is half the width from the element's position and not the right edge of the bounds,
        // which differ here because the sprite sits 2 to the right.
        Assert.That(element.MaxX, Is.EqualTo(3 + element.Width / 2));
        Assert.That((element.Camera?.Name, element.UiCamera?.Name), Is.EqualTo(("PopupCamera", "PopupCamera")));
        // The camera has to be looked up from the current layer, since one kept from the popup
        // layer would be wrong now.
        element.Object.Layer = Page;
        Assert.That((element.Camera?.Name, element.UiCamera?.Name), Is.EqualTo(("PageCamera", "PageCamera")), "as rows do that the recycler lends again");
    }

    [Test]
    public void AParameterKeepsTheFirstValueOfAKey()
    {
        var param = new ViewParam("level", 1);
        // Adding a key again neither throws nor replaces, while reading a missing key throws.
        param.Add("level", 2);
        Assert.That((param["level"], param.ContainsKey("place")), Is.EqualTo((1, false)));
        Assert.That(() => param["place"], Throws.TypeOf<KeyNotFoundException>());
    }

    [Test]
    public void ABlockerKeepsTouchesFromLowerLayersAndCoversTheWholeView()
    {
        var button = Box<Button>("Below", Page);
        // The blocker that is used next has the size of this smaller view.
        CameraManager.GetFlatCamera(Page, true)!.ZoomFactor = 2;
        new BlockerScope(Page, true).Dispose();
        using (new BlockerScope(Popup, true))
        {
            // Two opposite corners, one pixel inside the screen, show that the whole view is
            // covered. The world position is copied into the expected result, so only the other
            // members are compared.
            foreach (var corner in new Vector2[] { new(1, 1), new(Screen.Width - 1, Screen.Height - 1) })
                Assert.That(CameraManager.Raycast(corner), Is.EqualTo(RaycastResult.EmptyValid with { WorldPosition = CameraManager.Raycast(corner).WorldPosition }));
            Assert.That(CameraManager.Raycast(OnScreen(default)).Controls, Is.Empty);
        }
        Assert.That(CameraManager.Raycast(OnScreen(default)).Controls, Is.EqualTo([button]));
    }

    [Test]
    public void ABlockerOnALayerThatIsDrawnNoMoreCanBeShownElsewhere()
    {
        var camera = CameraManager.GetCamera(Popup, true)!;
        camera.CullingMask |= 1 << LayerHelper.Tutorial;
        // Leaves the used blocker on the tutorial layer, which loses its camera in the next line.
        // Taking the blocker up again for the page must not log an error.
        new BlockerScope(LayerHelper.Tutorial, false).Dispose();
        camera.CullingMask &= ~(1 << LayerHelper.Tutorial);
        new BlockerScope(Page, true).Dispose();
        Assert.That(Run.Errors, Is.Empty);
    }
}
