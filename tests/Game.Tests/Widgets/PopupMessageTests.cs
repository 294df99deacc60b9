/*
 * Checks the life of toasts: where they float, how long they last, and what happens when their
 * anchor is pooled or destroyed. The tests start toasts with ShowVideoNotAvailable, let time pass
 * with Rest and count what Shown finds.
 */
namespace Lumora.Tests;

public class PopupMessageTests : ShellTest
{
    private static List<PopupMessage> Shown => Scene.FindAll<PopupMessage>();

    [Test]
    public void ToastsRunSideBySideEachOnItsOwnTime()
    {
        var button = new SceneObject { Transform = { Position = new(5, -3, -2) } };
        PopupMessage.ShowVideoNotAvailable(button.Transform);
        var first = Shown.Single().SetFontSize(0.8f);
        var text = first.GetBelow<Text>()!;
        Rest(0.5);
        // Only the depth of -2 comes straight from the button; the toast stands in the middle, not
        // at the button's 5.
        Assert.That(Vector3.Distance(first.Position, new(0, 1.3f, -2)), Is.LessThan(0.001));
        Assert.That((first.Scale, text.Color), Is.EqualTo((Vector3.One, new Color(1, 0, 0, 1))));

        PopupMessage.ShowVideoNotAvailable(null);
        // The first toast is now 2.1 seconds old and still there; 0.1 later it is gone, while the
        // second, 0.5 younger, remains.
        Rest(1.6);
        Assert.That(Shown, Has.Count.EqualTo(2));
        Rest(0.1);
        Assert.That(Shown.Single(), Is.Not.SameAs(first));
        Assert.That(text.Scale, Is.EqualTo(1));
        Rest(0.5);
        Assert.That(Shown, Is.Empty);
    }

    [Test]
    public void AToastDoesNotComeBackWithWhatItFloatedUnder()
    {
        var pooled = Recycler.Get<PageIndicatorDot>()!;
        PopupMessage.ShowVideoNotAvailable(pooled.Transform);
        var toast = Shown.Single();
        Rest(0.5);
        Recycler.Release(pooled);
        // The toast must have left the dot when the dot was released, or it would return to view
        // with the dot's next use.
        Assert.That(pooled.GetBelow<PopupMessage>(), Is.Null);

        // The end of the first animation must not remove the message while it is used again.
        PopupMessage.ShowVideoNotAvailable(pooled.Transform);
        // The first showing would have ended about 1.7 seconds from here and the second ends after
        // about 2.2, so 1.9 lies between the two.
        Rest(1.9);
        Assert.That(Shown.Single(), Is.SameAs(toast));
    }

    [Test]
    public void AToastMayBeDestroyedWithItsAnchor()
    {
        var anchor = new SceneObject();
        PopupMessage.ShowVideoNotAvailable(anchor.Transform);
        anchor.Destroy();
        // A destroyed anchor is still accepted. The one toast counted below is this one, as the
        // first went with its anchor.
        PopupMessage.ShowVideoNotAvailable(anchor.Transform);
        Rest();
        Assert.That(Shown, Has.Count.EqualTo(1));
    }
}
