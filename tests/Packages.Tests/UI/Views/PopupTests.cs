/*
 * Checks the life of popups from request to close, and the stack that decides which one comes
 * next. A request passes the veto of its parameter, the download gate and the load before the
 * popup opens; a refusal at any of these must let later requests through. A replaced popup goes
 * back on the stack and returns with its parameter, unless closeLast removes it for good. The
 * tests stop this path midway with SetGate, Stage.IsQuick and Stage.Faults, then compare the
 * record in Told, which empties on reading, and the number of input blockers.
 */
using Engine;
using Velmoran.UI;

namespace Velmoran.Tests;

public class PopupTests : ViewTest
{
    private sealed class Vetoed : ViewParam
    {
        /// <summary>
        /// Makes the request fail before any gate or load is tried.
        /// </summary>
        public override bool Enabled => false;
    }

    [SetUp]
    public void ListenToPopups() => Listen<BasePopup>();

    [Test]
    public void EverythingAboutOnePopupComesInItsOrder()
    {
        BasePopup.Open<PopupA>(Param("a"));
        // The stack doesn't count as empty while the popup loads, so emptiness means that nothing
        // is on its way either.
        Assert.That((BasePopup.IsStackEmpty, BasePopup.IsOpen<PopupA>()), Is.EqualTo((false, false)), "still loading");
        Run.Step(2);
        var popup = BasePopup.Top!;
        Assert.That((popup.ViewState, popup.Object.Scene!.Name), Is.EqualTo((ViewState.Opened, "Popup")));
        BasePopup.CloseLast();

        Assert.That(Told, Is.EqualTo(
            "PopupA.create PopupA.createAsync a.Open PopupA.OpenStart PopupA.beforeOpen PopupA.onOpenStart PopupA.playOpen() " +
            "a.Opened PopupA.onOpenComplete PopupA.OpenComplete " +
            "a.Close PopupA.CloseStart PopupA.onCloseStart PopupA.playClose() PopupA.onCloseComplete PopupA.CloseComplete a.Closed"));
        Assert.That((popup.ViewState, popup.Object.Active, BasePopup.Top, BasePopup.IsStackEmpty, Blockers), Is.EqualTo((ViewState.Closed, false, (BasePopup?)null, true, 0)));
    }

    [Test]
    public void AReplacedPopupReturnsWithWhatItWasOpenedWith()
    {
        // Load also clears the record, so the expected text begins with the close rather than with
        // the creation of the popups.
        Load<PopupA, PopupB>();
        BasePopup.Open<PopupA>(Param("a"));
        TakeAll();
        BasePopup.Open<PopupB>(Param("b"));
        Assert.That(Told, Is.EqualTo(
            "a.Close PopupA.CloseStart PopupA.onCloseStart PopupA.playClose(PopupA) PopupA.onCloseComplete " +
            "b.Open PopupB.OpenStart PopupB.beforeOpen PopupB.onOpenStart PopupB.playOpen(PopupA) b.Opened PopupB.onOpenComplete PopupB.OpenComplete " +
            "PopupA.CloseComplete a.Closed"), "the next one opens inside the close");

        BasePopup.CloseLast();
        // PopupA opens again with parameter a although nobody asked for it a second time: the
        // stack kept the request together with its parameter.
        Assert.That(Told, Does.StartWith("b.Close").And.Contains("PopupB.playClose(PopupA)").And.Contains("a.Open ").And.EndWith("b.Closed"));
        // With closeLast PopupA isn't put back on the stack, so closing PopupB leaves nothing to
        // return to.
        BasePopup.Open<PopupB>(null, closeLast: true);
        BasePopup.CloseLast();
        Assert.That(BasePopup.IsStackEmpty, "a popup closed for good stays away");
    }

    [Test]
    public void ThoseWhoWaitedFollowThoseWhoReturn()
    {
        Load<PopupA, PopupB, PopupC>();
        BasePopup.Open<PopupA>();
        Stage.IsQuick = false;
        BasePopup.Open<PopupB>();
        // PopupA is still Top while it closes. Completing its animation lets PopupB begin to open.
        BasePopup.Top!.CompleteAnimationClose();
        BasePopup.Open<PopupC>(Param("c"));
        BasePopup.CloseLast();
        // The two on the stack are PopupA, which is to return, and PopupC, which waits; the popup
        // on screen isn't counted. PopupA comes first below, as PopupC was lined up behind it.
        Assert.That((BasePopup.Top.Type, BasePopup.Stack.Count), Is.EqualTo((typeof(PopupB), 2)), "a popup that is still opening is neither closed nor replaced");
        BasePopup.Top.CompleteAnimationOpen();
        Stage.IsQuick = true;

        BasePopup.CloseLast();
        Assert.That(BasePopup.Top, Is.InstanceOf<PopupA>());
        BasePopup.CloseLast();
        Assert.That(BasePopup.Top, Is.InstanceOf<PopupC>());
    }

    [Test]
    public void TheSamePopupOpensAgainInsideItsOwnClose()
    {
        Load<PopupA>();
        BasePopup.Open<PopupA>(Param("1"));
        var popup = BasePopup.Top!;
        // Taken before the second opening, because the popup gets a new token each time it opens.
        // The old one must be cancelled even though the instance stays the same, so that work
        // begun for the first opening doesn't run on into the second.
        var first = popup.Alive;
        TakeAll();
        BasePopup.Open<PopupA>(Param("2"), closeLast: true);

        // The second opening completes before the first request hears Closed. A Closed callback
        // must therefore not assume that the popup is off the screen.
        Assert.That(Told, Does.EndWith("2.Opened PopupA.onOpenComplete PopupA.OpenComplete PopupA.CloseComplete 1.Closed"));
        Assert.That((BasePopup.Top, popup.ViewState, first.IsCancellationRequested, popup.Alive.IsCancellationRequested, Blockers), Is.EqualTo((popup, ViewState.Opened, true, false, 0)));
    }

    [Test]
    public void APopupWithoutAParameterKeepsThePreviousOne()
    {
        Load<PopupA>();
        BasePopup.Open<PopupA>(Param("a"));
        BasePopup.CloseLast();
        TakeAll();
        BasePopup.Open<PopupA>();
        // The popup opens without a parameter, yet the callbacks of a are told again. A caller who
        // wants none of the earlier callbacks has to pass a parameter of its own.
        Assert.That(Told, Does.StartWith("a.Open "));
    }

    [TestCase("veto", "viewParam.Enabled returned false.")]
    [TestCase("gate", "viewConfig.IsDownloaded returned false.")]
    [TestCase("settings", "viewConfig.IsDownloaded returned false.", "There are no settings for PopupA")]
    [TestCase("class", "load failed.", "[Popup] Popup with type PopupA is missing")]
    [TestCase("template", "load failed.", "Trials/Nowhere", "Can't load popup - PopupA")]
    [TestCase("component", "load failed.", "Missing Page component")]
    [TestCase("other class", "load failed.", "What was loaded for PopupA is another view")]
    [TestCase("hook", "load failed.", "a fault")]
    public void ARefusedRequestTellsWhyAndTheNextOneOpens(string reason, string refusal, params string[] errors)
    {
        Load<PopupB>();
        // Just the veto case needs a special parameter; the other cases are refused for the state
        // of the class, its settings or its template.
        var param = Listen(reason == "veto" ? new Vetoed() : new ViewParam(), "a");
        switch (reason)
        {
            case "gate":
                SetGate(typeof(PopupA), out var gate);
                gate.SetResult(false);
                break;
            case "settings":
                ViewConfig.ConfigsMap[typeof(PopupA)] = null;
                break;
            case "class":
                BasePopup.TypePath.Remove(typeof(PopupA));
                break;
            case "template" or "component" or "other class":
                // Three ways for a load to go wrong: nothing at the path, an object without the
                // view component, and a view of another class.
                BasePopup.TypePath[typeof(PopupA)] = reason switch { "template" => "Trials/Nowhere", "component" => "Trials/Bare", _ => "Trials/PopupC" };
                break;
            case "hook":
                Stage.Faults["create"] = () => throw new InvalidDataException("a fault");
                break;
        }
        BasePopup.Open<PopupA>(param);
        // In these cases PopupB is requested while PopupA is still loading, to show that the queue
        // moves on by itself after the failure. In the others it is opened further down, after the
        // refusal.
        if (reason is "template" or "component" or "other class" or "hook")
            BasePopup.Open<PopupB>();
        Run.Step(4);

        var heard = Told;
        // Two parts mean that the refusal was told exactly once.
        Assert.That(heard.Split("a.Rejected"), Has.Length.EqualTo(2), heard);
        Assert.That(Run.Log.Select(l => l.Text), Has.One.EqualTo($"[PopupStack] Request on open PopupA rejected, {refusal}"));
        foreach (var error in errors)
            Assert.That(Run.Errors, Has.Some.Contains(error));
        ExpectedErrors.AddRange(errors);

        if (BasePopup.Top == null)
            BasePopup.Open<PopupB>();
        Assert.That((BasePopup.Top?.Type, Blockers), Is.EqualTo((typeof(PopupB), 0)));
    }

    [Test]
    public void WhileOnePopupWaitsAtItsGateTheOthersWaitToo()
    {
        Load<PopupA, PopupB>();
        SetGate(typeof(PopupA), out var gate);
        BasePopup.Open<PopupA>();
        BasePopup.Open<PopupB>();
        // The one entry on the stack is PopupB; the popup at the gate isn't counted. Input is
        // blocked for as long as the gate takes. Message boxes differ here, as a slow box lets the
        // others overtake it.
        Assert.That((BasePopup.Top, BasePopup.Stack.Count, Blockers), Is.EqualTo(((BasePopup?)null, 1, 1)));
        gate.SetResult(true);
        Assert.That((BasePopup.Top?.Type, BasePopup.Stack.Count, Blockers), Is.EqualTo((typeof(PopupA), 1, 0)));
    }

    /// <summary>
    /// The expected text shows when the callback ran. "closed" before the bar means during CloseAll
    /// itself, and after the bar means once the popup had finished. At the gate the callback runs
    /// at once, yet PopupA still opens when the download ends, because CloseAll doesn't withdraw
    /// that request.
    /// </summary>
    [TestCase("idle", "closed")]
    [TestCase("at the gate", "closed | PopupA")]
    [TestCase("opening", " | closed")]
    [TestCase("opened", "closed")]
    [TestCase("closing", " | closed")]
    [TestCase("destroyed while opening", " | closed")]
    public void ClosingAllWorksInEveryState(string state, string expected)
    {
        Load<PopupA, PopupB>();
        var closed = "";
        SetGate(typeof(PopupA), out var gate);
        if (state != "at the gate")
            gate.SetResult(true);
        Stage.IsQuick = state == "opened";
        if (state != "idle")
            BasePopup.Open<PopupA>();
        if (state == "closing")
        {
            BasePopup.Top!.CompleteAnimationOpen();
            BasePopup.CloseLast();
        }
        // Puts a waiting request straight on the stack, without Open, so that it is there in every
        // state, even idle, and isn't opened by being added.
        BasePopup.Stack.PushInTail(new(typeof(PopupB), Param("b")));
        TakeAll();
        BasePopup.CloseAll(() => closed += "closed");
        Assert.That(Told, Does.StartWith("b.Dropped"));

        Stage.IsQuick = true;
        // Marks the point where CloseAll has returned. For "opening" the text is empty, becomes "
        // | " here, and ends as " | closed" when the completed opening leads to the close and the
        // callback.
        if (expected.StartsWith(" |"))
            closed += " | ";
        switch (state)
        {
            case "at the gate":
                gate.SetResult(true);
                closed += $" | {BasePopup.Top?.Type.Name}";
                BasePopup.CloseLast();
                break;
            case "opening":
                BasePopup.Top!.CompleteAnimationOpen();
                break;
            case "closing":
                BasePopup.Top!.CompleteAnimationClose();
                break;
            // A popup that vanishes must still run the callback, or whoever called CloseAll would
            // wait forever.
            case "destroyed while opening":
                BasePopup.Top!.Object.Destroy();
                break;
        }
        Assert.That((closed, BasePopup.Top, BasePopup.IsStackEmpty, Blockers), Is.EqualTo((expected, (BasePopup?)null, true, 0)));
    }

    [Test]
    public void AfterClosingAllTheNextOneOpensBehindTheCallback()
    {
        Load<PopupA, PopupB>();
        BasePopup.Open<PopupA>();
        Stage.IsQuick = false;
        BasePopup.CloseAll(() => Stage.Told.Add("all closed"));
        // Requested after CloseAll, so it isn't dropped. It waits until PopupA has closed and the
        // callback has run.
        BasePopup.Open<PopupB>();
        TakeAll();
        BasePopup.Top!.CompleteAnimationClose();
        Assert.That(Told, Does.StartWith("PopupA.onCloseComplete all closed PopupB.OpenStart"));
    }

    [TestCase("opening")]
    [TestCase("opened")]
    [TestCase("closing")]
    public void APopupThatIsDestroyedOnScreenLeavesAsIfItHadClosed(string state)
    {
        Load<PopupA, PopupB>();
        Stage.IsQuick = false;
        BasePopup.Open<PopupA>(Param("a"));
        BasePopup.Open<PopupB>();
        var popup = BasePopup.Top!;
        if (state != "opening")
            popup.CompleteAnimationOpen();
        if (state == "closing")
            BasePopup.CloseLast();
        Stage.IsQuick = true;
        popup.Object.Destroy();
        // Late completions from the animations of a destroyed popup must have no effect. If they
        // counted, a.Closed would be told twice, or PopupB would be closed in its place.
        popup.CompleteAnimationOpen();
        popup.CompleteAnimationClose();

        Assert.That(Told.Split("a.Closed"), Has.Length.EqualTo(2));
        Assert.That((BasePopup.Top?.Type, BasePopup.Popups.ContainsKey(typeof(PopupA)), Blockers), Is.EqualTo((typeof(PopupB), false, 0)));
        BasePopup.Open<PopupA>(null, true);
        Run.Step(2);
        Assert.That(BasePopup.Top, Is.InstanceOf<PopupA>().And.Not.SameAs(popup), "it is loaded anew");
    }

    [TestCase("beforeOpen")]
    [TestCase("onOpenStart")]
    [TestCase("playOpen()")]
    [TestCase("onCloseStart")]
    [TestCase("playClose()")]
    [TestCase("onCloseComplete")]
    public void AFaultyPopupOpensAndClosesAllTheSame(string step)
    {
        Load<PopupA>();
        // The key is the name under which the step is recorded, so playOpen() and playClose() with
        // empty brackets match a popup that has no neighbour on the stack.
        Stage.Faults[step] = () => throw new InvalidDataException("a fault");
        ExpectedErrors.Add("a fault");
        BasePopup.Open<PopupA>(Param("a"));
        Assert.That((BasePopup.Top?.ViewState, Blockers), Is.EqualTo((ViewState.Opened, 0)));
        BasePopup.CloseLast();
        Assert.That((BasePopup.IsStackEmpty, Blockers, Told.EndsWith("a.Closed")), Is.EqualTo((true, 0, true)));
        // The exception is logged once and swallowed, so it stops neither the opening nor the
        // close.
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
    }

    [Test]
    public void APopupThatUnloadsIsMadeAnewEachTime()
    {
        Set(typeof(PopupA), "{}");
        Load<PopupA>();
        BasePopup.Open<PopupA>(Param("a"));
        var first = BasePopup.Top!;
        // The next request finds the first popup destroyed already.
        BasePopup.Open<PopupA>(null, closeLast: true);
        Run.Step(2);
        // The local reference still points to the first popup, but == treats a destroyed view as
        // null. Top is alive, so a new instance was made for the second request.
        Assert.That((first == null, BasePopup.Top == null, Told.Split("a.Closed").Length), Is.EqualTo((true, false, 2)));
    }

    [Test]
    public void APopupThatOpensEndsThePress()
    {
        Load<PopupA>();
        Box<Button>("Play", Page);
        Mouse(PointerPhase.Down, OnScreen(default));
        Run.Step();
        BasePopup.Open<PopupA>();
        BasePopup.CloseLast();
        Mouse(PointerPhase.Up, OnScreen(default));
        Run.Step();
        // The button hears the release but no click, although the popup is gone again by then.
        // Opening alone ends the press.
        Assert.That(TakeHeard(), Is.EqualTo("Play down, Play up"));
    }

    [Test]
    public void TwoLoadsGiveOneInstance()
    {
        // Both loads are started before either can finish, so the second has to join the first.
        // The third finds the instance ready. The creation is told once for all three.
        var loads = Task.WhenAll(BasePopup.LoadAsync(typeof(PopupA)), BasePopup.LoadAsync(typeof(PopupA)));
        Run.Play(() => loads);
        Run.Play(() => BasePopup.LoadAsync(typeof(PopupA)));
        Assert.That((Told, BasePopup.Scene.Roots.Count), Is.EqualTo(("PopupA.create PopupA.createAsync", 1)));
    }

    private void Load<T1, T2, T3>() where T1 : BasePopup where T2 : BasePopup where T3 : BasePopup
    {
        Load<T1, T2>();
        Load<T3>();
    }

    private void Load<T1, T2>() where T1 : BasePopup where T2 : BasePopup
    {
        Load<T1>();
        Load<T2>();
    }

    /// <summary>
    /// Open shows a popup without running frames only when it was loaded before. Clearing the
    /// record keeps the creation out of the texts that the tests expect.
    /// </summary>
    private void Load<T>() where T : BasePopup
    {
        Run.Play(() => BasePopup.LoadAsync(typeof(T)));
        TakeAll();
    }

    private static void TakeAll() => Stage.Told.Clear();
}
