/*
 * Checks which controls CameraManager finds under a screen point, and how layers, masks, zoom and
 * switched-off cameras change the answer. Most tests place boxes and call CameraManager.Raycast
 * directly, with no press involved. The last one lets frames pass with a resting pointer and
 * measures the memory they take.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class RaycastTests : UiTest
{
    // Each thing is "layer:height:name"; one called "Wall" has no controls and one called "Glass" lets touches through.
    [TestCase("9:0:Page, 11:0:Popup", "Popup", Description = "The nearer layer wins")]
    [TestCase("9:-5:Page, 11:5:Popup", "Popup", Description = "whatever the heights are")]
    [TestCase("9:0:Page, 11:0:Wall", "", Description = "Bare walls hide all lower layers")]
    [TestCase("9:0:Page, 9:-1:Wall", "Page", Description = "but nothing on their own")]
    [TestCase("9:0:Back, 9:-1:Front", "Front")]
    [TestCase("9:0:First, 9:0:Second", "Second", Description = "Drawn later, touched first")]
    [TestCase("9:0:Back, 9:-1:Glass, 15:0:Room", "Glass Back")]
    [TestCase("17:0:Elsewhere, 15:0:Room", "Room", Description = "Layers without a camera are not there")]
    public void TheControlsUnderAPointAreThoseOfTheFirstLayerThatIsHit(string things, string found)
    {
        foreach (var thing in things.Split(", ").Select(t => t.Split(':')))
        {
            // The number in the middle becomes z, and a smaller z is nearer: of 0 and -1, the box
            // at -1 is hit first. The order in the string is the order of creation, which settles
            // equal heights in favour of the later one.
            var o = Box(thing[2], int.Parse(thing[0]), new(0, 0, int.Parse(thing[1])));
            if (thing[2] == "Glass")
                o.Add<Glass>();
            else if (thing[2] != "Wall")
                o.Add<Button>();
        }

        var result = CameraManager.Raycast(OnScreen(default));
        Assert.That(string.Join(' ', result.Controls.Select(c => c.GetGameObject().Name)), Is.EqualTo(found));
        // Valid means that something was hit, not that a control was found. The bare wall gives a
        // valid result with no controls, and the empty corner below gives an invalid one.
        Assert.That(result.IsValid);
        Assert.That(CameraManager.Raycast(OnScreen(new(5, 5, 0))).IsValid, Is.False);
    }

    [Test]
    public void ATutorialNarrowsWhatCanBeTouched()
    {
        Box<Button>("Page", Page);
        // The mask takes one bit for each layer. Bit 17 leaves out Page, which is layer 9, so the
        // box is still there but cannot be hit.
        CameraManager.GetUiCamera(Page, true)!.AssignRaycastLayerMask(1 << 17);
        Assert.That(CameraManager.Raycast(OnScreen(default)).IsValid, Is.False);
        CameraManager.GetUiCamera(Page, true)!.AssignRaycastLayerMask(1 << Page);
        Assert.That(CameraManager.Raycast(OnScreen(default)).Controls, Has.Length.EqualTo(1));
    }

    [Test]
    public void TheRoomCanBeZoomedAndMovedAlone()
    {
        Box<Button>("Door", Interactive, new(20, 0, 0));
        var room = CameraManager.GetFlatCamera(Interactive, true)!;
        // The middle of the right edge of the screen. The door spans 19 to 21, far outside a view
        // that ends at 8.
        var corner = new Vector2(Screen.Width, Screen.Height / 2f);
        Assert.That(CameraManager.Raycast(corner).IsValid, Is.False);

        // Zoom 2 halves the width of the view from 16 to 8 units. Around the new middle at 16 that
        // gives 12 to 20, so the right edge now falls on the door. The camera of Page keeps its
        // own view.
        room.ZoomFactor = 2;
        room.Transform.Position += new Vector3(16, 0, 0);
        Assert.That((room.Rect.X, room.Rect.MaxX), Is.EqualTo((12, 20)));
        Assert.That(room.ScreenExtents, Is.EqualTo(room.Rect));
        Assert.That(CameraManager.Raycast(corner).IsValid);
        Assert.That(CameraManager.GetFlatCamera(Page, true)!.Rect.MaxX, Is.EqualTo(8));

        // Zero or less would leave no usable view, so the factor is held at 0.01 or above.
        room.ZoomFactor = -3;
        Assert.That(room.ZoomFactor, Is.EqualTo(0.01f));
    }

    [Test]
    public void WithItsSwitchOnThePopupsCameraDrawsOnRequestAndIsTouchedAlways()
    {
        Json.Overwrite(Config.Instance, """{ "_disableCameraWhenAllPopupsClosed": true }""");
        var (camera, first, second) = (CameraManager.GetUiCamera(Popup, true)!, new object(), new object());
        Box<Button>("Popup", Popup);
        // With the option on, enabling the camera does not make it draw while nobody requests it,
        // but raycasts still go through it.
        camera.Enabled = false;
        camera.Enabled = true;
        Assert.That(camera.HostCamera.Enabled, Is.False);
        Assert.That(CameraManager.Raycast(OnScreen(default)).IsValid);

        // Requests are kept by owner. The camera draws until the last one is withdrawn, so the
        // first removal changes nothing.
        CameraManager.AddCameraRequest(first, Popup);
        CameraManager.AddCameraRequest(second, Popup);
        CameraManager.RemoveCameraRequest(first, Popup);
        Assert.That(camera.HostCamera.Enabled);
        CameraManager.RemoveCameraRequest(second, Popup);
        Assert.That(camera.HostCamera.Enabled, Is.False);
    }

    [Test]
    public void ARestingPointerCostsNothingInAFullScene([Values] bool isTouch)
    {
        Box<Glass>("Target", Page);
        Box<ScrollList>("Below", Page, new(0, 0, 1));
        // These start at x = 10, clear of the pointer. They fill the scene, so a search that
        // allocates for each object would show.
        for (var i = 0; i < 2000; i++)
            Box<Button>("Other", Page, new(10 + i, 0, 0));
        if (isTouch)
            Finger(PointerPhase.Down, 1, OnScreen(default));
        else
            Mouse(PointerPhase.Moved, OnScreen(default));
        // Lets the press or hover begin before measuring, so that costs of the first frames are
        // not counted.
        Run.Step(5);

        Assert.That(Memory.Taken(() => Run.Step(100)), Is.Zero);
        // Proves that the pointer really rested on something: Glass lets the ray go on to the list
        // behind it, which makes two.
        Assert.That(CameraManager.Raycast(OnScreen(default)).Controls, Has.Length.EqualTo(2));
    }
}
