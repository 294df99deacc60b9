/*
 * Checks how message boxes take turns: one is on screen, the others wait in a queue, and closing
 * the first brings up the next. The tests drive the static BaseMessageBox, so the box on screen
 * and the queue are shared state that they read back. What boxes and parameters report collects in
 * Stage.Told, and reading Told empties it, so a later assertion sees just what came since the last
 * reading. Load prepares boxes beforehand; a test that skips it has to run frames before a box
 * appears.
 */
using Velmoran.UI;

namespace Velmoran.Tests;

public class MessageBoxTests : ViewTest
{
    [Test]
    public void BoxesComeOneByOneInTheirOrder()
    {
        BaseMessageBox.Open<BoxA>(Param("a"));
        Run.Step(2);
        BaseMessageBox.Open<BoxB>();
        BaseMessageBox.Open<BoxB>(Param("b2"));
        BaseMessageBox.Open<BoxC>();
        Assert.That((BaseMessageBox.Top?.Type, BaseMessageBox.IsQueueEmpty), Is.EqualTo((typeof(BoxA), false)), "a box on screen is never replaced");
        Assert.That(BaseMessageBox.OpenQueue, Is.EqualTo([typeof(BoxB), typeof(BoxB), typeof(BoxC)]));

        Type?[] shown = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            BaseMessageBox.CloseLast();
            Run.Step(2);
            return BaseMessageBox.Top?.Type;
        })];
        Assert.That(shown, Is.EqualTo([typeof(BoxB), typeof(BoxB), typeof(BoxC), null]));
        Assert.That((BaseMessageBox.IsQueueEmpty, BaseMessageBox.IsCloseValid, Blockers), Is.EqualTo((true, false, 0)));
    }

    [Test]
    public void ABoxComesAfterTheOneThatWasLastWhenItLinedUp()
    {
        Load(typeof(BoxA), typeof(BoxB), typeof(BoxC));
        BaseMessageBox.Open<BoxA>();
        BaseMessageBox.Open<BoxC>();
        BaseMessageBox.Open<BoxB>();
        BaseMessageBox.CloseLast();
        BaseMessageBox.CloseLast();
        // The argument of playClose is the box that comes next and that of playOpen the box that
        // went before. The empty brackets of the first BoxA.playOpen() mean that nothing preceded
        // it.
        Assert.That(Told, Is.EqualTo("BoxA.playOpen() BoxA.playClose(BoxC) BoxC.playOpen(BoxA) BoxC.playClose(BoxB) BoxB.playOpen(BoxC)"));
    }

    [Test]
    public void ASlowDownloadHoldsUpNobodyAndComesNext()
    {
        Load(typeof(BoxA), typeof(BoxB), typeof(BoxC));
        // BoxA waits for its download, so BoxB overtakes it. Once the gate opens, BoxA still waits
        // for BoxB to close but goes ahead of BoxC.
        SetGate(typeof(BoxA), out var gate);
        BaseMessageBox.Open<BoxA>(Param("a"));
        BaseMessageBox.Open<BoxB>();
        BaseMessageBox.Open<BoxC>();
        Assert.That(BaseMessageBox.Top, Is.InstanceOf<BoxB>());

        gate.SetResult(true);
        Assert.That((BaseMessageBox.Top?.Type, Blockers), Is.EqualTo((typeof(BoxB), 0)), "two are never up together");
        BaseMessageBox.CloseLast();
        Assert.That(BaseMessageBox.Top, Is.InstanceOf<BoxA>());
        BaseMessageBox.CloseLast();
        Assert.That(BaseMessageBox.Top, Is.InstanceOf<BoxC>());
    }

    [Test]
    public void ABoxThatWasUnloadedMeanwhileIsLoadedAgain()
    {
        Set(typeof(BoxA), "{}");
        // Both requests wait for the same load, and the first box is gone before the second request has its turn.
        BaseMessageBox.OpenComplete += CloseFirst;
        BaseMessageBox.Open<BoxA>();
        BaseMessageBox.Open<BoxA>(Param("a"));
        Run.Step(4);
        Assert.That((BaseMessageBox.Top?.ViewState, Told.EndsWith("a.Opened"), Blockers), Is.EqualTo((ViewState.Opened, true, 0)));

        static void CloseFirst(BaseMessageBox box)
        {
            // Unsubscribes before closing, so that the second box stays open for the assertion.
            BaseMessageBox.OpenComplete -= CloseFirst;
            box.Close();
        }
    }

    [Test]
    public void ARefusedBoxLetsTheNextOneOpen()
    {
        Load(typeof(BoxA), typeof(BoxC));
        BaseMessageBox.TypePath.Remove(typeof(BoxB));
        ExpectedErrors.Add("[MessageBox] MessageBox with type BoxB is missing");
        BaseMessageBox.Open<BoxA>();
        BaseMessageBox.Open<BoxB>(Param("b"));
        BaseMessageBox.Open<BoxC>();
        BaseMessageBox.CloseLast();

        // Splitting gives two parts exactly when b.Rejected was told once.
        Assert.That((BaseMessageBox.Top?.Type, Told.Split("b.Rejected").Length, Run.Errors.Count(), Blockers), Is.EqualTo((typeof(BoxC), 2, 1, 0)));
        Assert.That(Run.Log.Select(l => l.Text), Has.One.EqualTo("[MessageBoxStack] Request on open BoxB rejected, load failed."));
    }

    [Test]
    public void ClosingAllDropsWhoWaitsAndClosesTheBoxOnScreen()
    {
        Load(typeof(BoxA), typeof(BoxB));
        // Animations now wait to be completed by hand. BoxA is therefore still opening when
        // CloseAll comes, and its own close has to wait, while the queued BoxB is dropped at once.
        Stage.IsQuick = false;
        BaseMessageBox.Open<BoxA>(Param("a"));
        BaseMessageBox.Open<BoxB>(Param("b"));
        BaseMessageBox.CloseAll(() => Stage.Told.Add("all closed"));
        Assert.That(Told, Does.EndWith("b.Dropped"));
        Stage.IsQuick = true;
        BaseMessageBox.Top!.CompleteAnimationOpen();
        Assert.That(Told, Is.EqualTo("a.Opened a.Close BoxA.playClose() all closed a.Closed"));
        BaseMessageBox.CloseAll(() => Stage.Told.Add("at once"));
        Assert.That((Told, BaseMessageBox.Top, Blockers), Is.EqualTo(("at once", (BaseMessageBox?)null, 0)));
    }

    private void Load(params Type[] boxes) => Run.Play(() => BaseMessageBox.LoadAllAsync(boxes.Contains));
}
