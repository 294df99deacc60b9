/*
 * Checks which screen layers stay sharp and how coarse the blurred picture is while popups and
 * boxes open, close and overlap. Some tests go through the views with Open and Close, others start
 * and stop the blur directly, one layer at a time. Both read the outcome from Sharp, the layers
 * that cameras still draw straight to the screen, and from CurrentDownScale. The page is layer 9,
 * popups are 11 and message boxes 13; 15 goes and returns with the lowest blurred layer.
 */
using Lumora.Scenes;

namespace Lumora.Tests;

public class BlurTests : ShellTest
{
    /// <summary>
    /// Sits on the page camera's own object, so Frames grows by one whenever that camera draws and
    /// stands still while an earlier picture is reused.
    /// </summary>
    private sealed class FrameCounter : Component
    {
        public int Frames;
        protected override void OnBeforeCamera() => Frames++;
    }

    private static GaussianBlur Blur => VisualEffect.Blur!;

    /// <summary>The layers of all cameras that draw on the screen.</summary>
    private static string Sharp => string.Join(" ", Camera.All.Where(c => c.Enabled && c.CullingMask != 0).Select(c => c.Object.Layer));

    [Test]
    public void WhatLiesBehindIsBlurredAndComesBackInTurn()
    {
        Assert.That((Sharp, Blur.Enabled), Is.EqualTo(("15 9 11 13", false)));
        Open<NotePopup>(new NoteParam());
        Assert.That((Sharp, Blur.Enabled, Blur.CurrentDownScale), Is.EqualTo(("11 13", true, 6)));
        // The box blurs the popup layer as well, so 11 leaves the sharp ones; closing it must
        // bring back 11 but not yet the page.
        Open<QuestionBox>();
        Assert.That((Sharp, Blur.CurrentDownScale), Is.EqualTo(("13", 6)));
        Close<QuestionBox>();
        Assert.That((Sharp, Blur.CurrentDownScale), Is.EqualTo(("11 13", 6)));
        Close<NotePopup>();
        Assert.That((Sharp, Blur.Enabled), Is.EqualTo(("15 9 11 13", false)));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void ThePageStaysBlurredUntilTheNextPopupIsThereOrFails(bool opens)
    {
        ExpectedErrors.AddRange(["Nowhere", "Can't load"]);
        Open<GiftPopup>();
        // A path without a template makes the second popup fail after the first has been told to
        // close. The blur then has nothing left to stand behind and must end.
        if (!opens)
            BasePopup.TypePath[typeof(NotePopup)] = "Trials/Nowhere";
        BasePopup.Open<NotePopup>(new NoteParam(), closeLast: true);
        for (var i = 0; i < 25; i++)
        {
            // The check runs frame by frame, because a blur that ended and started again between
            // the two popups would flicker and still look right at the end.
            Run.Step();
            Assert.That(Blur.CurrentDownScale, Is.EqualTo(6));
        }
        Rest();
        Assert.That((Sharp, Blur.Enabled), Is.EqualTo(opens ? ("11 13", true) : ("15 9 11 13", false)));
    }

    [Test]
    public void AStillPictureIsNotBlurredAnewEveryFrame()
    {
        var page = Camera.All.First(c => c.Object.Layer == LayerHelper.Page).Object.Add<FrameCounter>();
        Open<GiftPopup>();
        // Reset once the popup is open, so the frames drawn during the fade don't count. Of the 60
        // that follow, the page camera may draw 10 to 20.
        page.Frames = 0;
        var things = BasePage.TopPage!.GetBelow<Renderer>()!;
        for (var i = 0; i < 60; i++)
        {
            Run.Step();
            Assert.That(things.IsVisible);
        }
        Assert.That(page.Frames, Is.InRange(10, 20));
    }

    [Test]
    public void ABoxOverAPopupThatHasGoneGivesItsLayerBack()
    {
        Open<GiftPopup>();
        Open<QuestionBox>();
        // The popup goes first, from under the box, so the blurs end in another order than the
        // usual last in, first out.
        Close<GiftPopup>();
        Close<QuestionBox>();
        Assert.That((Sharp, Blur.Enabled), Is.EqualTo(("15 9 11 13", false)));
    }

    [Test]
    public void ANewBlurEndsTheOneThatFadesOut()
    {
        Run.Play(() => Blur.StartEffectAsync(LayerHelper.Page));
        // Two stops of one layer share the fade, and both tasks must end when a new blur cuts it
        // short, or their callers would wait for ever.
        var (first, second) = (Blur.StopEffectAsync(LayerHelper.Page), Blur.StopEffectAsync(LayerHelper.Page));
        Rest(0.1);
        Assert.That((first.IsCompleted, second.IsCompleted), Is.EqualTo((false, false)));
        var start = Blur.StartEffectAsync(LayerHelper.Popup);
        Assert.That((first.IsCompleted, second.IsCompleted, Sharp), Is.EqualTo((true, true, "9 13")));
        Rest(0.25);
        Assert.That((start.IsCompleted, Blur.CurrentDownScale, Sharp), Is.EqualTo((true, 6, "9 13")));
    }

    [Test]
    public void ALayerKeepsItsOwnCameraAndOneWithoutIsBlurredAsTheLowest()
    {
        var popups = Camera.All.First(c => c.Object.Layer == LayerHelper.Popup);
        // The popup camera is off beforehand. Stopping the blur must restore that state rather
        // than switch the camera on, hence no 11 in the later results.
        popups.Enabled = false;
        Play(LayerHelper.Popup, true);
        Assert.That(Sharp, Is.EqualTo("9 13"));
        Play(LayerHelper.Page, true);
        // The second start of the same layer doesn't add up: one stop is enough to bring the page
        // back.
        Play(LayerHelper.Page, true);
        Play(LayerHelper.Popup, false);
        Assert.That(Sharp, Is.EqualTo("13"));
        Play(LayerHelper.Page, false);
        Assert.That(Sharp, Is.EqualTo("15 9 13"));

        void Play(int layer, bool on) => Run.Play(() => on ? Blur.StartEffectAsync(layer) : Blur.StopEffectAsync(layer));
    }

    [Test]
    public void AFastBlurIsThereAtOnceAndTheNextOneTakesItsPlace()
    {
        var isDone = false;
        Blur.StartEffect(LayerHelper.Page, () => isDone = true, new() { Fast = true, DownScale = 4 });
        Assert.That((isDone, Blur.CurrentDownScale), Is.EqualTo((true, 1)), "it keeps the size that the picture had");
        Run.Play(() => Blur.StartEffectAsync(LayerHelper.Popup, new() { DownScale = 10 }));
        Assert.That(Blur.CurrentDownScale, Is.EqualTo(10));
        Run.Play(() => Blur.StopEffectAsync(LayerHelper.Popup));
        // The page's own setting of 4 applies now that its picture is made anew from the popup's
        // blur; until then it had kept scale 1.
        Assert.That(Blur.CurrentDownScale, Is.EqualTo(4));
    }
}
